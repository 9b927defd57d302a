#pragma once

#include <optional>

#include <QList>
#include <QString>

#include "model/deeds/effect.h"
#include "model/deeds/reads.h"
#include "model/deeds/values.h"

/// Work of coding agents and chat applications. A project is named as whoever asked names it, an
/// agent as it is stored.
namespace vebo::deed {

struct Delegate {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::lasting;
    QString agent;   ///< or empty
    QString project; ///< or empty
    QString session; ///< "new", "continue" or the identifier of one
    QString task;
    bool operator==(const Delegate &) const = default;
};
/// Coding jobs to run side by side, one for each project.
struct Orchestrate {
    struct Task {
        QString project;
        QString agent; ///< its program, such as "codex", or "auto"
        QString task;
        bool operator==(const Task &) const = default;
    };
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::lasting;
    QList<Task> tasks;      ///< one to six
    bool notifyEach = true; ///< tell the user as each job ends, or only when all have
    bool operator==(const Orchestrate &) const = default;
};

/// How the running jobs are going.
struct Status {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::none;
    bool operator==(const Status &) const = default;
};
struct StopJob {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::lasting;
    std::optional<int> id; ///< absent: the one on show
    QString project = {};  ///< or empty
    QString agent = {};    ///< or empty
    bool operator==(const StopJob &) const = default;
};
/// What a job was asked and has answered.
struct JobReport {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::none;
    std::optional<int> id;
    bool operator==(const JobReport &) const = default;
};
/// On what an agent's latest jobs have changed.
struct Git {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::lasting;
    GitCommand command = GitCommand::summary;
    std::optional<QString> project = {};
    QString agent = {}; ///< whose work is undone; or empty
    bool operator==(const Git &) const = default;
};
/// What the agents have used and spent.
struct Usage {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::none;
    bool operator==(const Usage &) const = default;
};

} // namespace vebo::deed
