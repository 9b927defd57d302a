/*
 * Turns git's lists of changed files into DiffStats and puts these into words, in Italian or
 * English. parse joins two lists by path; spoken and observation then read the same stats, one for
 * a sentence and the other for a list, and both take their words from one table. The functions for
 * diff lines and commit messages work on plain text and need no stats. No state is kept between
 * calls.
 */
#include "agents/projects/diff_summary.h"

#include <algorithm>

#include <QMap>
#include <QStringList>

#include "base/case_table.h"
#include "base/characters.h"
#include "base/enumeration.h"

namespace vebo::DiffSummary {

namespace {

using Status = FileChange::Status;

// Null for the "-" that git prints instead of a count for binary files.
std::optional<int> number(const QString &text) {
    bool isNumber = false;
    const int value = text.toInt(&isNumber);
    return isNumber ? std::optional(value) : std::nullopt;
}

// Other letters, such as T for a changed type, count as modified.
Status statusOf(const QString &letter) {
    if (letter.startsWith('A'))
        return Status::added;
    return letter.startsWith('D') ? Status::deleted : Status::modified;
}

qsizetype count(const DiffStats &stats, Status status) {
    return std::ranges::count(stats.files, status, &FileChange::status);
}

/// What happened to one or several files.
struct Wording {
    Text file; ///< "%1 new file"
    Text files;
    Text word; ///< "new"
    Text words;
};
// Each pair is Italian, then English. The first two rows carry the noun and a place for the
// number, the last two only the word that follows a number.
constexpr CaseTable<Status, Wording> wordings({
    {Status::modified,
     {{"%1 file modificato", "%1 file changed"},
      {"%1 file modificati", "%1 files changed"},
      {"modificato", "modified"},
      {"modificati", "modified"}}},
    {Status::added,
     {{"%1 file nuovo", "%1 new file"},
      {"%1 file nuovi", "%1 new files"},
      {"nuovo", "new"},
      {"nuovi", "new"}}},
    {Status::deleted,
     {{"%1 file eliminato", "%1 file deleted"},
      {"%1 file eliminati", "%1 files deleted"},
      {"eliminato", "deleted"},
      {"eliminati", "deleted"}}},
});

DiffLine::Kind kindOf(const QString &line) {
    using enum DiffLine::Kind;
    // These must be tested before the single signs below, or "+++ b/a.txt" would pass for an added
    // line.
    for (const char *start : {"diff --git", "index ", "--- ", "+++ ", "new file", "deleted file"})
        if (line.startsWith(QLatin1StringView(start)))
            return header;
    if (line.startsWith("@@"))
        return hunk;
    if (line.startsWith('+'))
        return added;
    return line.startsWith('-') ? removed : context;
}

} // namespace

DiffStats parse(const QString &numstat, const QString &nameStatus) {
    QMap<QString, FileChange> counted;
    // An entry reads "3", tab, "1", tab, "a.txt". The path is everything from the second tab on,
    // so it may contain tabs itself.
    for (const QString &line : numstat.split(QChar::Null, Qt::SkipEmptyParts))
        counted[line.section('\t', 2)] = {.added = number(line.section('\t', 0, 0)),
                                          .deleted = number(line.section('\t', 1, 1))};
    DiffStats stats;
    const QStringList fields = nameStatus.split(QChar::Null, Qt::SkipEmptyParts);
    // Letters and paths alternate: "M", "a.txt", "A", "b.txt". This needs lists made without
    // renames, since a rename has two paths and would shift all pairs after it. A path that the
    // other list lacks gets unknown counts.
    for (qsizetype field = 1; field < fields.size(); field += 2) {
        const QString &letter = fields[field - 1], &path = fields[field];
        const FileChange lines = counted.value(path);
        stats.files.append({path, statusOf(letter), lines.added, lines.deleted});
    }
    return stats;
}

QString fileNames(const QStringList &paths, Language language, qsizetype named) {
    const auto nameOf = [](const QString &path) { return path.section('/', -1); };
    QStringList names;
    // A name that occurs twice among all paths, even those not named here, is given in full:
    // a/x.txt, b/x.txt and c/y.txt become "a/x.txt, b/x.txt and 1 more".
    for (const QString &path : paths.first(std::min(paths.size(), named)))
        names.append(std::ranges::count(paths, nameOf(path), nameOf) > 1 ? path : nameOf(path));
    const QString text = names.join(", ");
    const qsizetype others = paths.size() - names.size();
    if (others == 0)
        return text;
    if (language != Language::italian)
        return text + QString(" and %1 more").arg(others);
    return text + (others == 1 ? " e un altro" : QString(" e altri %1").arg(others));
}

QString spoken(const DiffStats &stats, Language language) {
    if (stats.files.isEmpty())
        return Text{"Nessun file modificato.", "No files changed."}.in(language);
    QStringList parts;
    for (const Status status : {Status::modified, Status::added, Status::deleted}) {
        const qsizetype files = count(stats, status);
        const auto &[file, several, word, words] = wordings[status];
        // Only the first part carries the noun: one modified and two added files give "1 file
        // changed" and "2 new", but without the modified one it is "2 new files".
        if (files > 0 && parts.isEmpty())
            parts.append((files == 1 ? file : several).in(language).arg(files));
        else if (files > 0)
            parts.append(QString::number(files) + ' ' + (files == 1 ? word : words).in(language));
    }
    // All values go in with one call. In a chain of calls, a file named "a%3.txt" would have its
    // own mark replaced by a number.
    return QString("%1: %2; +%3 −%4.")
        .arg(enumeration(parts, language),
             fileNames(textsOf(stats.files, &FileChange::path), language),
             QString::number(stats.total(&FileChange::added)),
             QString::number(stats.total(&FileChange::deleted)));
}

QString observation(const DiffStats &stats, const QString &project, Language language) {
    constexpr qsizetype listed = 20;
    QStringList lines{QString("%1 %2: %3 file, +%4 −%5")
                          .arg(Text{"MODIFICHE in", "CHANGES in"}.in(language), project,
                               QString::number(stats.files.size()),
                               QString::number(stats.total(&FileChange::added)),
                               QString::number(stats.total(&FileChange::deleted)))};
    // The first line counts all files, so of 25 files it says 25 although only 20 are listed.
    for (const FileChange &file : stats.files.first(std::min(stats.files.size(), listed))) {
        QString line = "- " + wordings[file.status].word.in(language) + ' ' + file.path;
        if (file.added)
            line += QString(" (+%1 −%2)").arg(*file.added).arg(file.deleted.value_or(0));
        lines.append(line);
    }
    return lines.join('\n');
}

QList<DiffLine> lines(const QString &diff, qsizetype maxLines) {
    QList<DiffLine> result;
    const QStringList pieces = diff.split('\n');
    for (int id = 0; id < pieces.size(); ++id) {
        // Skipping comes before the limit, so the empty piece after a final line break doesn't
        // make a diff that just fits look cut. The ids count skipped pieces too and stay unique.
        // An empty diff still gives one line.
        if (pieces[id].isEmpty() && id > 0)
            continue;
        // The mark comes on top of the limit, so a result can have one line more than maxLines.
        if (result.size() == maxLines) {
            result.append({id, DiffLine::Kind::context, "…"});
            break;
        }
        result.append({id, kindOf(pieces[id]), pieces[id]});
    }
    return result;
}

QString fallbackCommitMessage(const QString &prompt) {
    constexpr qsizetype longest = 60;
    // Line breaks would split the message into a subject and a body.
    const QString text = QString(prompt).replace('\n', ' ').trimmed();
    if (characterCount(text) <= longest)
        return "Vebo: " + text;
    QStringList words;
    // Cuts between words, and the prefix doesn't count towards the limit. If the first word alone
    // is too long, only "Vebo: …" is left.
    for (const QString &word : text.split(' ', Qt::SkipEmptyParts)) {
        if (characterCount(words.join(' ') + ' ' + word) > longest)
            break;
        words.append(word);
    }
    return "Vebo: " + words.join(' ') + "…";
}

} // namespace vebo::DiffSummary
