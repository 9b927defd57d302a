#include "language/speech_filter.h"

#include <QRegularExpression>

namespace vebo {

QString SpeechFilter::feed(QStringView piece) {
    QString spoken;
    for (const QChar character : piece) {
        if (place_ == Place::words) {
            spoken += readWords(character);
        } else if (place_ == Place::code) {
            readCode(character);
        } else if (place_ == Place::json) {
            readJson(character);
        } else if (place_ == Place::row && character == u'\n') {
            place_ = Place::words;
            spoken += readWords(character);
        }
    }
    return spoken;
}

QString SpeechFilter::end() {
    const QString held = std::exchange(heldBack_, {});
    return place_ == Place::words && !held.contains('{') ? held : QString();
}

QString SpeechFilter::readWords(QChar character) {
    // Some models write their actions without the double quotes.
    static const QRegularExpression beginning(R"(\A(?:```|~~~|(?:\[\s*)?\{\s*(?:["'}]|actions)))");
    // "| a | b |", or the line under the head of a table without bars at its sides
    static const QRegularExpression row(R"(\A(?:\||:?-+:?[ \t]*\|))");
    if (heldBack_.isEmpty() &&
        !QStringView(isLineStart_ ? u"`~[{|:-" : u"`~[{").contains(character)) {
        isLineStart_ = character == u'\n' || (isLineStart_ && character.isSpace());
        hasWords_ = hasWords_ || character.isLetterOrNumber();
        return character;
    }
    heldBack_ += character;
    const auto match =
        (isLineStart_ && QStringView(u"|:-").contains(heldBack_[0]) ? row : beginning)
            .match(heldBack_, 0, QRegularExpression::PartialPreferCompleteMatch);
    if (match.hasPartialMatch())
        return {};
    isLineStart_ = false;
    const QString held = std::exchange(heldBack_, {});
    if (!match.hasMatch())
        return held.front() + feed(QStringView(held).sliced(1));
    const bool isCode = held.front() == u'`' || held.front() == u'~';
    place_ = isCode ? Place::code : held.back() == u'|' ? Place::row : Place::json;
    if (place_ == Place::json)
        return feed(held);
    fence_ = held;
    hasLeftOut_ = true;
    return {};
}

void SpeechFilter::readCode(QChar character) {
    heldBack_ += character;
    if (heldBack_.endsWith(fence_)) {
        heldBack_.clear();
        place_ = Place::words;
    }
}

void SpeechFilter::readJson(QChar character) {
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
        place_ = hasWords_ && heldBack_.contains("actions") ? Place::end : Place::words;
        heldBack_.clear();
    }
}

} // namespace vebo
