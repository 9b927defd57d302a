#include "screen/guide/vision.h"

#include "base/characters.h"
#include "base/text.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "screen/guide/guide_voice.h"

namespace vebo {

Vision::Vision(VisionBrains &brains, GuideVoice &voice)
    : brains_(brains)
    , voice_(voice) {}

Task<std::optional<QString>> Vision::look(VisionQuestion question) {
    if (Settings::shared().onlineVision()) {
        if (const auto answer = co_await lookOnline(question)) {
            servedBy_ = answer->servedBy;
            if (answer->provider)
                noticeOnce(*answer->provider);
            co_return answer->text;
        }
    }
    const auto answer = co_await brains_.askLocal(std::move(question));
    servedBy_ = answer ? "local" : "none";
    co_return answer;
}

Task<std::optional<VisionBrains::OnlineAnswer>> Vision::lookOnline(VisionQuestion question) {
    QStringList lines;
    for (const auto &[asked, answered] : question.earlier)
        lines << localized("UTENTE: ", "USER: ") + asked << "VEBO: " + answered;
    question.request = (lines << question.request).join('\n');
    question.maxTokens = std::max(question.maxTokens, 400);

    auto answer = co_await brains_.askOnline(question);
    if (!answer && std::exchange(question.paidOnly, false))
        answer = co_await brains_.askOnline(question);
    co_return answer;
}

void Vision::noticeOnce(const QString &provider) {
    Settings &settings = Settings::shared();
    if (settings.visionNotified().contains(provider))
        return;
    settings.setVisionNotified(settings.visionNotified() + QStringList{provider});
    const ProviderEntry *entry = ProviderCatalog::entry(provider);
    const QString name = entry ? entry->name : capitalized(provider);
    const QString text = localized("Mando lo schermo a %1 per guidarti — solo quando me lo chiedi",
                                   "Sending the screen to %1 to guide you — only when you ask")
                             .arg(name);
    voice_.notice({text, "eye.fill"});
    if (settings.spokenReplies() == SpokenReplies::off) // the written answer will cover any toast
        voice_.say(text);
}

QString Vision::whyNoAnswer() {
    return localized("Il modello locale non è pronto.", "The local model isn't ready.");
}

} // namespace vebo
