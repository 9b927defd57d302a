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

/// At most so many bytes from the end of its file.
std::optional<SessionTranscript> read(const SessionSummary &session, qint64 most) {
    QFile file(session.file.value_or(QString()));
    if (!file.open(QFile::ReadOnly))
        return {};
    const bool isWhole = file.size() <= most;
    if (!isWhole) {
        file.seek(file.size() - most);
        file.readLine(); // a part of one
    }
    SessionTranscript transcript = codingAgents().at(session.target).sessions.transcript(file);
    transcript.isWhole = isWhole;
    if (!isWhole && !transcript.entries.isEmpty())
        transcript.entries.removeFirst(); // which may have begun before
    return transcript;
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
    return read(session, std::numeric_limits<qint64>::max());
}

std::optional<SessionTranscript> readEnd(const SessionSummary &session) {
    return read(session, 2 * 1024 * 1024);
}

} // namespace vebo::SessionStore
