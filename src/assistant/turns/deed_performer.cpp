/*
 * Finds what a deed is about, carries it out and keeps the history fit for "cancel that" and "no,
 * Chrome". Finding asks the first skill that can look for this type of deed, and hands the deed
 * back as it was where none can. Performing starts the dispatched work, waits for its outcome and
 * compares history numbers from before and after, to see whether the skill has left an entry. If
 * it has not, one may be added here, and a new deed entry then gets its name and a way to be done
 * again.
 */
#include "assistant/turns/deed_performer.h"

#include "assistant/services.h"
#include "base/one_of.h"
#include "base/text.h"

namespace vebo {

namespace {

int lastDone(const History &history) {
    return std::max(history.last(History::Kind::deed), history.last(History::Kind::text));
}

} // namespace

// The pointer leads into the deed that was passed, so the name can be read or overwritten there,
// as long as that deed lives and keeps its case. Null means that there is no name: the type has
// none, or its label is absent.
QString *nameIn(Deed &deed) {
    const auto name = []<typename Case>(Case &one) -> QString * {
        // Notes come before the general test for a title: theirs may be absent, while that branch
        // takes the address of a title that is there.
        if constexpr (std::is_same_v<Case, deed::Note>)
            return one.title ? &*one.title : &one.text; // its first words are its name then
        else if constexpr (requires { one.label; })
            return one.label ? &*one.label : nullptr;
        else if constexpr (requires { one.title; })
            return &one.title;
        else if constexpr (requires { one.fact; })
            return &one.fact;
        else if constexpr (std::is_same_v<Case, deed::ChangeEntry>)
            return &one.name;
        else if constexpr (std::is_same_v<Case, deed::OpenApp>)
            return &one.app;
        else if constexpr (std::is_same_v<Case, deed::WebSearch> ||
                           std::is_same_v<Case, deed::YoutubeSearch>)
            return &one.query;
        else
            return nullptr;
    };
    return std::visit(name, static_cast<DeedCases &>(deed));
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
    Task<FoundDeed> operator()(const auto &deed) const {
        return find(deed, services.timers, services.calendar, services.notes, services.memory,
                    services.files, services.commands, services.computer, services.git,
                    services.agents.stopper());
    }

private:
    // The choice falls at compile time, in the order given: the first skill with a fitting find()
    // is asked, and those behind it are not.
    Task<FoundDeed> find(const auto &deed, auto &skill, auto &...others) const {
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
    if (isOneOf<deed::Weather, deed::FindFiles>(deed))
        co_return co_await dispatch_.begin(deed, order);
    // Taken before the work starts, for a skill may add entries while it runs. With 7 here and
    // still 7 afterwards, nothing was noted and note() steps in; with 8, the skill has done so
    // itself.
    const int notedBefore = lastDone(services_.history);
    const Completion<DeedOutcome> end;
    running_.start(complete(dispatch_.begin(deed, order), end));
    const DeedOutcome outcome = co_await end;
    if (outcome.kind == DeedOutcome::Kind::done && !outcome.answer &&
        lastDone(services_.history) == notedBefore)
        note(deed, outcome);
    const QString *const name = nameIn(deed);
    // note() may have added nothing, and a skill may have left only a text. Describing the last
    // deed would then change an older one.
    if (services_.history.last(History::Kind::deed) > notedBefore)
        services_.history.describeLast(
            name ? *name : QString(),
            isOneOf<deed::Timer, deed::Alarm, deed::AddEvent, deed::AddReminder, deed::Note,
                    deed::Remember>(deed),
            [this, deed, again = DeedOrder{.isByBrain = order.isByBrain, .isLate = true}] {
                return perform(deed, again);
            },
            int(deed.index()));
    co_return outcome;
}

/// For whoever has no entry of its own: "cancel that" is for this deed, never for an older one.
void DeedPerformer::note(const Deed &deed, const DeedOutcome &outcome) {
    if (isOneOf<deed::Delegate, deed::Orchestrate, deed::StopJob, deed::Status, deed::ShowMe,
                deed::Walkthrough, deed::AgentTask, deed::Draw, deed::TakeBack>(deed))
        return; // what goes on is stopped like all work
    // The same text twice in a row makes no second entry, so perform() finds no new deed to
    // describe either.
    if (const auto *last = services_.history.newest({History::Kind::deed});
        last && last->about == outcome.text)
        return;
    History::Changeable changeable; // "open Firefox", "no, Chrome"
    if (Deed copy = deed; const QString *name = nameIn(copy))
        changeable = {{isOneOf<deed::OpenApp>(deed) ? DeedValue(*name) : FreeText{*name}},
                      [this, deed](const DeedValue &other) {
                          // The name can't be null here, for this deed is a copy of one that had
                          // it. The new value must hold a QString, or std::get throws.
                          Deed changed = deed;
                          *nameIn(changed) = std::get<QString>(other);
                          return perform(changed, {});
                      }};
    services_.history.add({History::Kind::deed, outcome.text, {}, changeable});
}

Task<> DeedPerformer::complete(Task<DeedOutcome> deed, Completion<DeedOutcome> end) {
    end.complete(co_await deed);
}

} // namespace vebo
