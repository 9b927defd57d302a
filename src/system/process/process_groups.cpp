#include "system/process/process_groups.h"

#include <algorithm>
#include <csignal>

#include <unistd.h>

#include <QDir>
#include <QFile>

namespace vebo {

void ProcessGroups::send(int signal) const {
    for (const pid_t group : groups_)
        ::kill(-group, signal);
}

void ProcessGroups::findMarked(const QList<QByteArray> &marks) {
    if (marks.isEmpty())
        return;
    for (const QString &process : QDir("/proc").entryList({"[0-9]*"}, QDir::Dirs)) {
        QFile environment("/proc/" + process + "/environ");
        if (!environment.open(QFile::ReadOnly))
            continue;
        const QList<QByteArray> variables = environment.readAll().split('\0');
        if (std::ranges::all_of(marks,
                                [&](const QByteArray &mark) { return variables.contains(mark); }))
            add(process.toInt());
    }
}

void ProcessGroups::add(pid_t process) {
    if (const pid_t group = getpgid(process); group > 1 && group != getpgrp())
        groups_.insert(group);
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
            add(child);
            addChildrenOf(child);
        }
    }
}

} // namespace vebo
