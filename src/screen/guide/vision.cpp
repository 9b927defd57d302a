/*
 * Puts a question about a picture to a brain and remembers who answered. The user's setting picks
 * the privacy that the question asks for, and an answer that names a provider leads to a notice,
 * given once for each provider because the settings keep the names.
 */
#include "screen/guide/vision.h"

#include "base/characters.h"
#include "base/text.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "screen/guide/guide_voice.h"

namespace vebo {

Task<Result<QString>> Vision::look(BrainQuestion question) {
    question.lane = Lane::vision;
    question.privacy =
        Settings::shared().onlineVision() ? Privacy::nobodyWhoLogs : Privacy::thisComputer;
    question.needsEnd = false;
    // Reset before the wait: if the question fails, CO_TRY leaves here, and servedBy() must not
    // name the brain of the question before.
    servedBy_ = "none";
    const BrainAnswer answer = CO_TRY(co_await brain_.ask(std::move(question)));
    servedBy_ = answer.servedBy;
    if (answer.provider)
        noticeOnce(*answer.provider);
    co_return answer.text;
}

void Vision::noticeOnce(const QString &provider) {
    Settings &settings = Settings::shared();
    if (settings.visionNotified().contains(provider))
        return;
    settings.setVisionNotified(settings.visionNotified() + QStringList{provider});
    const ProviderEntry *entry = ProviderCatalog::entry(provider);
    // A provider without a catalogue entry is still named to the user, by its key with a capital.
    const QString name = entry ? entry->name : capitalized(provider);
    const QString text = localized("Mando lo schermo a %1 per guidarti — solo quando me lo chiedi",
                                   "Sending the screen to %1 to guide you — only when you ask")
                             .arg(name);
    voice_.notice({text, "eye.fill"});
    if (settings.spokenReplies() == SpokenReplies::off) // the written answer will cover any toast
        voice_.say(text);
}

} // namespace vebo
