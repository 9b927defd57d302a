#pragma once

#include "agents/jobs/resumable_sessions.h"

namespace vebo {

/// Keeps in a file who is working where. Jobs end with Vebo; the next time it starts it can then
/// say which ones did.
class UnfinishedJobs {
public:
    explicit UnfinishedJobs(QString path)
        : path_(std::move(path)) {}

    /// The jobs that were cut short when Vebo was last closed.
    QList<ResumableSession> load();
    void save(const QList<ResumableSession> &running);

private:
    QString path_;
    QList<ResumableSession> saved_;
};

} // namespace vebo
