#pragma once

#include "brains/chat_message.h"

namespace vebo {

/// Finds the letter in the answer to "write me a letter" when a model gives it in words, in place
/// of a call of write_text.
class TextInAnswer {
public:
    TextInAnswer() = default;
    /// When the last answer before the request was a text, this one may be another version of it.
    TextInAnswer(const QString &request, const QList<ChatMessage> &earlier);

    /// What an answer holds besides the words around it, when it is to be a text made from the one
    /// that it is `about`. Nothing when it only calls other tools.
    static QString alone(const QString &answer, const QString &about);

    /// The model has read what the user has marked. What comes may be another version of that.
    void noteRead(const QString &text);

    /// What is to be said isn't known before the answer's end.
    bool mayCome() const { return isWanted_ || !earlier_.isEmpty(); }

    /// Adds the call that was meant. Gives what is left to say, which is all of it when there is no
    /// text.
    QString take(const QString &answer, QList<ToolCall> &calls) const;

private:
    bool isVersion(const QString &text) const;

    QString request_;
    bool isWanted_ = false;
    bool isRead_ = false; ///< the earlier one, which is the user's
    bool goesOn_ = false; ///< the earlier one, whose end is missing
    QString earlier_;
};

} // namespace vebo
