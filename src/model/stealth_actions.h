#pragma once

namespace vebo {

/// What views ask of stealth mode, in which Vebo silently answers the questions that it overhears.
class StealthActions {
public:
    virtual ~StealthActions() = default;

    virtual void setStealth(bool on) = 0;
    virtual void closeDetails() = 0;
};

} // namespace vebo
