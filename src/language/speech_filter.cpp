/*
 * Collects a streamed answer and releases what is certain to be spoken. Everything before `read_`
 * is settled; what follows is held until later pieces show whether code, a table or JSON begins
 * there. Once the answer has ended, end() gives out the rest.
 */
#include "language/speech_filter.h"

#include <algorithm>

#include <QRegularExpression>

namespace vebo {

/// "| a | b |", or the line under the head of a table without bars at its sides
static const QString row = R"(^[ \t]*(?:\||:?-+:?[ \t]*\|)[^\n]*)";

QString SpeechFilter::feed(QStringView piece) {
    // Some models write their actions without the double quotes.
    static const QRegularExpression unspoken(
        R"(```.*?```|~~~.*?~~~|(?=(?:\[\s*)?\{\s*(?:["'}]|actions)))"
        R"((?<json>[\[{](?:[^\[\]{}"]++|"(?:[^"\\]++|\\.)*+"|(?&json))*+[\]}])|)" +
            row,
        QRegularExpression::DotMatchesEverythingOption | QRegularExpression::MultilineOption);
    text_ += piece;
    QString spoken;
    while (!isOver_) {
        // A partial match counts too: it has a start but no hasMatch(), so the text before it is
        // spoken and the rest waits.
        const auto match =
            unspoken.match(text_, read_, QRegularExpression::PartialPreferFirstMatch);
        const qsizetype start = match.capturedStart();
        const QStringView words = held().first((start < 0 ? text_.size() : start) - read_);
        spoken += words;
        hasWords_ = hasWords_ ||
                    std::ranges::any_of(words, [](QChar sign) { return sign.isLetterOrNumber(); });
        read_ += words.size();
        if (!match.hasMatch())
            break;
        read_ = match.capturedEnd();
        const QStringView json = match.capturedView(u"json");
        // Left out JSON is not reported, only code and tables. Actions end the speech only if a
        // letter or digit came before them.
        hasLeftOut_ = hasLeftOut_ || json.isEmpty();
        isOver_ = hasWords_ && json.contains(u"actions");
    }
    return spoken;
}

bool SpeechFilter::isHoldingCode() const {
    // `^` fits only the start of the held text, which is where feed() stopped.
    static const QRegularExpression beginning("^(?:```|~~~)|" + row);
    return beginning.match(held()).hasMatch();
}

QString SpeechFilter::end() {
    return isOver_ || isHoldingCode() || held().contains(u'{') ? QString() : held().toString();
}

} // namespace vebo
