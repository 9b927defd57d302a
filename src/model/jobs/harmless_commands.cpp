#include "model/jobs/harmless_commands.h"

#include <algorithm>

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
        , option(row.letters ? QString("^(--?(%1)?(=.*)?|-[%2\\d,.:|]+)$").arg(options, row.letters)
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
                                   : kind != Kind::work || HarmlessPlaces::toWrite(word));
                   });
    }

    Kind kind;
    QRegularExpression command, option;
};

} // namespace

Judgement judge(const QString &text) {
    static const QRegularExpression
        // What only starts another program, and where everybody's programs lie
        start(
            QString("^((%1)\n|(/usr(/local)?)?/s?bin/|(\\./)?(node_modules/\\.bin|\\.?venv/bin)/)+")
                .arg(QString(starters).replace(' ', '\n'))),
        reader("\n-exec\n(cat|head|e?grep|ls|wc|file)(?=\n)"),
        writer("^(tee|sed\n-\\w*i|git\nclone)"), strange("(^|\n)/tmp\\b|/(Downloads|Scaricati)\\b");
    const auto commands = readShell(text);
    if (!commands)
        return {.others = {text.trimmed()}, .deeds = {}};
    Judgement judgement;
    static const QList<Rule> rules(std::begin(rows), std::end(rows));
    bool holdsStrangeFiles = false; // which nobody here has read
    for (const ShellCommand &command : *commands) {
        const QString words = command.words.join('\n').remove(start).remove(reader);
        holdsStrangeFiles |= words.contains(strange);
        const auto rule =
            std::ranges::find_if(rules, [&](const Rule &each) { return each.allows(words); });
        if (rule == rules.end() || (rule->kind == Kind::work && holdsStrangeFiles) ||
            !std::ranges::all_of(command.read, HarmlessPlaces::toRead) ||
            !std::ranges::all_of(command.written, HarmlessPlaces::toWrite))
            judgement.others.append(command.words.size() > 1 ? command.text
                                                             : text.trimmed()); // "… | sh"
        else if (rule->kind != Kind::look || !command.written.isEmpty())
            judgement.deeds.append(command.text);
        holdsStrangeFiles |= !command.written.isEmpty() || words.contains(writer);
    }
    return judgement;
}

bool onlySelects(const QString &statement) {
    static const QRegularExpression form = patternOf("<sql>$");
    return statement.contains(form);
}

} // namespace vebo::HarmlessCommands
