#pragma once

#include <QStringList>

#include "base/log.h"
#include "base/vebo_files.h"

namespace vebo {

/// The story of one run. The log gets its outline, which holds nothing that was said, seen or
/// typed; a developer's folder gets all of it, as agent-trace.txt and step-1.jpg, step-2.jpg …
class HandTrace {
public:
    /// The folder may be empty.
    explicit HandTrace(QString folder)
        : folder_(std::move(folder)) {}

    void log(const QString &outline) { log(outline, outline); }
    void log(const QString &outline, const QString &whole) {
        qCInfo(screenLog, "agent: %s", qUtf8Printable(outline));
        if (folder_.isEmpty())
            return;
        lines_ += whole;
        write("agent-trace.txt", lines_.join('\n').toUtf8());
    }
    void keepPicture(int step, const QString &jpegBase64) const {
        if (!folder_.isEmpty())
            write(QString("step-%1.jpg").arg(step), QByteArray::fromBase64(jpegBase64.toLatin1()));
    }

private:
    void write(const QString &name, const QByteArray &bytes) const {
        if (const auto done = VeboFiles::write(bytes, folder_ + '/' + name); !done)
            qCWarning(screenLog) << done.error().detail;
    }

    QString folder_;
    QStringList lines_;
};

} // namespace vebo
