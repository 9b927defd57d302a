#pragma once

#include <QFile>

namespace vebo {

/// The whole file; nothing where there is none that can be read.
inline QByteArray contentOf(const QString &path) {
    QFile file(path);
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

} // namespace vebo
