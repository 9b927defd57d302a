/*
 * Goes through an answer one character at a time and hands back the words, while code blocks and
 * JSON are swallowed. A character that could open either is held back, across calls too, until
 * what follows decides; so the pieces of an answer must come in order, to one filter. What was
 * held for nothing is fed in again, and so is the start of JSON, because its brackets have to be
 * counted.
 */
#include "brains/upper_speech_filter.h"

#include <QRegularExpression>

namespace vebo {

namespace {

constexpr QStringView fence = u"```";

} // namespace

QString UpperSpeechFilter::feed(const QString &piece) {
    QString spoken;
    for (const QChar character : piece) {
        if (place_ == Place::words)
            spoken += readWords(character);
        else if (place_ == Place::code)
            readCode(character);
        else if (place_ == Place::json)
            readJson(character);
    }
    return spoken;
}

QString UpperSpeechFilter::readWords(QChar character) {
    // Some models write their actions without the double quotes.
    static const QRegularExpression beginning(R"(\A(?:```|(?:\[\s?)?\{\s?(?:["'}]|actions)))");
    if (heldBack_.isEmpty() && !QStringView(u"`[{").contains(character)) {
        hasWords_ = hasWords_ || character.isLetterOrNumber();
        return character;
    }
    // The pattern allows for one space at most, so a longer run is cut to one. back() is fine
    // here: what is held first is no space.
    if (character.isSpace() && heldBack_.back().isSpace())
        return {};
    heldBack_ += character;
    const auto match =
        beginning.match(heldBack_, 0, QRegularExpression::PartialPreferCompleteMatch);
    if (match.hasPartialMatch())
        return {};
    const QString held = std::exchange(heldBack_, {});
    // After a backtick, “{” rules out a fence: the backtick is spoken and “{” starts over, as it
    // may open JSON itself.
    if (!match.hasMatch())
        return held.front() + feed(held.sliced(1));
    place_ = held == fence ? Place::code : Place::json;
    return place_ == Place::code ? QString() : feed(held);
}

void UpperSpeechFilter::readCode(QChar character) {
    heldBack_ += character;
    if (heldBack_.endsWith(fence)) {
        heldBack_.clear();
        place_ = Place::words;
    }
}

void UpperSpeechFilter::readJson(QChar character) {
    heldBack_ += character;
    if (std::exchange(isEscaped_, false))
        return;
    if (character == u'"') {
        isInString_ = !isInString_;
    } else if (isInString_) {
        isEscaped_ = character == u'\\';
    } else if (character == u'{' || character == u'[') {
        ++depth_;
    } else if ((character == u'}' || character == u']') && --depth_ == 0) {
        // JSON that comes before the first word doesn't end the speech, so an answer can begin
        // with its actions and still be heard.
        place_ = hasWords_ && heldBack_.contains("actions") ? Place::end : Place::words;
        heldBack_.clear();
    }
}

} // namespace vebo
