/*
 * Looks for files, keeps the latest hits in found_, and opens one of them by place or by name. A
 * search runs through search(), which first ends the one before it, and keepHits(), which fills
 * found_, the everyday state and the history before it reports back. A wish to open is turned into
 * a path by find(); open() then starts the file's program, or hands a program file to reveal().
 * Since found_ may change during a co_await, a result carries its path and not just its place.
 */
#include "skills/files/file_skill.h"

#include <QDir>
#include <QFileInfo>
#include <QStandardPaths>

#include "base/program_file.h"
#include "base/text.h"
#include "language/calendar_formatting.h"
#include "language/leaning_words.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "skills/best_name.h"
#include "skills/files/file_search.h"

namespace vebo {

/// "1. budget.ods — Documents — 2 days ago"
static QString rendered(const QList<FileHit> &found, const QDateTime &now) {
    // Lines count from 1, but deed::OpenResult from 0: the line "3." is index 2. A hit without
    // lastUsed gets the age of one used right now.
    QStringList lines;
    for (const FileHit &hit : found)
        lines += QString("%1. %2 — %3 — %4")
                     .arg(QString::number(lines.size() + 1), hit.name,
                          QFileInfo(hit.path).dir().dirName(),
                          CalendarFormatting::ago(hit.lastUsed.value_or(now), now, userLanguage()));
    return lines.join('\n');
}

FileSkill::FileSkill(SkillIO &io, Applications &applications)
    : io_(io)
    , applications_(applications) {}

// Copies of `end` share one state: keepHits completes what is awaited here. Putting `end` into
// searchEnd_ completes the older search with false, so that its caller gives up instead of reading
// hits that belong to this query.
Task<bool> FileSkill::search(QString query, FileKind kind) {
    const Completion<bool> end;
    std::exchange(searchEnd_, end).complete(false);
    const TaskSlot searching(keepHits(query, kind, end));
    co_return co_await end;
}

Task<> FileSkill::keepHits(QString query, FileKind kind, Completion<bool> end) {
    const FileQuery wanted = FileQuery::read(query, io_.clock().now().date());
    const QString folder = wanted.isDownload
                               ? QStandardPaths::writableLocation(QStandardPaths::DownloadLocation)
                               : QDir::homePath();
    // The search ends by itself, unless a disk far away doesn't answer.
    const auto hits = co_await withTimeLimit(io_.clock(), 5s, searchFiles(folder, wanted, kind));
    // A newer search has completed `end` with false by now: going on would put these older hits in
    // place of its own.
    if (end.isComplete())
        co_return;
    // No answer within 5 seconds counts as no hits. The old list goes as well, so that a later
    // "open the first" can't mean a file of an earlier query.
    found_ = hits.value_or(QList<FileHit>());
    io_.model().everyday().setFileResults(found_);
    if (!found_.isEmpty())
        io_.history().add(
            {.kind = History::Kind::files, .about = found_.first().name, .goOn = openIt()});
    if (found_.isEmpty() && io_.model().notch().isOn(NotchPage::files))
        io_.model().notch().collapse();
    // Comes last, since the waiting search() lets its caller read found_ from here on.
    end.complete(true);
}

QString FileSkill::summary(const QString &query) const {
    if (found_.isEmpty())
        return localized("Non trovo file per «%1».", "I can't find files for “%1”.").arg(query);
    if (found_.size() == 1)
        return localized("Ho trovato %1.", "I found %1.").arg(found_.first().name);
    return localized("Ho trovato %1 file, il primo è %2.", "I found %1 files, the first is %2.")
        .arg(QString::number(found_.size()), found_.first().name);
}

Task<DeedOutcome> FileSkill::find(QString query, FileKind kind) {
    if (!co_await search(query, kind))
        co_return DeedOutcome{"a newer search has begun"};
    const QString text = summary(query);
    if (found_.isEmpty())
        co_return DeedOutcome{text, text, DeedOutcome::Kind::notFound};
    io_.model().notch().open(NotchPage::files);
    co_return DeedOutcome{rendered(found_, io_.clock().now()), text};
}

/// "Open it"
History::GoOn FileSkill::openIt() {
    // The history entry holds `this`, so the skill has to outlive it. Words that don't come next,
    // or don't ask to open it, give no task.
    return [this](const QString &words, bool areNext) -> std::optional<Task<>> {
        return areNext && asksToOpenIt(Request(words).words()) ? std::optional(openFirst())
                                                               : std::nullopt;
    };
}

Task<> FileSkill::openFirst() {
    co_await open(deed::OpenResult{0});
}

Task<std::expected<deed::OpenResult, DeedOutcome>> FileSkill::find(deed::OpenResult wish,
                                                                   QString /*said*/) {
    if (!wish.found.identifiers.isEmpty())
        co_return wish;
    const QStringList names = textsOf(found_, &FileHit::name);
    const int index = wish.index.value_or(0);
    // With 8 files, -1 becomes 7. -9 becomes -1, which the range check further down turns away
    // unless a query has chosen another place.
    qsizetype place = index < 0 ? index + found_.size() : index;
    // A query given together with an index must fit the name at that place, else the query
    // decides. Outside the list, value() gives an empty name where names[place] would be out of
    // range.
    const bool isThere =
        wish.index && (!wish.query || bestName(*wish.query, {names.value(place)}, 0.7));
    if (!isThere && wish.query) {
        // The files already found are tried before a new search. If that has to run, place stays
        // 0, its first hit. With neither index nor query this block is skipped and the first file
        // is meant.
        const auto best = bestName(*wish.query, names, 0.7);
        place = best.value_or(0);
        if (!best && !co_await search(*wish.query, FileKind::any))
            co_return std::unexpected(
                DeedOutcome::failed("a newer search has begun", DeedOutcome::Kind::refused));
        if (found_.isEmpty())
            co_return std::unexpected(io_.failed(summary(*wish.query)));
    }
    if (place < 0 || place >= found_.size())
        co_return std::unexpected(
            io_.failed(localized("Non c'è quel risultato.", "There's no such result.")));
    // The path goes along as the identifier, so that opening doesn't depend on found_ still being
    // the same list.
    co_return deed::OpenResult{int(place), found_[place].name, {{found_[place].path}}};
}

Task<DeedOutcome> FileSkill::open(deed::OpenResult wish) {
    const auto file = co_await find(wish, {});
    co_return file ? co_await open(file->found.identifiers.first()) : file.error();
}

Task<DeedOutcome> FileSkill::open(QString path) {
    const QString name = QFileInfo(path).fileName();
    if (!QFileInfo::exists(path))
        co_return io_.failed(localized("Non trovo %1.", "I can't find %1.").arg(name));
    // Has to stand before applications_.open(), which would start the program.
    if (isProgramFile(path))
        co_return co_await reveal(path);
    if (!co_await applications_.open(QUrl::fromLocalFile(path)))
        co_return io_.failed(
            localized("Nessun programma apre %1.", "No program opens %1.").arg(name));
    io_.model().notch().showToast({localized("Apro %1", "Opening %1").arg(name), "doc", path}, 2s);
    // While the user can type there, the notch stays open.
    if (!io_.model().notch().takesTyping())
        io_.model().notch().collapse();
    co_return DeedOutcome{"opened " + name};
}

Task<DeedOutcome> FileSkill::reveal(QString program) {
    const QString name = QFileInfo(program).fileName();
    if (!co_await applications_.reveal(program))
        co_return io_.failed(
            localized("%1 è un programma: non lo apro.", "%1 is a program: I won't open it.")
                .arg(name));
    if (!io_.model().notch().takesTyping())
        io_.model().notch().collapse();
    io_.confirm(localized("%1 è un programma: te lo mostro nella sua cartella.",
                          "%1 is a program: I'm showing it in its folder.")
                    .arg(name),
                "doc", Announce::yes);
    co_return DeedOutcome{"not opened, since it is a program: shown in its folder"};
}

} // namespace vebo
