#pragma once

#include "model/brain.h"

namespace vebo {

class Brains;

/// Takes a question to the first brain that may read it and answers.
class AnyBrain : public Brain {
public:
    AnyBrain(Clock &clock, Brains &brains)
        : clock_(clock)
        , brains_(brains) {}

    Task<Result<BrainAnswer>> ask(BrainQuestion question) override;

private:
    Task<Result<BrainAnswer>> askAll(BrainQuestion question);
    Task<Result<BrainAnswer>> inTime(std::optional<milliseconds> patience,
                                     Task<Result<BrainAnswer>> asking);
    Task<Result<BrainAnswer>> askOnline(const BrainQuestion &question);

    Clock &clock_;
    Brains &brains_;
};

} // namespace vebo
