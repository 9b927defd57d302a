#include "brains/thinking_filter.h"

#include <utility>

namespace vebo {

QString ThinkingFilter::feed(const QString &piece) {
    constexpr QStringView opening = u"<think>", closing = u"</think>";
    QString answer;
    for (const QChar character : piece) {
        if (character == u'<')
            answer += flush();
        heldBack_ += character;
        if (heldBack_ == opening || heldBack_ == closing)
            isThinking_ = std::exchange(heldBack_, {}) == opening;
        else if (!opening.startsWith(heldBack_) && !closing.startsWith(heldBack_))
            answer += flush();
    }
    return answer;
}

QString ThinkingFilter::flush() {
    const QString held = std::exchange(heldBack_, {});
    return isThinking_ ? QString() : held;
}

} // namespace vebo
