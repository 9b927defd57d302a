#pragma once

#include <QDir>

#include "base/vebo_files.h"

namespace vebo {

/// Replaces a self-test's report. One that can't be written is logged, and the test goes on.
inline void writeReport(const QString &report, const QString &file) {
    QDir().mkpath(QFileInfo(file).path());
    (void)VeboFiles::write(report.toUtf8(), file);
}

} // namespace vebo
