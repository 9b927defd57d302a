#pragma once

#include <QColor>
#include <QObject>

#include "base/text.h"
#include "model/app_model.h"
#include "model/jobs/job_chip.h"
#include "model/notch/home_suggestions.h"
#include "model/values/vebo_timer.h"

namespace vebo {

/// The lines at the top of the home page.
struct HomeTitle {
    Q_GADGET
    Q_PROPERTY(QString headline MEMBER headline)
    Q_PROPERTY(QString microphoneSymbol MEMBER microphoneSymbol)
    Q_PROPERTY(QColor microphoneColor MEMBER microphoneColor)
    Q_PROPERTY(QString microphone MEMBER microphone)
    Q_PROPERTY(QString brains MEMBER brains)
    Q_PROPERTY(QColor brainsColor MEMBER brainsColor)

public:
    QString headline;
    QString microphoneSymbol;
    QColor microphoneColor;
    QString microphone;
    QString brains;
    QColor brainsColor;

    bool operator==(const HomeTitle &) const = default;
};

struct ProjectRowContent {
    Q_GADGET
    Q_PROPERTY(QString name MEMBER name)
    Q_PROPERTY(QStringList agents MEMBER agents)
    Q_PROPERTY(bool isFocused MEMBER isFocused)
    Q_PROPERTY(QDateTime lastActivity MEMBER lastActivity)

public:
    QString name;
    QString path;
    QStringList agents; ///< that have worked on it
    bool isFocused = false;
    QDateTime lastActivity;

    bool operator==(const ProjectRowContent &) const = default;
};

struct TimerContent {
    Q_GADGET
    Q_PROPERTY(int id MEMBER id)
    Q_PROPERTY(QString symbol MEMBER symbol)
    Q_PROPERTY(QString time MEMBER time)
    Q_PROPERTY(QDateTime end MEMBER end)
    Q_PROPERTY(QString label MEMBER label)
    Q_PROPERTY(QString cancel MEMBER cancel)

public:
    int id = 0;
    QString symbol;
    QString time; ///< of an alarm; a timer counts down to its end
    QDateTime end;
    QString label;
    QString cancel; ///< for screen readers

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
