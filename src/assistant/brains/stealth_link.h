/*
 * Joins what stealth mode asks for to the services that have it. Most calls go straight on to one
 * member; preparing the brain and naming a program take a little more work. It owns none of the
 * five services and holds plain references, so they must all outlive it.
 */
#pragma once

#include "answers/stealth_host.h"
#include "assistant/brains/brains.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/voice_training.h"

namespace vebo {

class AppCatalog;

/// Gives stealth mode the band, the brains on this computer and the user's voice.
class StealthLink : public StealthHost {
public:
    StealthLink(AppModel &model, Announcer &announcer, Brains &brains, VoiceTraining &training,
                AppCatalog &apps)
        : model_(model)
        , announcer_(announcer)
        , brains_(brains)
        , training_(training)
        , apps_(apps) {}

    AppModel &model() override { return model_; }
    void showBand(const StealthBand &band) override { announcer_.showBand(band); }
    void hideBandAfter(milliseconds delay) override { announcer_.hideBandAfter(delay); }

    Task<> prepareBrain() override;
    // Three different members of the brains are at work here: this gives out `any`, reply() asks
    // `system`, and prepareBrain() checks `local`.
    Brain &brain() override { return brains_.any; }
    Task<std::optional<QString>> reply(QString question) override {
        return brains_.system.reply(std::move(question));
    }

    Task<VoiceVerdict> whoseVoice(QList<AudioBuffer> sound) override {
        return training_.whoseVoice(std::move(sound));
    }
    QString programName(const QString &programID) const override;

private:
    AppModel &model_;
    Announcer &announcer_;
    Brains &brains_;
    VoiceTraining &training_;
    AppCatalog &apps_;
};

} // namespace vebo
