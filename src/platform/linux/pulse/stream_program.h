#pragma once

#include <pulse/proplist.h>
#include <QString>

namespace vebo {

/// Who plays or records a stream, as it says of itself.
struct StreamProgram {
    explicit StreamProgram(const pa_proplist *stream);

    qint64 process;
    QString file;
    /// What the program is called wherever Vebo tells programs apart, such as "Zoom"; empty for
    /// Vebo itself. One that Vebo doesn't know goes by its own identifier, or else by its file.
    QString id;
    bool isKnown;
};

QString property(const pa_proplist *properties, const char *name);

} // namespace vebo
