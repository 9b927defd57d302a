#pragma once

#include "brains/chat_message.h"

namespace vebo {

/// Finds the text that a model gives in words, in place of a call of write_text: a letter that was
/// asked for, its rest, or another version of the last one or of what the user has marked.
class TextInAnswer {
public:
    TextInAnswer() = default; ///< none is expected
    /// `earlier` is the conversation before the request.
    TextInAnswer(const QString &request, const QList<ChatMessage> &earlier);

    /// What an answer holds besides the words around it, when it is to be a text made from the one
    /// that it is `about`. Nothing when it only calls other tools.
    static QString alone(const QString &answer, const QString &about);

    /// The model has read what the user has marked.
    void noteMarked(const QString &text);

    /// What is to be said isn't known before the answer's end.
    bool mayCome() const { return isWanted_ || goesOn_ || mayBeVersion_; }

    /// Where one of them writes the rest of a text, all of it takes its place.
    void complete(QList<ToolCall> &calls) const;
    /// Adds the call that was meant. Gives what is left to say, which is all of it when there is no
    /// text.
    QString take(const QString &answer, QList<ToolCall> &calls) const;

private:
    bool isVersion(const QString &text) const;
    QString whole(const QString &rest) const;

    QString request_;
    QString earlier_; ///< the text that is known
    bool isWanted_ = false;
    bool goesOn_ = false;
    bool mayBeVersion_ = false;
    bool isMarked_ = false; ///< the earlier one, which is the user's
};

} // namespace vebo
