#pragma once

#include "brains/chat_message.h"

/// Finds the text that a model gives in words, in place of a call of write_text.
namespace vebo::TextInAnswer {

/// What an answer holds besides the words around it, when it is to be a text made from the one that
/// it is `about`. Nothing when it only calls other tools.
QString alone(const QString &answer, const QString &about);

/// Of the answer to "write me a letter": adds the call that was meant, and gives what is left to
/// say, which is all of it when there is no text.
QString take(const QString &answer, QList<ToolCall> &calls);

} // namespace vebo::TextInAnswer
