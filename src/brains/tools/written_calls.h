#pragma once

#include "brains/chat_message.h"

namespace vebo {

/// The calls of tools that a model has written into its answer. It should write one JSON object
/// {"actions": [{"tool": …, "args": {…}}]}; this reads whatever else is meant so: without
/// "actions", without the last brackets, as `make_note(text: "Buy tea")`.
struct WrittenCalls {
    QString words; ///< the answer without them
    QList<ToolCall> calls;
    bool hasLost = false; ///< there are others, which can't be read

    /// What stands in `read`, the model only quotes.
    static WrittenCalls of(const QString &answer, const QString &read = {});
    /// What is to be spoken of a sentence that may hold a call without JSON.
    static QString wordsBefore(const QString &text, const QString &read = {});
};

} // namespace vebo
