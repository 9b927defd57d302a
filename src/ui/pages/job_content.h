#pragma once

#include <QColor>

#include "base/text.h"
#include "model/jobs/job_chip.h"
#include "ui/kit/shown.h"

namespace vebo {

/// A coding job as its row on the home page and its chip on the page of jobs show it.
struct JobContent {
    Q_GADGET
    VEBO_SHOWN(int, id)
    VEBO_SHOWN(QString, agent) ///< for its mark
    VEBO_SHOWN(QString, name)  ///< the project's, or the agent's without one
    VEBO_SHOWN(QString, detail)
    VEBO_SHOWN(bool, isRunning)
    VEBO_SHOWN(bool, isWaiting) ///< for the user
    VEBO_SHOWN(QColor, color)   ///< of the dot that stands for its state
    VEBO_SHOWN(bool, isFocused)
    VEBO_SHOWN(bool, isExternal)

    bool operator==(const JobContent &) const = default;
};

QList<JobContent> jobContents(const QList<JobChip> &chips, Language language);

} // namespace vebo
