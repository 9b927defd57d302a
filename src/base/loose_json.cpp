/*
 * Reads JSON-like text by recursive descent and finds such objects in prose. The steps share one
 * cursor, at_, and one flag, isWhole_, which stays false once it is cleared. value() looks at the
 * next character and hands over to quoted(), bare() or members(), which call value() again for
 * what is nested. jsonObjects() starts a reader at each likely brace, keeps what is whole and goes
 * on behind it.
 */
#include "base/loose_json.h"

#include <QRegularExpression>

namespace vebo {

// Both rows are paired by index: “ and ” stand at index 2 of theirs. A change to one needs the
// same change in the other.
static constexpr QStringView openingQuotes = u"\"'“‘«";
static constexpr QStringView closingQuotes = u"\"'”’»";
static constexpr QStringView closingBrackets = u"}])";
// Bounds the recursion of value(), so that a long run of opening brackets can't exhaust the stack.
static constexpr int deepest = 20;

static QChar unescaped(QChar character) {
    switch (character.unicode()) {
    case u'n':
        return u'\n';
    case u't':
        return u'\t';
    case u'r':
        return u'\r';
    default:
        return character;
    }
}

void LooseJson::skipSpace(QStringView also) {
    while (!isOver() && (text_[at_].isSpace() || also.contains(text_[at_])))
        ++at_;
}

// Commas are skipped first, so [1, 2,] has two values. In {"a": [1, 2} the list ends at the brace
// but leaves it there, and the object then takes it. The end of the text closes whatever is open.
bool LooseJson::ends(QChar bracket) {
    skipSpace(u",;");
    if (isAt(QStringView(&bracket, 1))) {
        ++at_;
        return true;
    }
    return isOver() || isAt(closingBrackets);
}

QJsonValue LooseJson::value() {
    skipSpace();
    if (isOver() || depth_ > deepest) {
        isWhole_ = false;
        // With the cursor at the end, ends() is true for all the lists and objects around this
        // value, and the reading stops.
        at_ = text_.size();
        return {};
    }
    if (isAt(openingQuotes))
        return quoted();
    if (!isAt(u"{["))
        return bare();
    ++depth_;
    QJsonValue result;
    if (text_[at_++] == u'{') {
        result = members(u'}');
    } else {
        QJsonArray values;
        // ends() has passed commas and space and stopped at any closing bracket, so value() finds
        // at least one character to take; without that the loop would not finish.
        while (!ends(u']'))
            values.append(value());
        result = values;
    }
    --depth_;
    return result;
}

QJsonObject LooseJson::members(QChar end) {
    QJsonObject object;
    // place counts the named members, too: a: 1, 5 gives "a" = 1 and "2" = 5.
    for (int place = 1; !ends(end); ++place) {
        const qsizetype start = at_;
        QString name = key();
        if (name.isEmpty()) {
            // key() may have moved on before it found no colon; what it passed is the value, and
            // is read again as such.
            at_ = start;
            name = QString::number(place);
        }
        object[name] = value();
        // In {"a": 1, "b" the text stops after a name, which was then read as the value of "2".
        // Parentheses are exempt, as values without a name are normal there.
        if (end == u'}' && at_ == text_.size() && name == QString::number(place))
            isWhole_ = false; // it was to be a name
    }
    return object;
}

/// Past the colon; empty when there is none.
QString LooseJson::key() {
    QString name;
    if (isAt(openingQuotes)) {
        const qsizetype quote = openingQuotes.indexOf(text_[at_]);
        const qsizetype end = text_.indexOf(closingQuotes[quote], at_ + 1);
        if (end < 0)
            return {};
        name = text_.sliced(at_ + 1, end - at_ - 1).toString();
        at_ = end + 1;
    } else {
        while (!isOver() && (text_[at_].isLetterOrNumber() || isAt(u"_-")))
            name += text_[at_++];
    }
    skipSpace();
    // An equals sign does as well as a colon. Without either, the cursor stays where it is and the
    // caller sets it back.
    if (!isAt(u":="))
        return {};
    ++at_;
    return name;
}

/// Whether this quote is the last one of a text, and no part of it as in "a 5" nail".
bool LooseJson::endsText(qsizetype quote) const {
    const auto next = std::find_if_not(text_.begin() + quote + 1, text_.end(),
                                       [](QChar character) { return character.isSpace(); });
    return next == text_.end() || QStringView(u",;:=}])").contains(*next);
}

QString LooseJson::quoted() {
    const QChar closing = closingQuotes[openingQuotes.indexOf(text_[at_++])];
    QString text;
    for (; !isOver(); ++at_) {
        const QChar character = text_[at_];
        if (character == u'\\' && at_ + 1 < text_.size()) {
            ++at_;
            if (text_[at_] == u'u' && at_ + 4 < text_.size()) {
                text += QChar(text_.sliced(at_ + 1, 4).toUShort(nullptr, 16));
                at_ += 4;
            } else {
                text += unescaped(text_[at_]);
            }
        } else if (character == closing && endsText(at_)) {
            ++at_;
            return text;
        } else {
            text += character;
        }
    }
    // The text ran out before a closing quote; what was read is returned, but not as whole.
    isWhole_ = false;
    return text;
}

// Ends at a comma, a semicolon, a line break or a closing bracket. While a parenthesis of its own
// is open, closing brackets don't end it, so (1 + 2) * 3 stays together, as a string.
QJsonValue LooseJson::bare() {
    const qsizetype start = at_;
    int open = 0; // brackets of a sum
    for (; !isOver() && !isAt(u",;\n") && (open > 0 || !isAt(closingBrackets)); ++at_)
        open += text_[at_] == u'(' ? 1 : text_[at_] == u')' ? -1 : 0;
    // A word that touches the end of the text may be cut off, 12 instead of 123, so {"a": 12 isn't
    // whole, while {"a": "b" is.
    isWhole_ = isWhole_ && !isOver();
    const QString word = text_.sliced(start, at_ - start).trimmed().toString();
    const QString lower = word.toLower();
    if (lower == "true" || lower == "false")
        return lower == "true";
    // An empty word comes from a name without a value, as in {"a": }, and the bracket is left for
    // ends().
    if (lower == "null" || lower == "none" || word.isEmpty())
        return QJsonValue::Null;
    bool isNumber = false;
    const double number = word.toDouble(&isNumber);
    return isNumber ? QJsonValue(number) : QJsonValue(word);
}

QList<JsonInText> jsonObjects(const QString &text) {
    static const QRegularExpression beginning(R"(\{\s*["}])"); // braces of words are none
    // Anchored to the end of what precedes the object and to the start of what follows it, so only
    // brackets right next to it match, apart from white space.
    static const QRegularExpression listStart(R"(\[\s*\z)"), listEnd(R"(\A\s*\])");
    QList<JsonInText> all;
    for (qsizetype at = text.indexOf(beginning); at >= 0; at = text.indexOf(beginning, at)) {
        LooseJson json(text, at);
        const QJsonObject object = json.value().toObject();
        const auto before = listStart.match(text.first(at));
        const auto after = listEnd.match(text.sliced(json.end()));
        // In x [{"a": 1}] the object goes from 3 to 11; the bracket before it is at 2 and the
        // match after it has length 1, so start is 2 and length 11 + 1 - 2 = 10.
        if (json.isWhole() && before.hasMatch() && after.hasMatch())
            all += {object, before.capturedStart(),
                    json.end() + after.capturedLength() - before.capturedStart()};
        else if (json.isWhole())
            all += {object, at, json.end() - at};
        // Going on behind the object passes over those nested in it. The reader has taken at least
        // the first brace, so the search moves forward.
        at = json.end();
    }
    return all;
}

std::optional<JsonInText> lastJsonObject(const QString &text,
                                         const std::function<bool(const QJsonObject &)> &test) {
    const QList<JsonInText> all = jsonObjects(text);
    // Searches from the back, so the test runs on later objects first and not at all on those
    // before the first that passes.
    const auto last = std::find_if(all.rbegin(), all.rend(),
                                   [&](const JsonInText &one) { return test(one.object); });
    return last != all.rend() ? std::optional(*last) : std::nullopt;
}

} // namespace vebo
