#include "language/spoken_text.h"

#include <QRegularExpression>

namespace vebo::SpokenText {

namespace {

constexpr QLatin1StringView fence("```");

/// The place of the first character from `start` on that isn't white space, or the text's end.
qsizetype skipSpace(const QString &text, qsizetype start) {
    while (start < text.size() && text[start].isSpace())
        ++start;
    return start;
}

bool opensJsonObject(const QString &text, qsizetype brace) {
    const qsizetype next = skipSpace(text, brace + 1);
    return next == text.size() || text[next] == u'"' || text[next] == u'}';
}

bool opensJson(const QString &text, qsizetype start) {
    if (text[start] == u'{')
        return opensJsonObject(text, start);
    const qsizetype next = skipSpace(text, start + 1);
    return text[start] == u'[' && next < text.size() && text[next] == u'{' &&
           opensJsonObject(text, next);
}

/// The place after the bracket that closes the one at `start`, or the text's end.
qsizetype afterClosing(const QString &text, qsizetype start) {
    int depth = 0;
    bool inString = false;
    for (qsizetype i = start; i < text.size(); ++i) {
        const QChar character = text[i];
        if (inString) {
            if (character == u'\\')
                ++i;
            else if (character == u'"')
                inString = false;
        } else if (character == u'"') {
            inString = true;
        } else if (character == u'{' || character == u'[') {
            ++depth;
        } else if ((character == u'}' || character == u']') && --depth == 0) {
            return i + 1;
        }
    }
    return text.size();
}

/// Voices read the marks of Markdown aloud, as "asterisk" or "hash".
QString withoutMarks(QString text) {
    using Option = QRegularExpression::PatternOption;
    static const QRegularExpression tag("</?think>");
    static const QRegularExpression tableRow(R"(^[ \t]*\|.*$)", Option::MultilineOption);
    static const QRegularExpression lineStart(R"(^[ \t]*(#{1,6}|[*•+-]|>)[ \t]+)",
                                              Option::MultilineOption);
    static const QRegularExpression link(R"(!?\[([^\]\n]+)\]\((?:https?:|mailto:|/|#)[^)\s]*\))");
    // Bold type, but not the power in 2**3 or the pattern in src/**/a.
    static const QRegularExpression bold(
        R"((?<![\p{L}\p{N}/*])\*{2,3}(?=[^\s/*.])|(?<=[^\s/*])\*{2,3}(?![\p{L}\p{N}/*]))");
    // A single star only where another one closes it: "rm *" is none.
    static const QRegularExpression italic(
        R"((?<![\p{L}\p{N}/*])\*(?=[^\s/*.])([^*\n]*[^\s/*])\*(?![\p{L}\p{N}/*]))");
    static const QRegularExpression code(R"(`([^`\n]+)`)");
    // Also signs that only become pictures by what follows them.
    static const QRegularExpression emoji(
        R"([\x{1F000}-\x{1FAFF}\x{2705}\x{2728}\x{274C}\x{2B50}]|[^\d#*\s]\x{FE0F}|[\x{FE0F}\x{200D}\x{20E3}])",
        Option::UseUnicodePropertiesOption);
    text.remove(tag).remove(tableRow).remove(lineStart).replace(link, R"(\1)");
    return text.remove(bold).replace(italic, R"(\1)").replace(code, R"(\1)").remove(emoji);
}

} // namespace

QString clean(const QString &text) {
    QString kept;
    for (qsizetype i = 0; i < text.size();) {
        if (QStringView(text).sliced(i).startsWith(fence)) {
            const qsizetype end = text.indexOf(fence, i + fence.size());
            i = end < 0 ? text.size() : end + fence.size();
        } else if (opensJson(text, i)) {
            i = afterClosing(text, i);
        } else {
            kept += text[i++];
        }
    }
    static const QRegularExpression space(R"(([ \t]|(?<!\r)\n)+)");
    return withoutMarks(kept).replace(space, " ").replace(" .", ".").replace(" ,", ",").trimmed();
}

} // namespace vebo::SpokenText
