/*
 * Finds the very thing a deed means, does the deed and keeps it ready to be taken back. find()
 * visits the deed with Finders, which turns to the skill that can look for it and returns the
 * completed deed or the reason why there is none. perform() hands the deed to the dispatch and
 * compares the history's last number before and after, to learn whether an entry was made. If none
 * was, note() may add one; a new entry is then described, along with a way to do the deed again.
 */
#include "assistant/deeds/deed_performer.h"

#include "assistant/services.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/leaning_words.h"
#include "language/vocabulary/everyday.h"
#include "language/which.h"
#include "language/words.h"
#include "language/words_of_text.h"

namespace vebo {

/// What it has done to its thing
static History::Effect effectOn(const Deed &deed) {
    using enum History::Effect;
    // Any deed not listed counts as a change. Unlike in the dispatch, the compiler doesn't notice
    // a forgotten one, and the effect decides whether the user later hears “put back” or “undone”.
    return isOneOf<deed::Timer, deed::Alarm, deed::AddEvent, deed::AddReminder, deed::Note,
                   deed::Remember>(deed)
               ? made
           : isOneOf<deed::CancelTimer, deed::RemoveEntry, deed::CompleteReminder, deed::Forget>(
                 deed)
               ? removed
               : changed;
}

/// "Ten more"
static std::chrono::seconds shiftOf(const Deed &deed) {
    // Ten minutes more on a timer are 600 seconds, an entry moved by 30 minutes gives 1800. A
    // timer set to a new length has no shift, and neither has any other deed: they give 0.
    const auto *const timer = std::get_if<deed::ChangeTimer>(&deed);
    const auto *const entry = std::get_if<deed::ChangeEntry>(&deed);
    return std::chrono::seconds(timer && timer->areMore ? timer->seconds
                                : entry                 ? 60 * entry->minutesLater
                                                        : 0);
}

namespace {

using FoundDeed = std::expected<Deed, DeedOutcome>;

/// Has each skill look for what is its own.
struct Finders {
    Services &services;
    const QString &said;

    Task<FoundDeed> operator()(const OneOf<deed::RemoveEntry, deed::ChangeEntry> auto &deed) const {
        return deed.kind == EntryKind::note ? find(deed, services.notes)
                                            : find(deed, services.calendar);
    }
    Task<FoundDeed> operator()(deed::TakeBack deed) const {
        if (!deed.found.identifiers.isEmpty())
            return ready<FoundDeed>(deed);
        const QString name = deed.what.value_or(QString());
        // A wish read from the user's own words outranks the name in the deed, which is then not
        // looked up.
        const auto wish = wantedBack(Request(said).words()); // which a brain may have put otherwise
        const auto *done = wish ? nullptr : services.history.named(name, deed.isGone);
        // With no entry found by name, the whole last request is meant and not a single change.
        deed.isWhole = !done;
        // Where the name speaks of a kind of thing, such as an alarm, and the history has none,
        // the latest change must not be taken back in its place. It then ends with “can't find
        // anything” below.
        const bool isLast = // "the last change", and not "the alarm"
            wish || ordinalIn(name) || !Request(name).words().containsAnyOf(V::kindsOfThings);
        if (!done && isLast) {
            const History::Meant last = services.history.meant(
                wish.value_or(deed.isGone ? BackWish::restore : BackWish::undo));
            // The last request changed nothing, so the entry found is older. The user is told so
            // and offered that entry, and nothing is taken back yet.
            if (last.isDoubtful)
                return ready<FoundDeed>(std::unexpected(
                    services.io.missing(localized("L'ultima volta non ho cambiato niente.",
                                                  "The last time I changed nothing."),
                                        {History::told(*last.entry)})));
            done = last.entry;
        }
        if (!done)
            return ready<FoundDeed>(std::unexpected(services.io.failed(
                localized("Non trovo niente da annullare.", "I can't find anything to take back."),
                Error::Code::notFound)));
        deed.what =
            deed.isWhole ? services.history.doneWith(done).join("; ") : History::told(*done);
        // The number is kept and not the pointer, since the history may change before the deed is
        // done. The dispatch looks the entry up by it.
        deed.found.identifiers = {QString::number(done->number)};
        return ready<FoundDeed>(deed);
    }
    Task<FoundDeed> operator()(const auto &deed) const {
        return find(deed, services.timers, services.calendar, services.notes, services.memory,
                    services.files, services.commands, services.computer, services.git,
                    services.agents.stopper(), services.result);
    }

private:
    Task<FoundDeed> find(const auto &deed, auto &skill, auto &...others) const {
        if constexpr (requires { deed.found; })
            if (!deed.found.identifiers.isEmpty()) // before the user was asked
                return ready<FoundDeed>(deed);
        // Settled when compiling: the first skill in the list whose find() takes this type of deed
        // gets it, and the rest aren't asked. So the order of the list counts if two could. A deed
        // that no skill looks for goes on unchanged.
        if constexpr (requires { skill.find(deed, said); })
            return found(skill.find(deed, said));
        else if constexpr (sizeof...(others) > 0)
            return find(deed, others...);
        else
            return ready<FoundDeed>(deed);
    }
    template <typename Case>
    static Task<FoundDeed> found(std::expected<Case, DeedOutcome> deed) {
        return ready(deed ? FoundDeed(*deed) : std::unexpected(deed.error()));
    }
    template <typename Case>
    static Task<FoundDeed> found(Task<std::expected<Case, DeedOutcome>> searching) {
        // A skill may answer at once or after a search. This overload waits for the search, the
        // one above wraps a ready answer, and both widen the type of the deed to Deed.
        const auto deed = co_await searching;
        co_return deed ? FoundDeed(*deed) : std::unexpected(deed.error());
    }
};

} // namespace

Task<std::expected<Deed, DeedOutcome>> DeedPerformer::find(Deed deed, QString said) const {
    const Finders finders{services_, said}; // which lasts as long as the answer takes
    co_return co_await std::visit(finders, static_cast<const DeedCases &>(deed));
}

Task<DeedOutcome> DeedPerformer::perform(Deed deed, DeedOrder order) {
    // These only look something up, so they are awaited directly and end with whoever waits for
    // them.
    if (isOneOf<deed::Weather, deed::FindFiles>(deed))
        co_return co_await dispatch_.begin(deed, order);
    const int doneBefore = services_.history.lastDone();
    const Completion<DeedOutcome> end;
    // The group holds the running deed, and this coroutine waits only for its completion. If the
    // caller gives up, the deed itself isn't cut off halfway.
    running_.start(complete(dispatch_.begin(deed, order), end));
    const DeedOutcome outcome = co_await end;
    // An unchanged number means that the service has made no entry itself.
    if (outcome.kind == DeedOutcome::Kind::done && services_.history.lastDone() == doneBefore)
        note(deed, outcome);
    // True if either the service or note() has added an entry. The repeat is marked as late, so
    // that Vebo tells its outcome even where a brain gave the first order.
    if (services_.history.lastDone() > doneBefore && !isOneOf<deed::TakeBack>(deed))
        services_.history.describeLast(
            effectOn(deed), shiftOf(deed),
            [this, deed, again = DeedOrder{.isByBrain = order.isByBrain, .isLate = true}] {
                return perform(deed, again);
            });
    co_return outcome;
}

/// For whoever has no entry of its own: "undo that" is for this deed, never for an older one.
void DeedPerformer::note(const Deed &deed, const DeedOutcome &outcome) {
    // An answer means that something was asked and nothing done. Only these four kinds are kept,
    // as something told.
    if (outcome.answer) {
        if (isOneOf<deed::Agenda, deed::Reminders, deed::TimerStatus, deed::ReadNote>(deed))
            services_.history.add({History::Kind::told, *outcome.answer});
        return;
    }
    if (isOneOf<deed::Delegate, deed::Orchestrate, deed::StopJob, deed::Status, deed::Git,
                deed::ShowMe, deed::Walkthrough, deed::AgentTask, deed::Draw, deed::OwnSettings,
                deed::TakeBack>(deed))
        return; // whoever goes on with it has one, or nothing has changed
    // The same deed twice in a row with the same text leaves one entry, not two.
    if (const auto *last = services_.history.newest({History::Kind::deed});
        last && last->about == outcome.text)
        return;
    services_.history.add({History::Kind::deed, outcome.text});
}

Task<> DeedPerformer::complete(Task<DeedOutcome> deed, Completion<DeedOutcome> end) {
    // Both parameters are taken by value, because this may run on after perform() has been
    // dropped.
    end.complete(co_await deed);
}

} // namespace vebo
