#pragma once

#include <QCoreApplication>

namespace vebo {

/// The path of one of the project's small programs, which stand beside the test.
inline QString standIn(const QString &name) {
    return QCoreApplication::applicationDirPath() + '/' + name;
}

} // namespace vebo
