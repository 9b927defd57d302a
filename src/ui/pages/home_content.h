#pragma once

#include <QColor>

#include "base/observable.h"
#include "base/text.h"
#include "model/app_model.h"
#include "model/jobs/job_chip.h"
#include "model/notch/home_suggestions.h"
#include "model/values/vebo_timer.h"
#include "ui/kit/row.h"

namespace vebo {

/// The lines at the top of the home page.
struct HomeTitle {
    Q_GADGET
    VEBO_SHOWN(QString, headline)
    VEBO_SHOWN(QString, microphoneSymbol)
    VEBO_SHOWN(QColor, microphoneColor)
    VEBO_SHOWN(QString, microphone)

    bool operator==(const HomeTitle &) const = default;
};

struct ProjectRowContent {
    Q_GADGET
    VEBO_SHOWN(QString, name)
    QString path;
    VEBO_SHOWN(QStringList, agents) ///< the marks of those that have worked on it
    VEBO_SHOWN(bool, isFocused)
    VEBO_SHOWN(QDateTime, lastActivity)

    bool operator==(const ProjectRowContent &) const = default;
};

HomeTitle homeTitle(const AppModel &model);
QList<Row> timerRows(const QList<VeboTimer> &timers);

/// Recent projects, where no job is active.
QList<ProjectRowContent> homeProjects(const AppModel &model);
/// At most three of the active jobs.
QList<JobChip> homeJobs(const AppModel &model);
QList<HomeSuggestion> homeSuggestions(const AppModel &model);

} // namespace vebo
