#include "language/spoken_text.h"

#include <QRegularExpression>

#include "language/speech_filter.h"

namespace vebo::SpokenText {

/// Voices read the marks of Markdown aloud, as "asterisk" or "hash".
static QString withoutMarks(QString text) {
    using Option = QRegularExpression::PatternOption;
    static const QRegularExpression tag("</?think>");
    static const QRegularExpression lineStart(R"(^[ \t]*(#{1,6}|[*•+-]|>)[ \t]+)",
                                              Option::MultilineOption);
    static const QRegularExpression link(R"(!?\[([^\]\n]+)\]\((?:[a-z]+:|/|#)[^)\s]*\))");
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
    text.remove(tag).remove(lineStart).replace(link, R"(\1)");
    return text.remove(bold).replace(italic, R"(\1)").replace(code, R"(\1)").remove(emoji);
}

QString clean(const QString &text) {
    SpeechFilter filter;
    const QString kept = filter.feed(text) + filter.end();
    static const QRegularExpression space(R"(([ \t]|(?<!\r)\n)+)");
    static const QRegularExpression beforeStop(R"( (?=,|\.(?:$| \p{Lu})))"); // no "find . -name"
    return withoutMarks(kept).replace(space, " ").remove(beforeStop).trimmed();
}

} // namespace vebo::SpokenText
