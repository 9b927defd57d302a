#pragma once

#include <QString>

namespace vebo {

/// A brain in the list of those that can answer.
struct BrainRow {
    QString id;
    QString name;
    QString detail;
    bool ready = false;

    bool operator==(const BrainRow &) const = default;
};

/// What is known of a command-line agent program.
struct CLIStatus {
    QString text;
    bool ready = false;

    bool operator==(const CLIStatus &) const = default;
};

/// What the local model can do now.
struct LocalBrainStatus {
    enum class State {
        ready,        ///< the model is there and answers
        missingModel, ///< the server answers but does not have the model
        starting,
        noOllama,     ///< no model server answers
        othersServer, ///< the one that answers belongs to another user
        onDevice,     ///< the system's own model answers instead
    };

    State state = State::starting;
    QString model; ///< for ready and missingModel

    bool operator==(const LocalBrainStatus &) const = default;
};

} // namespace vebo
