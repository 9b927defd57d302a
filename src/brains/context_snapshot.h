#pragma once

#include "base/text.h"
#include "model/jobs/job_summary.h"
#include "model/jobs/project.h"
#include "model/values/exchange.h"

namespace vebo {

/// The user's situation as brains are told of it with a request.
struct ContextSnapshot {
    QList<Project> projects; ///< the most important first
    QList<JobSummary> jobs;
    std::optional<AITarget> focusAgent;
    std::optional<QString> focusProject;
    QDateTime now; ///< its time zone is the user's
    Language language = Language::english;
    std::optional<QString> frontmostApp;
    std::optional<QString> playing; ///< the music
    QString timers;                 ///< and alarms that are set
    QString unnamedTimers;          ///< the same without their names
    bool hasSelection = false;      ///< some text is marked
    /// What the user asked for lately when no brain has seen it, the oldest first: "and tomorrow?"
    /// goes on from there. What came by itself answers no words.
    QList<Exchange> recent;

    /// What changes from one request to the next.
    QString renderLive() const;
    /// The same for those who may keep it: only what kind of thing was done, no words and no names.
    QString renderOpenly() const;
    /// The first `limit` projects, sorted by name so that the text seldom changes.
    QString renderProjects(qsizetype limit) const;
};

} // namespace vebo
