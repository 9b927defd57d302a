/*
 * Carries one request from its announcement to the reading of the words that answer it. The end of
 * an announcement makes listening due, and listening starts once the request is put, which means
 * heard, or seen on the card for long enough. The words then go through meaningOf(), and
 * askAgain() follows where they were too unclear to count. heard_ and isForGood_ carry what was
 * asked back over to the next answer. Voice and card report independently, so either of them may
 * be the one that puts the request.
 */
#include "agents/approvals/request_turn.h"

#include "agents/approvals/asking_voice.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/sentences/word_groups.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

constexpr milliseconds timeToSeeACard = 1s;

} // namespace

RequestTurn::RequestTurn(AppModel &model, AskingVoice &voice, OpenMatter &matter,
                         const Asker &asker)
    : model_(model)
    , voice_(voice)
    , matter_(matter)
    , run_(asker.run)
    , requestID_(asker.request.id) {
    connect(&model_.notch(), &Notch::lookChanged, this, &RequestTurn::watchCard);
    // The card may be on show already, and then no signal needs to come for it.
    watchCard();
}

void RequestTurn::withdraw() {
    voice_.dropAnnouncement();
    voice_.stopListening();
}

void RequestTurn::ask(const QString &line, SpeechKind kind) {
    // The old line must not run on beside the new one. Its due listening is dropped too, else the
    // card's timer could start to listen while this line is being said.
    withdraw();
    isListeningDue_ = false;
    isAnnouncing_ = true;
    const AskingVoice::Progress progress{.began =
                                             [this] {
                                                 isHeard_ = true;
                                                 tellWhetherItIsPut();
                                             },
                                         .ended = [this] { announcementEnded(); },
                                         .interrupted =
                                             [this] {
                                                 isAnnouncing_ = false;
                                                 Q_EMIT fellSilent();
                                             }};
    // With nothing announced, the turn goes on as if the line had been said: the card suffices and
    // listening becomes due.
    if (!voice_.announce(matter_, line, kind, progress))
        announcementEnded();
}

void RequestTurn::ask(const AskBack &back) {
    isForGood_ = back.isForGood;
    ask(back.line, back.kind);
}

QString RequestTurn::askedBack() const {
    return heard_.isEmpty()
               ? QString()
               : localized("Ho capito «%1». È giusto?", "I heard “%1”. Is that right?").arg(heard_);
}

WordedAnswer RequestTurn::meaningOf(const UserWords &words) const {
    if (heard_.isEmpty() || !words.isBareAnswer()) {
        WordedAnswer meant = wordedAnswer(*run_, words);
        if (auto *reply = std::get_if<PermissionReply>(&meant);
            isForGood_ && reply && reply->kind == PermissionReply::Kind::allow)
            reply->kind = PermissionReply::Kind::allowAlways;
        return meant;
    }
    if (isOneOf<intent::Deny>(words.answer))
        return OnceMore();
    // A copy, so the run's own draft stays unchanged until the caller does something with the
    // result.
    QuestionDraft draft = *run_->draft();
    draft.answer(heard_);
    return draft;
}

bool RequestTurn::addsUp(const PermissionReply &reply, double clarity) {
    using enum PermissionReply::Kind;
    if (reply.kind != allow && reply.kind != deny)
        return false;
    // A yes counts up and a no counts down: two yeses of clarity 0.6 make 1.2 and pass, while a
    // yes of 0.6 and a no of 0.5 leave 0.1 and settle nothing.
    const double side = reply.kind == allow ? 1 : -1;
    agreement_ += side * clarity;
    return side * agreement_ >= 1;
}

void RequestTurn::askAgain(const UserWords &words) {
    const AgentQuestion *const question = run_->currentQuestion();
    const bool takesAnyWords = question && question->options.isEmpty();
    QString line = localized("Non so se l'hai detto tu: premi il pulsante, o di' «sì, consenti».",
                             "I can't tell whether you said that: press the button, or say “yes, "
                             "allow it”.");
    // Free words can't be checked against options, so they are kept in heard_ and read back for a
    // yes or no.
    if (words.areUnclear() && takesAnyWords && !words.isBareAnswer()) {
        heard_ = words.text;
        line = askedBack();
    } else if (words.text.isEmpty()) {
        line = localized("Non ti sento tra le altre voci: avvicinati, o premi il pulsante.",
                         "I can't hear you over the others: come closer, or press the button.");
    } else if (words.areUnclear() && !question) {
        line = localized("Non ho capito: di' «sì, consenti» o «no».",
                         "I didn't get that: say “yes, allow it” or “deny it”.");
    } else if (words.areUnclear()) {
        line = localized("Non ho capito: ripeti, o premi il pulsante.",
                         "I didn't get that: say it again, or press the button.");
    }
    ask(line, SpeechKind::permission);
}

void RequestTurn::announcementEnded() {
    isAnnouncing_ = false;
    letTheCardSuffice();
    isListeningDue_ = true;
    // If the card hasn't been seen long enough yet, the timer in watchCard() starts the listening.
    if (isPut())
        listenIfDue();
    Q_EMIT fellSilent();
}

void RequestTurn::letTheCardSuffice() {
    cardSuffices_ = true;
    tellWhetherItIsPut();
}

void RequestTurn::listenIfDue() {
    // Clears the flag as it reads it, so one announcement leads to listening once, whether the
    // voice or the card comes first.
    if (!std::exchange(isListeningDue_, false))
        return;
    const AgentQuestion *const question = run_->currentQuestion();
    if (question && question->options.isEmpty() && heard_.isEmpty())
        return voice_.listen({});
    const auto options = question ? question->options : decltype(question->options)();
    voice_.listen(sentences::waysToAnswer(textsOf(options, &AgentQuestion::Option::label),
                                          textsOf(options, &AgentQuestion::Option::description)));
}

/// Whoever types may not be listening, and so must have seen it.
void RequestTurn::tellWhetherItIsPut() {
    if (isPut())
        voice_.put(matter_, isSeen_);
}

void RequestTurn::watchCard() {
    // Hiding the card or showing another run stops the timer, so the time must pass in one
    // stretch.
    if (isSeen_ || !model_.notch().showsCard() || model_.jobs().run() != run_)
        return reading_.reset();
    // Other changes of the look must not start the time over.
    if (reading_)
        return;
    reading_ = model_.clock().after(timeToSeeACard, [this] {
        isSeen_ = true;
        tellWhetherItIsPut();
        listenIfDue();
    });
}

} // namespace vebo
