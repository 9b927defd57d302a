#include "agents/approvals/request_turn.h"

#include "agents/approvals/asking_voice.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

constexpr milliseconds timeToSeeACard = 1s;

} // namespace

RequestTurn::RequestTurn(AppModel &model, AskingVoice &voice, const Asker &asker)
    : model_(model)
    , voice_(voice)
    , run_(asker.run)
    , requestID_(asker.request.id) {
    connect(&model_.notch(), &Notch::lookChanged, this, &RequestTurn::watchCard);
    watchCard();
}

void RequestTurn::withdraw() {
    voice_.dropAnnouncement();
    voice_.stopListening();
}

void RequestTurn::ask(const QString &line, SpeechKind kind) {
    withdraw();
    isListeningDue_ = false;
    isAnnouncing_ = true;
    const AskingVoice::Progress progress{.began =
                                             [this] {
                                                 isHeard_ = true;
                                                 notePut();
                                             },
                                         .ended = [this] { announcementEnded(); },
                                         .interrupted =
                                             [this] {
                                                 isAnnouncing_ = false;
                                                 Q_EMIT fellSilent();
                                             }};
    if (!voice_.announce(line, kind, progress))
        announcementEnded();
}

void RequestTurn::announcementEnded() {
    isAnnouncing_ = false;
    letTheCardSuffice();
    isListeningDue_ = true;
    if (isPut(WordsFrom::microphone))
        listenIfDue();
    Q_EMIT fellSilent();
}

void RequestTurn::letTheCardSuffice() {
    cardSuffices_ = true;
    notePut();
}

void RequestTurn::listenIfDue() {
    if (std::exchange(isListeningDue_, false))
        voice_.listen();
}

/// Typed words may have begun long before, and whoever types may not be listening.
bool RequestTurn::isPut(WordsFrom source) const {
    if (source == WordsFrom::microphone && isHeard_)
        return true;
    return isSeen_ && (isHeard_ || cardSuffices_);
}

void RequestTurn::notePut() {
    if (!putAt_ && isPut(WordsFrom::microphone))
        putAt_ = model_.clock().uptime();
}

void RequestTurn::watchCard() {
    if (isSeen_ || !model_.notch().showsCard() || model_.jobs().run() != run_)
        return reading_.reset();
    if (reading_)
        return;
    reading_ = model_.clock().after(timeToSeeACard, [this] {
        isSeen_ = true;
        notePut();
        listenIfDue();
    });
}

} // namespace vebo
