#pragma once

#include <optional>

#include <QString>

#include "model/deeds/effect.h"
#include "model/deeds/reads.h"

/// What Vebo has done before.
namespace vebo::deed {

/// Puts everything back as it was before the last deed, or before the one that is called so.
struct TakeBack {
    static constexpr Reads reads = Reads::records;
    static constexpr Effect effect = Effect::reversible;
    std::optional<QString> what;
    bool operator==(const TakeBack &) const = default;
};

} // namespace vebo::deed
