#pragma once

#include "screen/guide/vision_brains.h"

namespace vebo {

class Brains;

/// Lets the screen guide ask the brains about a picture.
class SeeingBrains : public VisionBrains {
public:
    explicit SeeingBrains(Brains &brains)
        : brains_(brains) {}

    Task<std::optional<OnlineAnswer>> askOnline(VisionQuestion question) override;
    Task<std::optional<QString>> askLocal(VisionQuestion question) override;
    Task<std::optional<QString>> complete(QString prompt, int maxTokens) override;

private:
    Brains &brains_;
};

} // namespace vebo
