/*
 * Feeds the page of jobs with its rows, a hint for when it is empty and the current run. On
 * refresh, the chips in the jobs state pass through jobRows into the row list, then the hint and
 * the run are brought up to date from the same state.
 */
#include "ui/pages/jobs_view_model.h"

#include "base/case_table.h"
#include "base/text.h"
#include "ui/kit/colors.h"

namespace vebo {

namespace {

struct StateLook {
    Text label;
    QColor color; ///< of the dot that stands for it
};

} // namespace

QList<Row> jobRows(const QList<JobChip> &chips) {
    using enum JobState;
    // Built at the first call and shared by later ones. It therefore holds both languages of each
    // label, and localized picks one for each row as it is built.
    static const CaseTable<JobState, StateLook> looks({
        {queued, {{"in coda", "queued"}, Colors::white(0.35)}},
        {running, {{"al lavoro", "working"}, {}}},
        {waiting, {{"aspetta una tua risposta", "waiting for you"}, Colors::orange}},
        {done, {{"finito", "done"}, Colors::green}},
        {stopped, {{"fermato", "stopped"}, Colors::white(0.35)}},
        {failed, {{"problema", "problem"}, Colors::red}},
    });
    QList<Row> rows;
    for (const JobChip &chip : chips) {
        const QString agent = displayName(chip.agent);
        const StateLook &look = looks[chip.state];
        rows += {.name = QString::number(chip.id),
                 .shows = {{"id", chip.id},
                           {"mark", agentEntry(chip.agent).symbol},
                           {"name", chip.project.value_or(agent)},
                           {"detail", agent + " · " + localized(look.label)},
                           {"isRunning", chip.state == running},
                           {"isWaiting", chip.state == waiting},
                           {"color", look.color},
                           {"isFocused", chip.focused},
                           {"isExternal", chip.external}}};
    }
    return rows;
}

void JobsViewModel::refresh() {
    // The rows go into the existing list, because the jobs property is CONSTANT and QML would not
    // notice another list object.
    jobs_->assign(jobRows(model().jobs().jobChips()));
    // A run counts as something to show even when there are no chips, so the hint needs both to be
    // missing.
    const bool isEmpty = model().jobs().jobChips().isEmpty() && !model().jobs().run();
    setEmptyText(isEmpty
                     ? localized("Nessun lavoro in corso. Di' «Claude Code nel progetto …» per "
                                 "iniziarne uno.",
                                 "No jobs right now. Say “Claude Code in project …” to start one.")
                     : QString());
    // Compares the pointers, not what the runs contain: changes within the same run emit nothing
    // here. run_ is set before the signal, so that whoever reads run() in response gets the new
    // one.
    if (model().jobs().run() != run_) {
        run_ = model().jobs().run();
        Q_EMIT runChanged();
    }
}

} // namespace vebo
