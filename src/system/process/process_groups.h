#pragma once

#include <sys/types.h>

#include <QList>
#include <QSet>

namespace vebo {

/// A child's process group, and those that its descendants have made for themselves.
class ProcessGroups {
public:
    ProcessGroups() = default;
    explicit ProcessGroups(pid_t leader)
        : leader_(leader)
        , groups_{leader} {}

    /// Call it before the first signal: an orphan no longer shows whose descendant it was.
    void findDescendants() { addChildrenOf(leader_); }
    /// Those in whose environment these "NAME=value" stand, wherever they have gone since.
    void findMarked(const QList<QByteArray> &marks);
    void send(int signal) const;

private:
    void add(pid_t process);
    void addChildrenOf(pid_t process);

    pid_t leader_ = 0;
    QSet<pid_t> groups_;
};

} // namespace vebo
