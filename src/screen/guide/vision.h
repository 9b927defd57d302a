#pragma once

#include "model/brain.h"

namespace vebo {

class GuideVoice;

/// Asks about a picture of the screen: online where the user allows that, and else the model on
/// this computer.
class Vision {
public:
    Vision(Brain &brain, GuideVoice &voice)
        : brain_(brain)
        , voice_(voice) {}

    /// The answer as it was written. A failure has its sentence for the user.
    Task<Result<QString>> look(BrainQuestion question);

    /// Who answered last: an online brain's key, "local" or "none".
    const QString &servedBy() const { return servedBy_; }

private:
    void noticeOnce(const QString &provider);

    Brain &brain_;
    GuideVoice &voice_;
    QString servedBy_ = "none";
};

} // namespace vebo
