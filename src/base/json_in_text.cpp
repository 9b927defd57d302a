/*
 * Finds JSON objects in prose by counting braces, and leaves the real parsing to QJsonDocument.
 * The scan goes through the text once, and each outermost object that parses and passes the test
 * replaces the one found before. Only the final one is then widened by the list brackets around
 * it.
 */
#include "base/json_in_text.h"

#include <QJsonDocument>

namespace vebo {

namespace {

// Tells an object from a brace in prose by what follows it: {"a" and { } count, {name} doesn't.
bool opensObject(const QString &text, qsizetype place) {
    if (text[place] != u'{')
        return false;
    const auto next = std::find_if_not(text.begin() + place + 1, text.end(),
                                       [](QChar character) { return character.isSpace(); });
    return next != text.end() && (*next == u'"' || *next == u'}');
}

/// Takes the brackets in when nothing but white space stands between them and the object.
void widen(JsonInText &found, const QString &text) {
    qsizetype before = found.start - 1;
    while (before >= 0 && text[before].isSpace())
        --before;
    qsizetype after = found.start + found.length;
    while (after < text.size() && text[after].isSpace())
        ++after;
    if (before < 0 || after == text.size() || text[before] != u'[' || text[after] != u']')
        return;
    // In [ {"a":1} ] the object has start 2 and length 7; before is 0 and after is 10, so the
    // result has start 0 and length 11.
    found.start = before;
    found.length = after + 1 - before;
}

} // namespace

std::optional<JsonInText> lastJsonObject(const QString &text,
                                         const std::function<bool(const QJsonObject &)> &test) {
    std::optional<JsonInText> last;
    int depth = 0;
    bool inString = false;
    qsizetype start = 0;
    for (qsizetype i = 0; i < text.size(); ++i) {
        const QChar character = text[i];
        if (inString) {
            // Steps over the escaped character, so that \" doesn't end the string.
            if (character == u'\\')
                ++i;
            else if (character == u'"')
                inString = false;
        } else if (depth == 0 && !opensObject(text, i)) {
            continue; // quotes and braces in a sentence need not come in pairs
        } else if (character == u'"') {
            // Braces within a string must not change the depth.
            inString = true;
        } else if (character == u'{') {
            if (depth++ == 0)
                start = i;
        } else if (character == u'}' && --depth == 0) {
            // Back at depth 0, so the span covers the outermost object with all that is nested in
            // it.
            const qsizetype length = i + 1 - start;
            const auto json = QJsonDocument::fromJson(text.sliced(start, length).toUtf8());
            if (json.isObject() && test(json.object()))
                last = JsonInText{json.object(), start, length};
        }
    }
    if (last)
        widen(*last, text);
    return last;
}

} // namespace vebo
