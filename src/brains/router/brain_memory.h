#pragma once

#include <QMap>

#include "brains/context_snapshot.h"

namespace vebo {

/// What the user and Vebo did lately. It is kept over a restart.
class BrainMemory {
public:
    /// Reads it from the file; without one it is empty.
    explicit BrainMemory(QString path);

    const std::optional<AITarget> &focusAgent() const { return focusAgent_; }
    const std::optional<QString> &focusProject() const { return focusProject_; }
    const QList<Exchange> &exchanges() const { return exchanges_; } ///< the oldest first

    /// An exchange, and what it was about.
    struct Note {
        Exchange exchange;
        std::optional<AITarget> agent;
        std::optional<QString> project;
        std::optional<QString> task; ///< given to the project's agent
    };
    void remember(const Note &note);

private:
    QString path_;
    std::optional<AITarget> focusAgent_;
    std::optional<QString> focusProject_;
    QList<Exchange> exchanges_;
    QMap<QString, QString> lastTaskByProject_;
};

} // namespace vebo
