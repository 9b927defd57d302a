#pragma once

#include "base/text.h"
#include "model/jobs/job_summary.h"
#include "model/jobs/project.h"

namespace vebo {

/// What the user said and what Vebo did about it.
struct Exchange {
    QString said;
    QString did;
    QDateTime date;

    bool operator==(const Exchange &) const = default;
};

/// The user's situation as brains are told of it with a request.
struct ContextSnapshot {
    QList<Project> projects; ///< the most important first
    QList<JobSummary> jobs;
    std::optional<AITarget> focusAgent;
    std::optional<QString> focusProject;
    QList<Exchange> memory; ///< the oldest first
    QDateTime now;          ///< its time zone is the user's
    Language language = Language::english;
    std::optional<QString> frontmostApp;
    /// What the user asked for just before, when no brain has seen it: "and tomorrow?" goes on
    /// from there.
    std::optional<QString> previousRequest;

    /// All of it, made shorter until it has at most `limit` characters.
    QString render(qsizetype limit) const;
    /// What changes from one request to the next: time, days, application, jobs, focus and
    /// the previous request.
    QString renderLive() const;
    /// The first `limit` projects, sorted by name so that the text seldom changes.
    QString renderProjects(qsizetype limit) const;
};

} // namespace vebo
