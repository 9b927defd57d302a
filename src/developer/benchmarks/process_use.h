#pragma once

#include <QFile>
#include <QRegularExpression>
#include <unistd.h>

/// What a process uses, together with those that it has started.
namespace vebo::ProcessUse {

inline QString read(const QString &process, const QString &name) {
    QFile file("/proc/" + process + '/' + name);
    return file.open(QFile::ReadOnly) ? QString::fromUtf8(file.readAll()) : QString();
}

inline QStringList family(qint64 id) {
    const QString parent = QString::number(id);
    return QStringList(parent) +
           read(parent, "task/" + parent + "/children").split(' ', Qt::SkipEmptyParts);
}

inline double processorSeconds(qint64 id) {
    double ticks = 0;
    for (const QString &process : family(id)) {
        const QStringList fields = read(process, "stat").section(')', -1).split(' ');
        ticks += fields.value(12).toDouble() + fields.value(13).toDouble();
    }
    return ticks / double(sysconf(_SC_CLK_TCK));
}

inline double privateMegabytes(qint64 id) {
    static const QRegularExpression line("Private_Dirty: +(\\d+)");
    double kilobytes = 0;
    for (const QString &process : family(id))
        kilobytes += line.match(read(process, "smaps_rollup")).captured(1).toDouble();
    return kilobytes / 1024;
}

} // namespace vebo::ProcessUse
