/*
 * Turns job chips into generic rows, whose values the view finds by string keys such as "detail".
 * Label and dot colour come from lookOf, and the label is put into words while the row is built,
 * so existing rows keep their language until jobRows runs again.
 */
#include "ui/pages/job_rows.h"

#include "base/text.h"
#include "ui/kit/colors.h"

namespace vebo {

namespace {

struct StateLook {
    Text label;
    QColor color; ///< of the dot that stands for it
};

StateLook lookOf(JobState state) {
    switch (state) {
    case JobState::queued:
        return {{"in coda", "queued"}, Colors::white(0.35)};
    case JobState::running:
        // Running has no colour of its own: the empty braces leave the QColor invalid, and
        // isRunning marks the state instead.
        return {{"al lavoro", "working"}, {}};
    case JobState::waiting:
        return {{"aspetta una tua risposta", "waiting for you"}, Colors::orange};
    case JobState::done:
        return {{"finito", "done"}, Colors::green};
    case JobState::failed:
        return {{"problema", "problem"}, Colors::red};
    }
    return {};
}

} // namespace

QList<Row> jobRows(const QList<JobChip> &chips) {
    QList<Row> rows;
    for (const JobChip &chip : chips) {
        const QString agent = displayName(chip.agent);
        const StateLook look = lookOf(chip.state);
        // A finished job with id 7 and no project gets the row name "7", while the agent's name
        // stands both as "name" and before " · done" in "detail".
        rows += {.name = QString::number(chip.id),
                 .shows = {{"id", chip.id},
                           {"mark", agentEntry(chip.agent).symbol},
                           {"name", chip.project.value_or(agent)},
                           {"detail", agent + " · " + localized(look.label)},
                           {"isRunning", chip.state == JobState::running},
                           {"isWaiting", chip.state == JobState::waiting},
                           {"color", look.color},
                           {"isFocused", chip.focused},
                           {"isExternal", chip.external}}};
    }
    return rows;
}

} // namespace vebo
