/*
 * Collects process groups in a set, by walking down the children that /proc lists or by searching
 * the environments there, and signals each group.
 */
#include "system/process/process_groups.h"

#include <algorithm>
#include <csignal>

#include <unistd.h>

#include <QDir>

#include "base/content_of.h"

namespace vebo {

void ProcessGroups::send(int signal) const {
    for (const pid_t group : groups_)
        ::kill(-group, signal);
}

void ProcessGroups::findMarked(const QList<QByteArray> &marks) {
    // Without marks all_of would be true for each process, and all of them would be added.
    if (marks.isEmpty())
        return;
    for (const QString &process : QDir("/proc").entryList({"[0-9]*"}, QDir::Dirs)) {
        const QList<QByteArray> variables = contentOf("/proc/" + process + "/environ").split('\0');
        if (std::ranges::all_of(marks,
                                [&](const QByteArray &mark) { return variables.contains(mark); }))
            add(process.toInt());
    }
}

void ProcessGroups::add(pid_t process) {
    // Group 1 would make send() call kill(-1), which means every process that Vebo may signal. A
    // process that has gone gives -1, and Vebo's own group would end Vebo.
    if (const pid_t group = getpgid(process); group > 1 && group != getpgrp())
        groups_.insert(group);
}

void ProcessGroups::addChildrenOf(pid_t process) {
    const QDir threads(QString("/proc/%1/task").arg(process));
    for (const QString &thread : threads.entryList(QDir::Dirs | QDir::NoDotAndDotDot))
        for (const QByteArray &number :
             contentOf(threads.filePath(thread + "/children")).split(' '))
            if (const pid_t child = number.toInt(); child > 0) {
                add(child);
                addChildrenOf(child);
            }
}

} // namespace vebo
