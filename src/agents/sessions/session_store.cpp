#include "agents/sessions/session_store.h"

#include "agents/providers/coding_agent.h"
#include "base/stable_sort.h"
#include "model/jobs/project.h"

namespace vebo::SessionStore {

namespace {

qint64 age(const QDateTime &modified) {
    return -modified.toMSecsSinceEpoch();
}

std::optional<SessionSummary> summary(const QFileInfo &info, const SessionReader &reader) {
    QFile file(info.filePath());
    if (!file.open(QFile::ReadOnly))
        return {};
    auto session = reader.summary(file, info.filePath());
    // The identifier will be an argument of the agent's program, which must not take it for an
    // option.
    if (!session || session->id.isEmpty() || session->id.startsWith('-') ||
        !QFileInfo::exists(projectFolder(session->cwd)))
        return {};
    session->updatedAt = info.lastModified();
    session->file = info.filePath();
    return session;
}

/// An agent's newest sessions, each with its newest file, and the newest of every other project.
QList<SessionSummary> newest(AITarget agent, const SessionReader &reader, const QString &home) {
    constexpr qsizetype limit = 40, most = 2000;
    QList<SessionSummary> sessions;
    QSet<QString> ids, projects;
    QFileInfoList files = reader.files(home);
    stableSort(files, [](const QFileInfo &file) { return age(file.lastModified()); });
    for (const QFileInfo &info : files.first(std::min(files.size(), most))) {
        auto session = summary(info, reader);
        if (!session || ids.contains(session->id))
            continue;
        const QString project = projectFolder(session->cwd);
        if (sessions.size() >= limit && projects.contains(project))
            continue;
        ids.insert(session->id);
        projects.insert(project);
        session->target = agent;
        sessions += *session;
    }
    return sessions;
}

SessionTranscript read(QFile &file, AITarget agent) {
    return codingAgents().at(agent).sessions.transcript(file);
}

} // namespace

QList<SessionSummary> find(const QString &home) {
    QList<SessionSummary> sessions;
    for (const auto &[target, agent] : codingAgents())
        sessions += newest(target, agent.sessions, home);
    stableSort(sessions, [](const SessionSummary &session) { return age(session.updatedAt); });
    return sessions;
}

std::optional<SessionTranscript> read(const SessionSummary &session) {
    QFile file(session.file.value_or(QString()));
    if (!file.open(QFile::ReadOnly))
        return {};
    return read(file, session.target);
}

std::optional<SessionTranscript> readEnd(const SessionSummary &session) {
    constexpr qint64 length = 2 * 1024 * 1024;
    QFile file(session.file.value_or(QString()));
    if (!file.open(QFile::ReadOnly))
        return {};
    if (file.size() <= length)
        return read(file, session.target);
    file.seek(file.size() - length);
    file.readLine(); // a part of one
    SessionTranscript end = read(file, session.target);
    end.isWhole = false;
    if (!end.entries.isEmpty())
        end.entries.removeFirst(); // which may have begun before
    return end;
}

} // namespace vebo::SessionStore
