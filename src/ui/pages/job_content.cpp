/*
 * Turns job chips into the values that a job's row or chip displays. jobContents keeps the order
 * of the chips and has jobContent fill each entry, which gets its words and dot colour from
 * lookOf. The language comes in as an argument and nothing is kept between calls, so a list stays
 * in its language until it is built again.
 */
#include "ui/pages/job_content.h"

#include "base/enum_names.h"
#include "ui/kit/colors.h"

namespace vebo {

namespace {

struct StateLook {
    Text label;
    QColor color;
};

StateLook lookOf(JobState state) {
    switch (state) {
    case JobState::queued:
        return {{"in coda", "queued"}, Colors::white(0.35)};
    case JobState::running:
        // The empty braces make an invalid QColor: a running job has no dot colour, only
        // isRunning.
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

JobContent jobContent(const JobChip &chip, Language language) {
    const QString agent = displayName(chip.agent);
    const StateLook look = lookOf(chip.state);
    return {
        .id = chip.id,
        .agent = enumName(chip.agent),
        .name = chip.project.value_or(agent),
        .detail = agent + " · " + look.label.in(language),
        .isRunning = chip.state == JobState::running,
        .isWaiting = chip.state == JobState::waiting,
        .color = look.color,
        .isFocused = chip.focused,
        .isExternal = chip.external,
    };
}

} // namespace

QList<JobContent> jobContents(const QList<JobChip> &chips, Language language) {
    QList<JobContent> contents;
    for (const JobChip &chip : chips)
        contents += jobContent(chip, language);
    return contents;
}

} // namespace vebo
