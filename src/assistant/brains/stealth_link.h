#pragma once

#include "answers/stealth_host.h"

namespace vebo {

class Announcer;
class AppCatalog;
class Brains;
class VoiceTraining;

/// Gives stealth mode the band, the brains on this computer and the user's voice.
class StealthLink : public StealthHost {
public:
    StealthLink(AppModel &model, Announcer &announcer, Brains &brains, VoiceTraining &training,
                AppCatalog &apps);

    AppModel &model() override { return model_; }
    void showBand(const StealthBand &band) override;
    void hideBandAfter(milliseconds delay) override;

    Task<> prepareBrain() override;
    Brain &brain() override;
    Task<std::optional<QString>> reply(QString question) override;

    Task<VoiceVerdict> whoseVoice(QList<AudioBuffer> sound) override;
    QString programName(const QString &programID) const override;

private:
    AppModel &model_;
    Announcer &announcer_;
    Brains &brains_;
    VoiceTraining &training_;
    AppCatalog &apps_;
};

} // namespace vebo
