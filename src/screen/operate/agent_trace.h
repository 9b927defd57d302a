#pragma once

#include <QStringList>

namespace vebo {

/// The story of one run. The log gets its outline, which holds nothing that was said, seen or
/// typed; a developer's folder gets all of it, as agent-trace.txt and step-1.jpg, step-2.jpg …
class AgentTrace {
public:
    /// The folder may be empty.
    explicit AgentTrace(QString folder)
        : folder_(std::move(folder)) {}

    void log(const QString &outline) { log(outline, outline); }
    void log(const QString &outline, const QString &whole);
    void keepPicture(int step, const QString &jpegBase64) const;

private:
    void write(const QString &name, const QByteArray &bytes) const;

    QString folder_;
    QStringList lines_;
};

} // namespace vebo
