#include "model/jobs/harmless_commands.h"

#include <algorithm>
#include <span>

#include <QRegularExpression>

#include "model/jobs/harmless_places.h"
#include "model/jobs/harmless_table.h"
#include "model/jobs/shell_reader.h"

namespace vebo::HarmlessCommands {

namespace {

/// Reads the notation of the table.
QRegularExpression patternOf(const QString &rows) {
    static const QRegularExpression form("<(\\w+)>");
    QString forms = "(?<file>" + HarmlessPlaces::inProject() + ')';
    for (const auto &[name, pattern] : wordForms)
        forms += QString("(?<%1>%2)").arg(name, pattern);
    return QRegularExpression("(?(DEFINE)" + forms + ")^(?:" +
                                  QString(rows).replace(form, "(?&\\1)").replace(' ', "\\n") + ")",
                              QRegularExpression::DontCaptureOption);
}

QRegularExpression patternOf(std::span<const char *const> rows) {
    QStringList all;
    for (const char *row : rows)
        all += row;
    return patternOf("(" + all.join('|') + ")$");
}

/// The words, one a line.
QString linesOf(QStringList words) {
    // Where everybody's programs lie
    static const QRegularExpression place(
        R"(^((/usr(/local)?)?/s?bin|(\./)?(node_modules/\.bin|\.?venv/bin|vendor/bin))/)");
    static const QRegularExpression starter = patternOf(starters);
    for (QString &word : words)
        word.replace('\n', ' ').replace("{}", ShellCommand::computed);
    QString lines = words.join('\n');
    for (QString before; before != lines;) {
        before = lines;
        lines.remove(place);
        if (const auto match = starter.match(lines); match.hasMatch()) {
            lines.remove(0, match.capturedLength());
            if (match.captured().startsWith("xargs"))
                lines += QString("\n") + ShellCommand::computed;
        }
    }
    return lines;
}

/// One after another, as what one command brings another may run.
class Judge {
public:
    enum class Verdict { unknown, look, deed };

    Verdict of(const ShellCommand &command) {
        static const QRegularExpression look = patternOf(looks), change = patternOf(changes),
                                        work = patternOf(works);
        static const QRegularExpression stream("^/dev/(null|stdout|stderr)$"),
            target = patternOf("(/tmp/)?<file>$"),
            strange("^(tee|git\nclone)\n|(^|\n)/tmp\\b|/(Downloads|Scaricati)\\b");
        const QString lines = linesOf(command.words);
        QStringList written = command.written;
        written.removeIf([](const QString &path) { return path.contains(stream); });
        holdsStrangeFiles_ |= lines.contains(strange);
        const bool isLook = lines.contains(look);
        const bool isKnown =
            isLook || lines.contains(change) || (!holdsStrangeFiles_ && lines.contains(work));
        holdsStrangeFiles_ |= !written.isEmpty();
        // What "cp" writes to isn't read.
        const QString read = lines.startsWith("cp\n") ? lines.section('\n', 0, -2) : lines;
        if (!isKnown || !HarmlessPlaces::toRead((command.read + QStringList{read}).join('\n')) ||
            !std::ranges::all_of(written,
                                 [](const QString &path) { return path.contains(target); }))
            return Verdict::unknown;
        return isLook && written.isEmpty() ? Verdict::look : Verdict::deed;
    }

private:
    bool holdsStrangeFiles_ = false; ///< which nobody here has read
};

} // namespace

Judgement judge(const QString &text) {
    const auto commands = readShell(text);
    if (!commands)
        return {.others = {text.trimmed()}, .deeds = {}};
    Judgement judgement;
    Judge judge;
    for (const ShellCommand &command : *commands) {
        const auto verdict = judge.of(command);
        if (verdict == Judge::Verdict::unknown)
            judgement.others.append(command.words.size() > 1 ? command.text
                                                             : text.trimmed()); // "… | sh"
        else if (verdict == Judge::Verdict::deed)
            judgement.deeds.append(command.text);
    }
    return judgement;
}

bool onlySelects(const QString &statement) {
    static const QRegularExpression form = patternOf("<sql>$");
    return statement.contains(form);
}

} // namespace vebo::HarmlessCommands
