#pragma once

#include "brains/chat_message.h"

namespace vebo {

/// How an answer came to its end.
enum class AnswerEnd {
    whole,
    tooLong,   ///< it may go on when the user asks for that
    brokenOff, ///< by the network or the brain
};

/// What a language model has answered.
struct ModelAnswer {
    QString words; ///< in Markdown, without the calls
    QList<ToolCall> calls;
    bool hasLostCalls = false; ///< it holds others, which can't be read or aren't allowed
    AnswerEnd end = AnswerEnd::whole;

    /// So much of a text is worth reading though its end is missing, in characters.
    static constexpr qsizetype shortestPart = 200;

    /// Models put their calls into the text when they haven't given them beside it. What stands in
    /// `read`, they quote.
    static ModelAnswer of(const QString &text, const QList<ToolCall> &calls = {},
                          const QString &read = {});

    /// The words that can be spoken.
    QString spoken() const;
    /// All the words, when some can only be read: code, a table, a list or an address.
    QString written() const;
    /// There is nothing in it for the user.
    bool isEmpty() const;
};

} // namespace vebo
