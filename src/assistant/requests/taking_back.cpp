/*
 * Takes back or repeats what Vebo did, once it is clear which deed the user means. take() sorts
 * the request: it leaves it to others, rewrites the intent, or starts takeBack(). That waits its
 * turn in a queue, looks up the meant entry in the history and then acts, or asks when the entry
 * is doubtful or has a rival. Answers to these questions come back through callbacks, which look
 * the entry up again by its number and start the second takeBack() directly.
 */
#include "assistant/requests/taking_back.h"

#include "assistant/deeds/deed_performer.h"
#include "assistant/services.h"
#include "assistant/turns/brain_turns.h"
#include "base/characters.h"
#include "base/one_of.h"
#include "base/purpose.h"
#include "base/text.h"
#include "language/choice.h"
#include "language/deed_wish.h"
#include "language/leaning_words.h"
#include "model/notch/notch.h"

namespace vebo {

TakingBack::TakingBack(Services &services, DeedPerformer &deeds, BrainTurns &turns)
    : services_(services)
    , deeds_(deeds)
    , turns_(turns)
    , question_(services.io) {}

/// What Vebo asks about isn't done yet, and "go back" may be for a page.
bool TakingBack::take(const Request &said, Intent &intent) {
    // Points into the intent, so it may be used only before the intent is replaced further down.
    const auto *const page = std::get_if<intent::Browser>(&intent);
    const bool isForOther =
        services_.confirmations.isOpen() || (page && services_.commands.fits(*page));
    const auto wish = isForOther ? std::nullopt : wantedBack(said.words());
    if (!wish)
        return false;
    // Returning false with a changed intent lets the caller handle it as a plain cancel, which
    // stops the answer under way.
    if (isForAnswer(intent)) {
        intent = intent::Cancel{};
        return false;
    }
    const bool hasDone = services_.history.last(History::Kind::deed) > 0;
    const bool isForVebo = hasDone || isOneOf<intent::Ask>(intent); // else it may stop something
    // An undo also starts when the history offers nothing, provided that Vebo has done something
    // or the request is a free one; takeBack() then says that nothing is left.
    if (services_.history.meant(*wish) || (isForVebo && wish == BackWish::undo)) {
        tasks_.start(takeBack(*wish, said.text()));
        return true;
    }
    // Compares by the order of BackWish, so the position of stop among its values matters here. As
    // a free question the words no longer reach the code that stops things.
    if (hasDone && *wish > BackWish::stop)
        intent = intent::Ask{.prompt = said.text()}; // and nothing older is stopped
    return false;
}

/// What is wanted of a brain isn't done yet, and "cancel that" is for what it says.
bool TakingBack::isForAnswer(const Intent &intent) const {
    // The newest entry must be a question; a deed done since then is something that can be taken
    // back.
    if (!services_.history.isNewest(History::Kind::question))
        return false;
    const auto *question = services_.history.newest({History::Kind::question});
    // A plain cancel or dismissal needs just a running turn or speech. For other words the very
    // same request must still be in work and must have asked for a deed: "undo" right after "set
    // an alarm" then stops the turn before the alarm is there.
    return isOneOf<intent::Cancel, intent::Dismiss>(intent)
               ? turns_.isRunning() || services_.speaker.isSpeaking()
               : turns_.isAnswering(question->request) &&
                     DeedWish::of(question->about) != DeedWish::none;
}

// Static, because StopControl::cancel() gives the same reason without having a TakingBack.
QString TakingBack::nothingLeft() {
    return localized(
        "Da quando sono acceso non è rimasto niente da annullare, e di prima non so nulla.",
        "There's nothing left to take back since I was started, and I don't know what I did "
        "before.");
}

/// One after the other: who says it twice wants two things back.
Task<> TakingBack::takeBack(BackWish wish, QString words) {
    services_.speaker.stop(); // it may still confirm it
    services_.matters.endQuestion();
    // The place is held until this coroutine ends, so a second wish waits for the first.
    const TaskQueue::Place place(wishes_);
    co_await place.first();
    // Looked up only after the wait: the second of two quick undos must see what the first has
    // changed. The request itself enters the history afterwards, so it has no part in the choice.
    const History::Meant meant = services_.history.meant(wish);
    services_.history.add({History::Kind::request, words});
    if (!meant)
        co_return services_.io.fail(nothingLeft());
    if (meant.isDoubtful)
        co_return askBefore(meant, wish);
    // Work that has ended since is a rival only for an undo; a redo goes straight on.
    const auto *ended =
        wish == BackWish::undo ? services_.history.endedSince(*meant.entry) : nullptr;
    if (ended)
        co_return askWhich(*meant.entry, *ended);
    // Awaited rather than started on its own, as the place in the queue would otherwise be given
    // up before the deed is undone.
    co_await takeBack(meant, words);
}

Task<> TakingBack::takeBack(History::Meant meant, QString words) {
    if (turns_.isAnswering(meant.entry->request)) // it would do more
        turns_.stop();
    // Read before the wait below, during which other work may run; complete() must name the
    // request that was current at the start.
    const int request = Purpose::now();
    const DeedOutcome outcome = co_await deeds_.takeBack(*meant.entry, meant.extent);
    services_.history.complete(request, {words, outcome.text, services_.clock.now(), "taken back"});
}

/// What was undone, as a deed: "Removed: the gym"
static QString toldBefore(const History::Entry &undone) {
    using enum History::Effect;
    // The effect is turned round for the telling: what was made reads as removed, and any other
    // effect as changed.
    return History::told({.kind = undone.kind,
                          .about = undone.about,
                          .effect = undone.effect == made ? removed : changed});
}

/// Nothing older goes or comes back unawares. Who says the same again wants it, too.
void TakingBack::askBefore(const History::Meant &meant, BackWish wish) {
    constexpr int longestTold = 200;
    // The question names what would happen: doing it again, deleting for good, or undoing. For an
    // undo all that was done with the entry is joined and shortened to 200, as one request may
    // have done a lot.
    const QString question =
        wish == BackWish::redo ? localized("Rifaccio questo: «%1»?", "Shall I do this again: “%1”?")
                                     .arg(toldBefore(*meant.entry))
        : meant.extent == History::Extent::forGood
            ? localized("L'ultima volta non ho cambiato niente. Elimino «%1»?",
                        "The last time I changed nothing. Shall I delete “%1”?")
                  .arg(meant.entry->about)
            : localized(
                  "L'ultima volta non ho cambiato niente. Annullo quello che ho fatto prima: "
                  "«%1»?",
                  "The last time I changed nothing. Shall I take back what I did before: “%1”?")
                  .arg(shortened(services_.history.doneWith(meant.entry).join("; "), longestTold));
    // Keeps the number and not the entry, since the history may have changed by the time the user
    // answers.
    ask(question,
        [=, this, number = meant.entry->number, extent = meant.extent](const UserWords &words) {
            // Saying the same wish again counts as a yes: "undo" in answer to the question of an
            // undo. Words that are neither yes nor no are passed on as not meant for this
            // question.
            const bool isNo = isOneOf<intent::Deny>(words.answer);
            const bool isYes = isOneOf<intent::Approve, intent::Confirm>(words.answer) ||
                               wantedBack(Request(words.text).words()) == wish;
            if (!words.areForThis() || !(isYes || isNo))
                return OpenMatter::Reception::notMine;
            const auto *thing = services_.history.entry(number);
            // A yes for an entry that is gone is treated like a no, and the user hears that it is
            // left.
            if (isYes && thing)
                tasks_.start(takeBack({thing, extent}, words.text));
            else
                services_.io.speak(localized("Ok, lascio stare.", "Okay, I'll leave it."),
                                   SpeechKind::answer);
            return OpenMatter::Reception::answered;
        });
}

// The question is both shown and asked, so it can also be read while Vebo is muted.
void TakingBack::ask(const QString &question, Question::Answer answer) {
    services_.model.notch().showToast({question, "questionmark.bubble.fill"}, 5s);
    question_.ask(question, std::move(answer));
}

/// The user has heard of the agent's work last, and ordered the other last.
void TakingBack::askWhich(const History::Entry &last, const History::Entry &ended) {
    // The numbers serve as ids that lead back to the entries. The added words let "the agent's
    // changes" point to the second one, though the question doesn't show them.
    const QList<Candidate> things{
        {QString::number(last.number), last.about},
        {QString::number(ended.number),
         ended.about + localized(" lavoro modifiche agente", " work changes agent")}};
    const QString question = localized("Quale annullo: «%1» o «%2»?", "Which one: “%1” or “%2”?")
                                 .arg(last.about, ended.about);
    ask(question, [=, this](const UserWords &words) {
        const auto chosen = chosenIn(words.text, things, services_.clock.now());
        // Just one of the two must fit. If none or both do, or the words were understood as a
        // command, the question isn't answered and they go their usual way.
        if (!isOneOf<intent::Ask, intent::None>(words.intent) || !chosen || chosen->size() != 1)
            return OpenMatter::Reception::notMine;
        // The id becomes a number again, "12" giving entry 12. If that entry is gone, the question
        // still counts as answered and nothing is undone.
        if (const auto *thing = services_.history.entry(chosen->first().toInt()))
            tasks_.start(takeBack({thing, History::Extent::request}, words.text));
        return OpenMatter::Reception::answered;
    });
}

} // namespace vebo
