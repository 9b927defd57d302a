/*
 * Sends the outline of a run to the log and, when there is a folder, puts its whole story and its
 * pictures there as files.
 */
#include "screen/operate/agent_trace.h"

#include "base/log.h"
#include "base/vebo_files.h"

namespace vebo {

void AgentTrace::log(const QString &outline, const QString &whole) {
    qCInfo(screenLog, "agent: %s", qUtf8Printable(outline));
    if (folder_.isEmpty())
        return;
    lines_ += whole;
    // The story goes out in full on each call, since lines_ keeps all that came before.
    write("agent-trace.txt", lines_.join('\n').toUtf8());
}

void AgentTrace::keepPicture(int step, const QString &jpegBase64) const {
    if (!folder_.isEmpty())
        write(QString("step-%1.jpg").arg(step), QByteArray::fromBase64(jpegBase64.toLatin1()));
}

void AgentTrace::write(const QString &name, const QByteArray &bytes) const {
    if (const auto done = VeboFiles::write(bytes, folder_ + '/' + name); !done)
        qCWarning(screenLog) << done.error().detail;
}

} // namespace vebo
