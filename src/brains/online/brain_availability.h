#pragma once

#include "base/json_values.h"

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
    bool hasPrivateBrain() const;

    bool operator==(const BrainAvailability &) const = default;
};

} // namespace vebo
