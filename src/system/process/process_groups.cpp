#include "system/process/process_groups.h"

#include <csignal>

#include <unistd.h>

#include <QDir>
#include <QFile>

namespace vebo {

void ProcessGroups::send(int signal) const {
    for (const pid_t group : groups_)
        ::kill(-group, signal);
}

void ProcessGroups::addChildrenOf(pid_t process) {
    const QDir threads(QString("/proc/%1/task").arg(process));
    for (const QString &thread : threads.entryList(QDir::Dirs | QDir::NoDotAndDotDot)) {
        QFile children(threads.filePath(thread + "/children"));
        if (!children.open(QFile::ReadOnly))
            continue;
        for (const QByteArray &number : children.readAll().split(' ')) {
            const pid_t child = number.toInt();
            if (child <= 0)
                continue;
            if (const pid_t group = getpgid(child); group > 1 && group != getpgrp())
                groups_.insert(group);
            addChildrenOf(child);
        }
    }
}

} // namespace vebo
