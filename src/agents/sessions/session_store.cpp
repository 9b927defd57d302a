#include "agents/sessions/session_store.h"

#include <QDir>
#include <QDirIterator>

#include "agents/sessions/session_parsing.h"
#include "base/stable_sort.h"

namespace vebo::SessionStore {

namespace {

using Parse = std::function<std::optional<SessionSummary>(QFile &file, const QFileInfo &info)>;

qint64 age(const QDateTime &modified) {
    return -modified.toMSecsSinceEpoch();
}

QFileInfoList claudeFiles(const QString &home) {
    QFileInfoList files;
    const QDir projects(home + "/.claude/projects");
    for (const QString &project :
         projects.entryList(QDir::Dirs | QDir::Hidden | QDir::NoDotAndDotDot))
        files +=
            QDir(projects.filePath(project)).entryInfoList({"*.jsonl"}, QDir::Files | QDir::Hidden);
    return files;
}

QFileInfoList codexFiles(const QString &home) {
    QFileInfoList files;
    QDirIterator file(home + "/.codex/sessions", {"rollout-*.jsonl"}, QDir::Files,
                      QDirIterator::Subdirectories);
    while (file.hasNext())
        files += QFileInfo(file.next());
    return files;
}

/// The newest sessions, each with its newest file.
QList<SessionSummary> newest(QFileInfoList files, const Parse &parse) {
    constexpr qsizetype limit = 40;
    QList<SessionSummary> sessions;
    stableSort(files, [](const QFileInfo &file) { return age(file.lastModified()); });
    for (const QFileInfo &info : files.first(std::min(files.size(), 3 * limit))) {
        QFile file(info.filePath());
        if (!file.open(QFile::ReadOnly))
            continue;
        auto session = parse(file, info);
        if (!session || !QFileInfo::exists(session->cwd) ||
            std::ranges::count(sessions, session->id, &SessionSummary::id) > 0)
            continue;
        session->file = info.filePath();
        sessions += *session;
        if (sessions.size() == limit)
            break;
    }
    return sessions;
}

SessionTranscript read(QFile &file, AITarget agent) {
    return agent == AITarget::codex ? SessionTranscript::codex(file)
                                    : SessionTranscript::claude(file);
}

} // namespace

QList<SessionSummary> find(const QString &home) {
    QList<SessionSummary> sessions =
        newest(claudeFiles(home), [](QFile &file, const QFileInfo &info) {
            return SessionParsing::claude(info.completeBaseName(), file, info.lastModified());
        });
    sessions += newest(codexFiles(home), [](QFile &file, const QFileInfo &info) {
        return SessionParsing::codex(file, info.lastModified());
    });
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
