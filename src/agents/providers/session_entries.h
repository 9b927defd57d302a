#pragma once

#include "model/jobs/session_summary.h"

namespace vebo {

/// Makes a transcript's entries of what comes one after the other.
class SessionEntries {
public:
    void addUser(const QString &text);
    void addAssistant(const QString &text);
    void addTool(const SessionEntry::Tool &tool);
    void clear() { list_.clear(); }
    const QList<SessionEntry> &list() const { return list_; }

private:
    bool endsWith(SessionEntry::Kind kind) const;

    QList<SessionEntry> list_;
};

} // namespace vebo
