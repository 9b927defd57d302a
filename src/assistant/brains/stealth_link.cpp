#include "assistant/brains/stealth_link.h"

#include "assistant/brains/brains.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/voice_training.h"
#include "skills/desktop/app_catalog.h"

namespace vebo {

StealthLink::StealthLink(AppModel &model, Announcer &announcer, Brains &brains,
                         VoiceTraining &training, AppCatalog &apps)
    : model_(model)
    , announcer_(announcer)
    , brains_(brains)
    , training_(training)
    , apps_(apps) {}

void StealthLink::showBand(const StealthBand &band) {
    announcer_.showBand(band);
}

void StealthLink::hideBandAfter(milliseconds delay) {
    announcer_.hideBandAfter(delay);
}

Task<> StealthLink::prepareBrain() {
    if (!brains_.local.isReady())
        co_await brains_.checkLocal();
}

Brain &StealthLink::brain() {
    return brains_.any;
}

Task<std::optional<QString>> StealthLink::reply(QString question) {
    return brains_.system.reply(std::move(question));
}

Task<VoiceVerdict> StealthLink::whoseVoice(QList<AudioBuffer> sound) {
    return training_.whoseVoice(std::move(sound));
}

QString StealthLink::programName(const QString &programID) const {
    for (const AppEntry &app : apps_.entries())
        if (app.windowClasses.contains(programID, Qt::CaseInsensitive))
            return app.name;
    return programID;
}

} // namespace vebo
