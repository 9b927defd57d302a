#pragma once

#include "assistant/jobs/agent_sessions.h"

namespace vebo {

/// Keeps in a file who is working where. Jobs end with Vebo; the next time it starts it can then
/// say which ones did.
class UnfinishedJobs {
public:
    explicit UnfinishedJobs(QString path)
        : path_(std::move(path)) {}

    /// Those that ended with the last Vebo.
    QList<AgentSession> load();
    void save(const QList<AgentSession> &running);

private:
    QString path_;
    QList<AgentSession> saved_;
};

} // namespace vebo
