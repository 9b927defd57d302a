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

    bool allows(const QString &words) const {
        const auto match = command.match(words);
        return match.hasMatch() &&
               std::ranges::all_of(
                   words.sliced(match.capturedEnd()).split('\n', Qt::SkipEmptyParts),
                   [this](const QString &word) {
                       return HarmlessPlaces::toRead(word) &&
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
    const bool isWhole = path.startsWith('/') || path.startsWith('~');
    return HarmlessPlaces::seenFrom(folder, QDir::cleanPath(isWhole ? path : place + '/' + path));
}

} // namespace

Judgement judge(const QString &text, const QString &folder) {
    static const QRegularExpression
        // What only starts another program, and where everybody's programs lie
        start(
            QString("^((%1)\n|(/usr(/local)?)?/s?bin/|(\\./)?(node_modules/\\.bin|\\.?venv/bin)/)+")
                .arg(QString(starters).replace(' ', '\n'))),
        reader("\n-exec\n(cat|head|e?grep|ls|wc|file)(?=\n)"), writer("^(sed\n-\\w*i|git\nclone)"),
        handingOn("(^|\n)xargs\n"), elsewhere("^(/|~|\\.\\.)");
    const auto commands = readShell(text);
    if (!commands)
        return {.others = {text.trimmed()}, .deeds = {}};
    Judgement judgement;
    static const QList<Rule> rules(std::begin(rows), std::end(rows));
    bool holdsStrangeFiles = false; // which nobody here has read
    QString place = ".";            // in which the command runs
    for (const ShellCommand &command : *commands) {
        const QString all = HarmlessPlaces::seenFrom(folder, command.words.join('\n'));
        const QString words = QString(all).remove(start).remove(reader);
        const bool hasUnseenWords = start.match(all).captured().contains(handingOn);
        const auto rule = std::ranges::find_if(rules, [&](const Rule &each) {
            return each.allows(words) && (each.kind == Kind::read || !hasUnseenWords);
        });
        const QStringList written =
            command.written + (words.startsWith("tee\n") ? command.words.sliced(1) : QStringList());
        const bool isInPlace = std::ranges::all_of(written, [&](const QString &file) {
            return HarmlessPlaces::toWrite(placeIn(place, file, folder)) && !file.contains('*');
        });
        if (rule == rules.end() || !isInPlace ||
            (rule->kind == Kind::work && (holdsStrangeFiles || place.contains(elsewhere))) ||
            !std::ranges::all_of(command.read, HarmlessPlaces::toRead))
            judgement.others.append(command.words.size() > 1 ? command.text
                                                             : text.trimmed()); // "… | sh"
        else if (rule->kind > Kind::look || !written.isEmpty())
            judgement.deeds.append(command.text);
        holdsStrangeFiles |= !written.isEmpty() || words.contains(writer);
        if (words == "cd" || words.startsWith("cd\n"))
            place = placeIn(place, words == "cd" ? "~" : command.words.last(), folder);
    }
    return judgement;
}

bool onlySelects(const QString &statement) {
    static const QRegularExpression form = patternOf("<sql>$");
    return statement.contains(form);
}

} // namespace vebo::HarmlessCommands
