#pragma once

#include "model/brain.h"
#include "model/jobs/job_summary.h"

namespace vebo {

class CalendarService;
class SkillIO;
class WeatherService;

/// Tells the user their day: events, weather, reminders and the agents' work.
class BriefingSkill {
public:
    struct Sources {
        CalendarService &calendar;
        WeatherService &weather;
        std::function<QList<JobSummary>()> jobs;
        std::function<bool()> isLocked;
    };

    BriefingSkill(SkillIO &io, Brain &brain, Sources sources);

    /// In a brain's words or, without one that may read it, in plain sentences.
    Task<> morningBriefing();

private:
    /// Each is empty when it can't be had, or has nothing to tell.
    Task<QString> agenda();
    Task<QString> weather();
    Task<QString> reminders();
    QString jobs() const;

    SkillIO &io_;
    Brain &brain_;
    Sources sources_;
};

} // namespace vebo
