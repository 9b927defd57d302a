#pragma once

#include <QMap>
#include <QString>

#include "base/json_values.h"
#include "model/providers/provider_catalog.h"

namespace vebo {

/// The brains that can be asked now.
struct BrainAvailability {
    bool claude = false;
    bool codex = false;
    bool local = false;
    StringLists free; ///< the models that each ready provider offers
    QStringList cli;  ///< the identifiers of command-line programs

    bool hasOnlineBrain() const { return claude || codex || !free.isEmpty() || !cli.isEmpty(); }

    /// Whether one of the online brains may read selected text and documents.
    bool hasPrivateBrain() const {
        const auto isPrivate = [](const QString &provider) {
            const ProviderEntry *entry = ProviderCatalog::entry(provider);
            return entry && !entry->mayLogRequests;
        };
        return claude || codex || !cli.isEmpty() || std::ranges::any_of(free.keys(), isPrivate);
    }

    bool operator==(const BrainAvailability &) const = default;
};

/// Whether a brain can be asked, and why not.
struct BrainStatus {
    enum class State {
        checking,
        ready,
        notInstalled,
        signedOut,
        invalidKey,
        missing, ///< it needs a key and there is none
        blocked,
    };

    State state = State::checking;
    QString reason; ///< of `blocked`, for the user

    bool isReady() const { return state == State::ready; }
    bool operator==(const BrainStatus &) const = default;
};

/// All brains but the local model.
struct BrainStatuses {
    BrainStatus claude;
    BrainStatus codex;
    QMap<QString, BrainStatus> free; ///< by provider
    QMap<QString, BrainStatus> cli;  ///< by command-line program

    /// Of a coding agent's program; nothing for one that isn't asked as a brain.
    const BrainStatus *ofAgent(QStringView program) const {
        return program == u"claude" ? &claude : program == u"codex" ? &codex : nullptr;
    }
};

} // namespace vebo
