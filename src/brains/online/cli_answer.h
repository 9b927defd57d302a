#pragma once

#include "model/providers/cli_brain_spec.h"

namespace vebo {

/// What a command-line program's output means.
struct CLIAnswer {
    enum class Kind { answered, signedOut, limitReached, noAnswer };

    Kind kind = Kind::noAnswer;
    QString text; ///< the answer

    static CLIAnswer read(const QString &output, const CLIBrainSpec &spec);

    bool operator==(const CLIAnswer &) const = default;
};

} // namespace vebo
