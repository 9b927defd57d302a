#pragma once

#include "screen/guide/vision_brains.h"

namespace vebo {

class GuideVoice;

/// Asks about a picture: online where the user allows that, and else the model on this computer.
class Vision {
public:
    Vision(VisionBrains &brains, GuideVoice &voice);

    /// The answer as it was written; nothing when nobody gave one.
    Task<std::optional<QString>> look(VisionQuestion question);

    /// Who answered last: an online brain's key, "local" or "none".
    const QString &servedBy() const { return servedBy_; }

    /// What to tell the user when nobody did.
    static QString whyNoAnswer();

private:
    Task<std::optional<VisionBrains::OnlineAnswer>> lookOnline(VisionQuestion question);
    void noticeOnce(const QString &provider);

    VisionBrains &brains_;
    GuideVoice &voice_;
    QString servedBy_ = "none";
};

} // namespace vebo
