/*
 * Stores the conversations of running jobs as a JSON array in a file, and reads them back at the
 * next start. The list last read or saved stays in memory, so that saving an equal one doesn't
 * touch the file.
 */
#include "agents/jobs/unfinished_jobs.h"

#include <QJsonArray>

#include "base/log.h"
#include "base/vebo_files.h"

namespace vebo {

QList<ResumableSession> UnfinishedJobs::load() {
    const auto document = VeboFiles::load(path_);
    if (!document)
        return {};
    for (const QJsonValue &value : document->array())
        if (const auto agent = enumFromName<AITarget>(value["agent"].toString()))
            saved_.append({.agent = *agent,
                           .project = {value["project"].toString(), value["path"].toString()},
                           .id = value["session"].toString(),
                           .task = value["task"].toString()});
    // Entries with an unknown agent were skipped, so three entries with one of them unknown give 2
    // < 3, and the file is set aside. A document that isn't an array has no entries to compare, 0
    // with 0, and needs the check of its own.
    if (!document->isArray() || saved_.size() < document->array().size())
        VeboFiles::setAside(path_);
    return saved_;
}

void UnfinishedJobs::save(const QList<ResumableSession> &running) {
    // The order counts, too: the same sessions in another order are written again.
    if (running == saved_)
        return;
    saved_ = running;
    QJsonArray jobs;
    for (const ResumableSession &session : running)
        jobs.append(QJsonObject{{"agent", enumName(session.agent)},
                                {"project", session.project.name},
                                {"path", session.project.path},
                                {"session", session.id},
                                {"task", session.task}});
    if (const auto done = VeboFiles::save(QJsonDocument(jobs), path_); !done)
        qCWarning(filesLog, "%s", qPrintable(done.error().detail));
}

} // namespace vebo
