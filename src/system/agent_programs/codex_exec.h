#pragma once

#include "base/clock.h"

namespace vebo {

/// One question to the `codex` program, which answers with the user's subscription. It works in an
/// empty folder of its own and may change nothing.
struct CodexExec {
    QString prompt;
    QString model;
    QString effort;     ///< of reasoning
    QStringList images; ///< JPEG pictures in base64
    milliseconds timeout = 2min;

    /// The answer, or an empty text when there is none for whatever reason.
    static Task<QString> run(CodexExec question);
};

} // namespace vebo
