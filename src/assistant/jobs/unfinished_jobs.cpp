#include "assistant/jobs/unfinished_jobs.h"

#include <QJsonArray>

#include "assistant/assistant_log.h"
#include "base/vebo_files.h"

namespace vebo {

QList<AgentSession> UnfinishedJobs::load() {
    const auto document = VeboFiles::load(path_);
    if (!document)
        return {};
    for (const QJsonValue &value : document->array())
        if (const auto agent = enumFromName<AITarget>(value["agent"].toString()))
            saved_.append({.agent = *agent,
                           .project = {value["project"].toString(), value["path"].toString()},
                           .id = value["session"].toString()});
    return saved_;
}

void UnfinishedJobs::save(const QList<AgentSession> &running) {
    if (running == saved_)
        return;
    saved_ = running;
    QJsonArray jobs;
    for (const AgentSession &session : running)
        jobs.append(QJsonObject{{"agent", enumName(session.agent)},
                                {"project", session.project.name},
                                {"path", session.project.path},
                                {"session", session.id}});
    if (const auto done = VeboFiles::save(QJsonDocument(jobs), path_); !done)
        qCWarning(assistantLog, "%s", qPrintable(done.error().detail));
}

} // namespace vebo
