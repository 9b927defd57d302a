/*
 * Decides whether a deed is done at once, put to the user first or refused with an outcome. A deed
 * is first turned into what it is really about; one from a brain is then settled by the user's
 * words, checked for doubt and, where that leaves a question, kept among the waiting deeds. What
 * passes goes on to the performer. The checks share one summary of the request, drawn from the
 * order, the history, the memory and what is on the desktop.
 */
#include "assistant/turns/deed_requests.h"

#include "assistant/services.h"
#include "assistant/turns/deed_question.h"
#include "assistant/turns/likely_meaning.h"
#include "assistant/turns/real_question.h"
#include "assistant/turns/second_opinion.h"
#include "assistant/turns/telling.h"
#include "assistant/turns/thinking.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/own_words.h"
#include "language/vocabulary/matters.h"
#include "language/words.h"
#include "model/state/music_state.h"
#include "skills/best_name.h"

namespace vebo {

Task<DeedOutcome> DeedRequests::perform(Deed deed, DeedOrder order) {
    // This comes first, for the checks below depend on the type of deed: a Forget may leave here
    // as the removal of a timer or an entry.
    deed = co_await whereItIs(std::move(deed));
    if (order.isByBrain) {
        // Changes the deed as well, so it has to run before the question is put together.
        const bool isDoubtful = examine(deed, order);
        const auto question = co_await questionLeft(deed, isDoubtful, wishIn(order));
        if (!question)
            co_return question.error();
        if (!question->isEmpty())
            co_return waiting_.add(deed, *question, order);
        // Once something of this order is waiting, a deed with an effect queues up behind it with
        // an empty question, and so can't overtake it. Deeds without effect go on.
        if (waiting_.isWaiting(order) && effectOf(deed) != Effect::none)
            co_return waiting_.add(deed, {}, order);
    }
    if (const auto *forget = std::get_if<deed::Forget>(&deed))
        if (const auto fact = services_.memory.doubtful(*forget)) {
            // What waits is the fact as it is remembered, not the words that were taken for it, so
            // the user agrees to exactly what will be forgotten.
            const deed::Forget likely{*fact};
            const DeedOutcome asked =
                waiting_.add(likely, questionFor(likely, services_.clock.now()), order);
            // A brain may have more deeds to come, so its questions stay open until ask() is
            // called; without a brain the user is asked right here.
            if (!order.isByBrain)
                ask();
            co_return asked;
        }
    co_return co_await performer_.perform(std::move(deed), std::move(order));
}

/// "Forget my reminder about Sue" is about no fact.
Task<Deed> DeedRequests::whereItIs(Deed deed) const {
    const auto *forget = std::get_if<deed::Forget>(&deed);
    if (!forget || services_.memory.knows(*forget))
        co_return deed;
    // Only what stands before the first comma can be the name: "my reminder about Sue, she rang
    // me" leaves "my reminder about Sue" to be stripped of its kind.
    const QString name = withoutKind(forget->fact.section(u',', 0, 0)); // "…, she rang me"
    std::optional<EntryKind> kind = EntryKind::reminder;
    if (!OwnWords(forget->fact).mean(V::called::reminders))
        kind = co_await services_.calendar.kindOf(name);
    // A timer of that name wins over an entry. If the words mean no reminder and the calendar
    // knows no kind either, the deed stays a Forget.
    co_return services_.timers.finder().isNamed(name) ? Deed(deed::CancelTimer{{}, name})
    : kind                                            ? Deed(deed::RemoveEntry{*kind, name})
                                                      : deed;
}

/// What a brain mixes up or leaves open, each skill finds in the user's own words.
void DeedRequests::settle(Deed &deed, const QString &said) const {
    if (const auto *entry = std::get_if<deed::RemoveEntry>(&deed);
        entry && entry->kind == EntryKind::reminder &&
        services_.timers.finder().isNamed(entry->name))
        deed = deed::CancelTimer{{}, QString(entry->name)};
    // Looked up anew, since the step above may have put another case into the deed, and pointers
    // into the old one are void then.
    if (const auto *timer = std::get_if<deed::Timer>(&deed); // which a brain starts anew
        timer && timer->label && services_.timers.finder().isNamed(*timer->label))
        deed = deed::ChangeTimer{timer->seconds, false, QString(*timer->label)};
    constexpr V::Phrase replacing[] = {"instead", "invece"}; // and not one more
    if (const Request request(said); request.words().containsAnyOf(replacing)) {
        // A new alarm or event becomes a change only if the history has one to replace: the last
        // alarm whatever its name, but an event of the same title. "At 8 instead" turns an alarm
        // for 8:00 into a ChangeAlarm to 8:00, and without an earlier alarm it stays a new one.
        const auto *alarm = std::get_if<deed::Alarm>(&deed);
        const auto *event = std::get_if<deed::AddEvent>(&deed);
        if (alarm && services_.history.lastOf(int(deed.index()), {}))
            deed = deed::ChangeAlarm{QTime(alarm->hour, alarm->minute), alarm->day, {}};
        else if (event && services_.history.lastOf(int(deed.index()), event->title))
            deed = deed::ChangeEntry{EntryKind::event, event->title, event->start};
    }
    const auto settledBy = [&](const auto &...skills) {
        const auto by = [&](const auto &skill, auto &one) {
            if constexpr (requires { skill.settle(one, said); })
                skill.settle(one, said);
        };
        // Runs after the replacements above, so the skills settle the final type of deed. They
        // take their turns in the order listed, each seeing what those before it have changed; one
        // without a settle() for this type is passed over.
        std::visit([&](auto &one) { (by(skills, one), ...); }, static_cast<DeedCases &>(deed));
    };
    settledBy(services_.timers.finder(), services_.calendar, services_.notes, services_.files,
              services_.computer);
}

Consent::Wish DeedRequests::wishIn(const DeedOrder &order) const {
    const auto playing = services_.model.music().nowPlaying();
    const QList<AppWindow> windows = services_.desktop.windows->list();
    QStringList earlier =
        services_.history.lately({History::Kind::request, History::Kind::question});
    // Goes by equal text, so the same words said before are dropped along with the present ones.
    earlier.removeAll(order.hints.ownOf(order.hints.utterance)); // which is the last of them
    QStringList things = services_.history.things();
    if (things.isEmpty() && !windows.isEmpty()) // "what's that? close it"
        things = windows.first().classes;
    return {.mayBeMisled = order.mayBeMisled,
            .said = order.hints.said(),
            .pasted = order.hints.pasted.join('\n'),
            .agreedTo = order.hints.agreedTo,
            .agreed = order.hints.agreed,
            .told = order.told + services_.memory.rendered(),
            .facts = services_.memory.texts(),
            .playing = playing ? playing->line() : QString(),
            .justDone = things,
            .deeds = services_.history.lately({History::Kind::deed, History::Kind::job}),
            .earlier = earlier,
            .before = order.hints.before,
            .heard = services_.history.lastSpeech(),
            .hasRead = !order.read.isEmpty(),
            .read = order.read,
            .now = services_.clock.now()};
}

bool DeedRequests::isDoubtful(const Deed &deed, const DeedOrder &order) const {
    Consent::Wish wish = wishIn(order);
    // Works on a copy of the wish: it claims that something was read but leaves its text empty, so
    // the answer doesn't depend on what the order has read so far.
    wish.mayBeMisled = true;
    wish.hasRead = true;
    wish.read.clear();
    return Consent::question(deed, wish).has_value();
}

bool DeedRequests::examine(Deed &deed, DeedOrder &order) {
    settle(deed, order.hints.said());
    const Consent::Wish wish = wishIn(order);
    // Has to come between settling and asking: the question must be about the deed as it would be
    // done.
    Consent::keepToOwnWords(deed, wish);
    return Consent::question(deed, wish).has_value();
}

Task<std::expected<QString, DeedOutcome>> DeedRequests::questionLeft(Deed &deed, bool isDoubtful,
                                                                     Consent::Wish wish) {
    const auto asked = co_await realQuestion(deed, services_);
    if (!asked)
        co_return std::unexpected(asked.error());
    QString question = asked->text;
    // A needed question goes to the user without a second opinion, and an empty one leaves nothing
    // to ask.
    if (asked->isNeeded || question.isEmpty())
        co_return question;
    const bool isEarly = Consent::isTooEarly(deed, question, wish); // and can't wait
    // Takes off the last character, which has to be the question mark: "Open Firefox?" becomes
    // "Open Firefox now?".
    if (isEarly)
        question = question.chopped(1) + localized(" adesso?", " now?");
    const bool needsOpinion = Consent::needsOpinion(deed, wish, isDoubtful);
    // Without need of an opinion, a doubtful deed is asked about and one that is neither doubtful
    // nor early is done. One that is merely early still goes on to the opinion.
    if (!needsOpinion && (isDoubtful || !isEarly))
        co_return isDoubtful ? question : QString();
    const auto isWanted = co_await opinionOf(question, wish);
    // Where no opinion comes, the deed is done only if it is neither doubtful nor early; otherwise
    // the question stands.
    co_return isWanted.value_or(!isDoubtful && !isEarly) ? QString() : question;
}

Task<bool> DeedRequests::isWanted(QString question, bool isSaid, DeedOrder order) {
    const auto isWanted = co_await opinionOf(question, wishIn(order));
    co_return isWanted.value_or(isSaid);
}

Task<std::optional<bool>> DeedRequests::opinionOf(QString question, Consent::Wish wish) {
    // Not used again by name, but it lives in the coroutine until the opinion is there.
    const Thinking thinking(services_.model, services_.turn);
    co_return co_await secondOpinion(services_.brains.any, question, wish);
}

} // namespace vebo
