#pragma once

#include "skills/private_brain.h"

namespace vebo {

class Brains;

/// Lets skills ask the brains about the user's own texts.
class DiscreetBrains : public PrivateBrain {
public:
    explicit DiscreetBrains(Brains &brains)
        : brains_(brains) {}

    Task<Result<QString>> ask(Question question) override;

private:
    Brains &brains_;
};

} // namespace vebo
