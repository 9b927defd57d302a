#pragma once

#include <algorithm>
#include <functional>

namespace vebo {

/// Leaves only those things that are so, unless none is.
void prefer(auto &things, const auto &isSo) {
    if (std::ranges::any_of(things, isSo))
        things.removeIf(std::not_fn(isSo));
}

} // namespace vebo
