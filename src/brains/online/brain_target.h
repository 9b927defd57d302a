#pragma once

#include <QString>

#include "base/enum_names.h"

namespace vebo {

/// The brain that serves one request, with the model that it is asked for.
struct BrainTarget {
    enum class Kind {
        claude, ///< the command-line agents, asked for a single answer
        codex,
        free, ///< an online provider of the catalogue
        cli,  ///< another command-line program
        local,
    };

    Kind kind = Kind::local;
    QString provider; ///< the identifier of a free provider or command-line program
    QString model;
    QString effort; ///< of reasoning, for codex alone

    /// "free/groq/openai/gpt-oss-20b": names the target in files and logs.
    QString key() const {
        QString key = enumName(kind);
        if (!provider.isEmpty())
            key += '/' + provider;
        if (!model.isEmpty())
            key += '/' + model;
        return key;
    }

    /// "claude", "groq": whom a wrong key or a server's failures concern.
    QString providerKey() const { return provider.isEmpty() ? enumName(kind) : provider; }

    bool operator==(const BrainTarget &) const = default;
};

} // namespace vebo
