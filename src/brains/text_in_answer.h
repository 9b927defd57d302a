#pragma once

#include "brains/chat_message.h"
#include "language/text_request.h"

namespace vebo {

/// Finds the letter in the answer to "write me a letter" when a model gives it in words, in place
/// of a call of write_text.
class TextInAnswer {
public:
    TextInAnswer() = default;
    explicit TextInAnswer(const QString &request)
        : isWanted_(TextRequest::asksForText(request)) {}

    /// What an answer holds besides the words around it, when it is to be a text made from the one
    /// that it is `about`. Nothing when it only calls other tools.
    static QString alone(const QString &answer, const QString &about);

    /// What is to be said isn't known before the answer's end.
    bool mayCome() const { return isWanted_; }

    /// Adds the call that was meant. Gives what is left to say, which is all of it when there is no
    /// text.
    QString take(const QString &answer, QList<ToolCall> &calls) const;

private:
    bool isWanted_ = false;
};

} // namespace vebo
