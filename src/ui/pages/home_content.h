#pragma once

#include <QColor>

#include "base/text.h"
#include "model/app_model.h"
#include "model/jobs/job_chip.h"
#include "model/notch/home_suggestions.h"
#include "model/values/vebo_timer.h"
#include "ui/kit/shown.h"

namespace vebo {

/// The lines at the top of the home page.
struct HomeTitle {
    Q_GADGET
    VEBO_SHOWN(QString, headline)
    VEBO_SHOWN(QString, microphoneSymbol)
    VEBO_SHOWN(QColor, microphoneColor)
    VEBO_SHOWN(QString, microphone)
    VEBO_SHOWN(QString, brains)
    VEBO_SHOWN(QColor, brainsColor)

    bool operator==(const HomeTitle &) const = default;
};

struct ProjectRowContent {
    Q_GADGET
    VEBO_SHOWN(QString, name)
    QString path;
    VEBO_SHOWN(QStringList, agents) ///< that have worked on it
    VEBO_SHOWN(bool, isFocused)
    VEBO_SHOWN(QDateTime, lastActivity)

    bool operator==(const ProjectRowContent &) const = default;
};

struct TimerContent {
    Q_GADGET
    VEBO_SHOWN(int, id)
    VEBO_SHOWN(QString, symbol)
    VEBO_SHOWN(QString, time) ///< of an alarm; a timer counts down to its end
    VEBO_SHOWN(QDateTime, end)
    VEBO_SHOWN(QString, label)
    VEBO_SHOWN(QString, cancel) ///< for screen readers

    bool operator==(const TimerContent &) const = default;
};

HomeTitle homeTitle(const AppModel &model);
TimerContent timerContent(const VeboTimer &timer, Language language);

/// Recent projects, where no job is active.
QList<ProjectRowContent> homeProjects(const AppModel &model);
/// At most three of the active jobs.
QList<JobChip> homeJobs(const AppModel &model);
QList<HomeSuggestion> homeSuggestions(const AppModel &model);

} // namespace vebo
