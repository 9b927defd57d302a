#include "model/jobs/harmless_commands.h"

#include <algorithm>

#include <QDir>
#include <QRegularExpression>

#include "model/jobs/harmless_places.h"
#include "model/jobs/harmless_table.h"
#include "model/jobs/shell_reader.h"

namespace vebo::HarmlessCommands {

namespace {

/// Reads the notation of the table, for words that stand one a line.
QRegularExpression patternOf(const QString &notation) {
    QString pattern = "^(?:" + QString(notation).replace(' ', "\\n") + ")(?=\n|$)";
    for (const auto &[name, form] : forms)
        pattern.replace(QString("<%1>").arg(name), form);
    return QRegularExpression(pattern);
}

struct Rule {
    explicit Rule(const Row &row)
        : kind(row.kind)
        , command(patternOf(row.command))
        , option(row.letters
                     ? QString("^((--(%1)?|-(%3))(=%4.*)?|-[%2\\d,.:|]*)$")
                           .arg(options, row.letters, row.words,
                                row.kind == Kind::work ? "(?![~/]|.*\\.\\.(/|$))" : QString())
                     : QString("^-")) {}

    /// `findsMore`: than its words name
    bool allows(const QString &words, bool findsMore) const {
        const auto isReadable =
            findsMore || kind == Kind::search ? HarmlessPlaces::toSearch : HarmlessPlaces::toRead;
        const auto match = command.match(words);
        return match.hasMatch() &&
               std::ranges::all_of(
                   words.sliced(match.capturedEnd()).split('\n', Qt::SkipEmptyParts),
                   [&](const QString &word) {
                       return isReadable(word) &&
                              (word.startsWith('-')
                                   ? word.contains(option)
                                   : kind != Kind::work ||
                                         (HarmlessPlaces::toWrite(word) && !word.startsWith('/')));
                   });
    }

    Kind kind;
    QRegularExpression command, option;
};

/// Where a path leads from there, seen from the folder.
QString placeIn(const QString &place, const QString &path, const QString &folder) {
    const QString whole = path.startsWith('~') ? path : QDir(place).filePath(path);
    return HarmlessPlaces::seenFrom(folder, QDir::cleanPath(whole));
}

/// The files that a command writes anew, besides its output.
QStringList writtenBy(const QString &words, const QDir &place) {
    const QString program = words.section('\n', 0, 0);
    QStringList files = words.section('\n', 1).split('\n').filter(QRegularExpression("^[^-]"));
    if (program == "tee")
        return files;
    if ((program != "cp" && program != "mv") || files.isEmpty())
        return {};
    const QString target = files.takeLast();
    if (!QFileInfo(place.filePath(target)).isDir())
        return {target};
    for (QString &file : files) {
        const QString name = file.section('/', -1, -1, QString::SectionSkipEmpty);
        file = target + '/' + (name == "." ? "*" : name);
    }
    return files;
}

} // namespace

Judgement judge(const QString &text, const QString &folder) {
    static const QRegularExpression
        // What only starts another program, and where everybody's programs lie
        start(
            QString("^((%1)\n|(/usr(/local)?)?/s?bin/|(\\./)?(node_modules/\\.bin|\\.?venv/bin)/)+")
                .arg(QString(starters).replace(' ', '\n'))),
        reader("\n-exec\n(e?grep|ls|wc|file)(?=\n)"), writer("^(sed\n-\\w*i|git\nclone)"),
        // What was found may be hidden: it isn't printed as a whole
        handingOn("(^|\n)xargs\n"), counting("^(e?grep|ls|wc|file)(?=\n|$)"),
        elsewhere("^(/|~|\\.\\.)"), home("^~(?=/|$)"),
        // What prints nothing but names, and what leaves some of its input out
        listing("^(find|ls|git\nls-files|git\ndiff\n--name-only|([ef]?grep|rg)\n-\\w*l\\w*)(\n(?!--"
                ")|$)"),
        filter(
            "^((sort|uniq|head|tail)(\n-\\w+)*|(head|tail)\n-n\n\\d+|e?grep\n-[viE]+\n[^-\n].*)$");
    const auto commands = readShell(text);
    if (!commands)
        return {.others = {text.trimmed()}, .deeds = {}};
    Judgement judgement;
    static const QList<Rule> rules(std::begin(rows), std::end(rows));
    bool holdsStrangeFiles = false; // which nobody here has read
    bool areNamesListed = false;    // to the next command, and all of them lie in the project
    QString place = HarmlessPlaces::seenFrom(folder, folder); // in which the command runs
    for (ShellCommand command : *commands) {
        const QString here = QDir(folder).filePath(QString(place).replace(home, QDir::homePath()));
        const QString program = command.words.isEmpty() ? QString() : command.words.takeFirst();
        for (QStringList *files :
             {&command.words, &command.read, &command.written, &command.appended})
            for (const QString &file : std::exchange(*files, {}))
                *files += HarmlessPlaces::behindLinks(file, here, folder);
        command.words.prepend(program); // it is known by its name
        const QString all = HarmlessPlaces::seenFrom(folder, command.words.join('\n'));
        const QString words = QString(all).remove(start).remove(reader);
        const bool hasUnseenWords = start.match(all).captured().contains(handingOn);
        const bool findsMore = hasUnseenWords || all.contains(reader);
        const auto rule = std::ranges::find_if(rules, [&](const Rule &each) {
            return each.allows(words, findsMore) &&
                   (!hasUnseenWords || (each.kind == Kind::read && words.contains(counting) &&
                                        areNamesListed && command.read.isEmpty()));
        });
        const auto places = [&](const QStringList &files) {
            QStringList paths;
            for (const QString &file : files)
                paths += placeIn(place, file, folder);
            return paths;
        };
        const QStringList replaced = places(command.written + writtenBy(words, QDir(here)));
        const QStringList written = replaced + places(command.appended);
        const bool isInPlace = std::ranges::all_of(written, HarmlessPlaces::toWrite) &&
                               std::ranges::all_of(replaced, [&](const QString &path) {
                                   return HarmlessPlaces::toReplace(path, folder);
                               });
        const bool isHere = HarmlessPlaces::toSearch(place);
        if (rule == rules.end() || !isInPlace ||
            (rule->kind == Kind::work && (holdsStrangeFiles || place.contains(elsewhere))) ||
            ((rule->kind == Kind::search || findsMore) && !isHere) ||
            !std::ranges::all_of(command.read, HarmlessPlaces::toRead))
            judgement.others.append(command.words.size() > 1 ? command.text
                                                             : text.trimmed()); // "… | sh"
        else if (rule->kind > Kind::look || !written.isEmpty())
            judgement.deeds.append(command.text);
        areNamesListed = isHere && !all.contains(reader) &&
                         (words.contains(listing) || (areNamesListed && words.contains(filter))) &&
                         std::ranges::all_of(all.split('\n'), HarmlessPlaces::toSearch);
        holdsStrangeFiles |= !written.isEmpty() || words.contains(writer);
        if (words == "cd" || words.startsWith("cd\n-"))
            place = "~"; // or where it was before
        else if (words.startsWith("cd\n"))
            place = placeIn(place, command.words.last(), folder);
    }
    return judgement;
}

bool onlySelects(const QString &statement) {
    static const QRegularExpression form = patternOf("<sql>$");
    return statement.contains(form);
}

} // namespace vebo::HarmlessCommands
