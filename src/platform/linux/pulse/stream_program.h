#pragma once

#include <pulse/proplist.h>
#include <QString>

namespace vebo {

/// Who plays or records a stream, as it says of itself.
struct StreamProgram {
    explicit StreamProgram(const pa_proplist *stream);

    qint64 process;
    QString file;
    QString id; ///< see programID; empty for Vebo itself
};

QString property(const pa_proplist *properties, const char *name);

} // namespace vebo
