/*
 * Finds the real thing a deed would touch and builds the question about it. realQuestion visits
 * the deed with RealQuestions, whose overloads look the thing up in the service that keeps it, or
 * take the deed as it stands. Most of them end in about, which has questionFor word the question;
 * the calendar words its own. Only OpenResult is rewritten on the way.
 */
#include "assistant/turns/real_question.h"

#include "assistant/services.h"
#include "assistant/turns/deed_question.h"
#include "base/one_of.h"

namespace vebo {

namespace {

/// Whatever ends, takes, sends or starts something has its line here: a forgotten one does not
/// compile.
struct RealQuestions {
    using Question = Task<CalendarSkill::Asked>;

    Services &services;

    // What has to be found first
    Question operator()(const deed::CompleteReminder &d) const {
        return services.calendar.question(d);
    }
    Question operator()(const OneOf<deed::RemoveEntry, deed::ChangeEntry> auto &d) const {
        // Notes are kept apart from the calendar, so the kind decides which service is searched.
        return d.kind == EntryKind::note ? about(services.notes.meantBy(d))
                                         : services.calendar.question(d);
    }
    Question operator()(const OneOf<deed::CancelTimer, deed::ChangeAlarm> auto &d) const {
        return about(services.timers.meantBy(d));
    }
    Question operator()(const OneOf<deed::OpenApp, deed::QuitApp> auto &d) const {
        return about(services.commands.meantBy(d));
    }
    // The non-const reference lets this overload change the deed. It is a coroutine, so the
    // visitor must outlive its wait for the files.
    Question operator()(deed::OpenResult &d) const {
        const auto file = co_await services.files.meantBy(d);
        if (!file)
            co_return std::unexpected(file.error());
        // The caller's deed now holds the found file, the same one that the question names.
        d = *file;
        co_return co_await about(d);
    }
    Question operator()(const deed::Forget &d) const { return about(services.memory.meantBy(d)); }
    Question operator()(const deed::TakeBack &d) const {
        return about(deed::TakeBack{services.history.toTakeBack(d.what.value_or(""))});
    }
    Question operator()(const deed::StopJob &d) const {
        return about(services.agents.stopper().meantBy(d));
    }
    Question operator()(const deed::Git &d) const {
        return about(deed::Git{d.command, services.git.projectOf(d)});
    }

    // What says all of itself
    Question operator()(const OneOf<deed::OpenURL, deed::WebSearch, deed::YoutubeSearch,
                                    deed::PlayMusic, deed::Remember, deed::Wifi, deed::Bluetooth,
                                    deed::RunShortcut, deed::LastDownload, deed::Delegate,
                                    deed::Orchestrate, deed::AgentTask, deed::Draw> auto &d) const {
        return about(d);
    }
    // Chosen only when no overload above fits, since those are more constrained or no templates.
    // The assertion then keeps any kind with a stronger effect from compiling.
    template <typename Case>
    Question operator()(const Case &d) const {
        static_assert(Case::effect <= Effect::reversible);
        return about(d);
    }

private:
    /// Nothing is asked about what isn't there.
    Question about(const std::optional<Deed> &deed) const {
        // The question is worked out before the task is returned, so `deed` may be a temporary.
        // Without a deed the question is empty, which is not an error.
        return ready<CalendarSkill::Asked>(
            CalendarSkill::Question{deed ? questionFor(*deed, services.clock.now()) : QString()});
    }
};

} // namespace

Task<CalendarSkill::Asked> realQuestion(Deed &deed, Services &services) {
    const RealQuestions questions{services}; // which lasts as long as the answer takes
    // The variant is passed on non-const, or OpenResult could not be written to.
    co_return co_await std::visit(questions, static_cast<DeedCases &>(deed));
}

} // namespace vebo
