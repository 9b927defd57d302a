/*
 * Passes a streamed answer on character by character, without the marks and the thoughts. What may
 * begin a mark waits in heldBack_ until it is one, and goes to take, or can't become one, and goes
 * to release. Both work on isThinking_ and name_, which last from piece to piece, so a mark may be
 * split between two calls of feed. After the last piece, flush has to fetch what still waits.
 */
#include "brains/thinking_filter.h"

#include <algorithm>
#include <utility>

#include <QRegularExpression>

namespace vebo {

static constexpr QStringView marks[] = {u"<think>", u"</think>", u"[TOOL_CALLS]"};

static bool isMark(const QString &text) {
    return std::ranges::find(marks, text) != std::end(marks) ||
           (text.startsWith(u"<|") && text.endsWith(u"|>"));
}

static bool mayBecomeMark(const QString &text) {
    static const QRegularExpression form(R"(^<(\|(\w{0,24}\|?)?)?$)");
    return form.match(text).hasMatch() ||
           std::ranges::any_of(marks, [&](QStringView mark) { return mark.startsWith(text); });
}

QString ThinkingFilter::feed(const QString &piece) {
    QString answer;
    for (const QChar character : piece) {
        // In "<<think>" the first "<" goes out here. Kept, it would make "<<", which begins no
        // mark, and <think> would be let through as text.
        if (character == u'<' || character == u'[')
            answer += release();
        heldBack_ += character;
        if (isMark(heldBack_))
            answer += take(std::exchange(heldBack_, {}));
        else if (!mayBecomeMark(heldBack_))
            answer += release();
    }
    return answer;
}

QString ThinkingFilter::flush() {
    // Comes before name_ is read, because it may still add to the name or end it.
    const QString held = release();
    const QString name = std::exchange(name_, std::nullopt).value_or(QString());
    return (name == u"user" || name == u"assistant" ? QString() : name) + held;
}

QString ThinkingFilter::release() {
    constexpr qsizetype longestName = 60; // "commentary to=functions.timer <|constrain|>json"
    const QString held = std::exchange(heldBack_, {});
    if (!name_)
        return isThinking_ ? QString() : held;
    *name_ += held;
    // A line break ends a name, too: after <|im_start|>, "assistant\nHi" gives "Hi".
    if (const qsizetype end = name_->indexOf(u'\n'); end >= 0)
        return std::exchange(name_, std::nullopt)->sliced(end + 1);
    if (name_->size() <= longestName)
        return {};
    return *std::exchange(name_, std::nullopt); // it was none
}

/// Gives the name of the tool that the message calls.
QString ThinkingFilter::take(const QString &mark) {
    static const QRegularExpression called(R"(\bto=(?:functions\.)?(\w+))");
    QString tool;
    if (mark == u"<think>" || mark == u"</think>") {
        isThinking_ = mark == u"<think>";
    } else if (mark == u"<|channel|>" || mark == u"<|start|>" || mark == u"<|im_start|>") {
        // A name already begun goes on: <|start|>assistant<|channel|>final collects
        // "assistantfinal".
        name_ = name_.value_or(QString());
    } else if (mark == u"<|message|>") {
        const QString name = std::exchange(name_, std::nullopt).value_or(QString());
        tool = called.match(name).captured(1);
        isThinking_ =
            tool.isEmpty() && (name.contains(u"analysis") || name.contains(u"commentary"));
    } else if (!name_) {
        // Outside a name, other marks end the thinking, save [TOOL_CALLS], which leaves it as it
        // is. Within a name, <|constrain|> changes nothing.
        isThinking_ = isThinking_ && mark == u"[TOOL_CALLS]";
    }
    return tool;
}

} // namespace vebo
