#include "brains/thinking_filter.h"

#include <algorithm>
#include <utility>

#include <QRegularExpression>

namespace vebo {

namespace {

constexpr QStringView marks[] = {u"<think>", u"</think>", u"[TOOL_CALLS]"};

bool isMark(const QString &text) {
    return std::ranges::find(marks, text) != std::end(marks) ||
           (text.startsWith(u"<|") && text.endsWith(u"|>"));
}

bool mayBecomeMark(const QString &text) {
    static const QRegularExpression form(R"(^<(\|(\w{0,24}\|?)?)?$)");
    return form.match(text).hasMatch() ||
           std::ranges::any_of(marks, [&](QStringView mark) { return mark.startsWith(text); });
}

} // namespace

QString ThinkingFilter::feed(const QString &piece) {
    QString answer;
    for (const QChar character : piece) {
        if (character == u'<' || character == u'[')
            answer += release();
        heldBack_ += character;
        if (isMark(heldBack_))
            take(std::exchange(heldBack_, {}));
        else if (!mayBecomeMark(heldBack_))
            answer += release();
    }
    return answer;
}

QString ThinkingFilter::flush() {
    const QString held = release();
    const QString name = std::exchange(name_, std::nullopt).value_or(QString());
    return (name == u"user" || name == u"assistant" ? QString() : name) + held;
}

QString ThinkingFilter::release() {
    constexpr qsizetype longestName = 20;
    const QString held = std::exchange(heldBack_, {});
    if (!name_)
        return isThinking_ ? QString() : held;
    *name_ += held;
    if (const qsizetype end = name_->indexOf(u'\n'); end >= 0)
        return std::exchange(name_, std::nullopt)->sliced(end + 1);
    if (name_->size() <= longestName)
        return {};
    return *std::exchange(name_, std::nullopt); // it was none
}

void ThinkingFilter::take(const QString &mark) {
    if (mark == u"<think>" || mark == u"</think>") {
        isThinking_ = mark == u"<think>";
    } else if (mark == u"<|channel|>" || mark == u"<|start|>" || mark == u"<|im_start|>") {
        name_ = QString();
    } else if (mark == u"<|message|>") {
        isThinking_ = name_ && (name_->contains(u"analysis") || name_->contains(u"commentary"));
        name_.reset();
    } else {
        isThinking_ = isThinking_ && mark == u"[TOOL_CALLS]";
    }
}

} // namespace vebo
