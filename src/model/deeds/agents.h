#pragma once

#include <optional>

#include <QList>
#include <QString>

#include "model/deeds/deed_case.h"
#include "model/deeds/values.h"

/// Work of coding agents and chat applications. A project is named as whoever asked names it, an
/// agent as it is stored.
namespace vebo::deed {

struct Delegate {
    VEBO_DEED(Delegate, nothing, lasting)
    QString agent;   ///< or empty
    QString project; ///< or empty
    QString session; ///< "new", "continue", the identifier of one, or empty where nobody has said
    QString task;
};
/// Coding jobs to run side by side, one for each project.
struct Orchestrate {
    struct Task {
        QString project;
        QString agent; ///< its program, such as "codex", or "auto"
        QString task;
        bool operator==(const Task &) const = default;
    };
    VEBO_DEED(Orchestrate, nothing, lasting)
    QList<Task> tasks;      ///< one to six
    bool notifyEach = true; ///< tell the user as each job ends, or only when all have
};

/// How the running jobs are going.
struct Status {
    VEBO_DEED(Status, foreignTexts, none)
    std::optional<QString> project = {}; ///< absent: all of them
};
struct StopJob {
    VEBO_DEED(StopJob, records, lasting)
    std::optional<int> id; ///< absent: the one on show
    QString project = {};  ///< or empty
    QString agent = {};    ///< or empty
    Found found = {};      ///< with those that wait for it
};
/// What a job was asked and has answered.
struct JobReport {
    VEBO_DEED(JobReport, foreignTexts, none)
    std::optional<int> id;
};
/// On what an agent's latest jobs have changed.
struct Git {
    VEBO_DEED(Git, records, lasting)
    GitCommand command = GitCommand::summary;
    std::optional<QString> project = {};
    QString agent = {}; ///< whose work is meant; or empty
    Found found = {};   ///< the files that it is about
};
/// What the agents have used and spent.
struct Usage {
    VEBO_DEED(Usage, records, none)
};

} // namespace vebo::deed
