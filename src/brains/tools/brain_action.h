#pragma once

#include "model/deeds/deed.h"

namespace vebo {

/// What a brain asks for by calling a tool.
struct BrainAction {
    QString tool;
    std::optional<Deed> deed; ///< absent: no such tool, or its arguments make no sense
    /// What of the call wasn't understood, and what is possible, for the brain.
    QString problem = {};
    QString call = {}; ///< as the brain has written it

    bool isUnknown() const { return !deed; }
    bool operator==(const BrainAction &other) const {
        return tool == other.tool && deed == other.deed && problem == other.problem;
    }
};

} // namespace vebo
