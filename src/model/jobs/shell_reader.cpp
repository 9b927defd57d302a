/*
 * Splits a text for the shell into commands with one regular expression, each match of which has
 * to begin where the last one ended. A match is a gap to skip, a separator that closes the current
 * command, a text for its input, or a word, which an arrow can make the name of a file.
 * withoutQuotes() goes over the pieces of a word again to get its value. shellText() goes the
 * other way, from words to text.
 */
#include "model/jobs/shell_reader.h"

#include <QRegularExpression>

namespace vebo {

namespace {

/// A part of a word, by what quotes it.
QString piece() {
    const QString variable = R"(\$(?:HOME|PWD|PATH|USER|\?|[a-z]\w*+)(?!\w))"; // holds no secret
    return "(?:" +
           QStringList{
               R"('(?<plain>[^']*)')",
               // A message for git, as agents write it
               R"raw("\$\(cat <<'(?<mark>\w+)'(?=\n)(?>[\s\S]*?\n\k<mark>\n)\s*\)")raw",
               R"raw("(?<quoted>(?:[^"\\$`]|\\[^\n]|\$(?=["\s|/)])|)raw" + variable +
                   R"raw()*+)")raw",
               R"(\\(?<sign>.))",
               R"((?<bare>(?:[^\s;&|<>()'"\\$`{}]|\{\}|@\{\w+\}|\$\(nproc\)|)" + variable + ")++)",
           }
               .join('|') +
           ')';
}

QString withoutQuotes(const QString &word) {
    static const QRegularExpression pieces(piece()), escape(R"(\\(["\\$`]))");
    QString result;
    for (const QRegularExpressionMatch &match : pieces.globalMatch(word))
        result += match.captured("plain") + match.captured("quoted").replace(escape, "\\1") +
                  match.captured("sign") + match.captured("bare");
    return result.replace("$HOME", "~")
        .replace("$PWD", ".")
        .replace("$(nproc)", "8")
        .replace('\n', ' ');
}

} // namespace

std::optional<QList<ShellCommand>> readShell(const QString &text) {
    static const QRegularExpression part(
        R"(\G(?:(?<gap>[ \t]+(?:\\\n)?|#[^\n]*|\d?>&\d(?!\w)|[\d&]?>>?[ \t]*/dev/null(?![\w/]))|)"
        R"((?<end>\n|;|&&?(?!>)|\|\|?)|)"
        // A text for the program's input
        R"(<<'(?<last>\w+)'(?:[ \t]*>[ \t]*(?<target>[\w./~-]+))?(?=\n)(?>[\s\S]*?\n\k<last>(?=\n))|)"
        R"((?<arrow>(?:[\d&]?>>?|<)[ \t]*)?(?<word>)" +
        piece() + "++))");
    // The added line break closes the last command, as commands are stored only at a separator.
    const QString lines = text + '\n';
    QList<ShellCommand> commands;
    ShellCommand command;
    qsizetype begin = 0, end = 0, all = 0;
    for (const QRegularExpressionMatch &match : part.globalMatch(lines)) {
        all = match.capturedEnd();
        if (match.hasCaptured("gap"))
            continue;
        if (match.hasCaptured("end")) {
            command.text = lines.mid(begin, end - begin);
            command.isPiped = match.captured("end") == "|";
            if (!command.text.isEmpty())
                commands += std::exchange(command, {});
            begin = end = all;
            continue;
        }
        // After a separator begin equals end, so the first word sets where the command's text
        // starts. Gaps don't move end, which keeps trailing blanks and comments out of it.
        begin = begin == end ? match.capturedStart() : begin;
        end = all;
        const QString arrow = match.captured("arrow"), word = withoutQuotes(match.captured("word"));
        if (match.hasCaptured("target"))
            command.written += match.captured("target");
        else if (match.hasCaptured("word"))
            (arrow.isEmpty()        ? command.words
             : arrow.contains('<')  ? command.read
             : arrow.contains(">>") ? command.appended
                                    : command.written) += word;
    }
    // In "echo $(date)" no match can start at the $, so all stays at 5 of 13 characters and the
    // result is nothing. An empty text gives an empty list.
    return all == lines.size() ? std::optional(commands) : std::nullopt;
}

QString shellText(const QStringList &words) {
    // An empty word fails this too and becomes ''. The word it's becomes 'it'\''s'.
    static const QRegularExpression plain(R"(^[\w@%+=:,./-]+$)");
    QStringList quoted;
    for (const QString &word : words)
        quoted +=
            word.contains(plain) ? word : '\'' + QString(word).replace('\'', R"('\'')") + '\'';
    return quoted.join(' ');
}

} // namespace vebo
