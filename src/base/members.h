#pragma once

#include <tuple>
#include <type_traits>

namespace vebo {

/// References to all members of a plain struct, in their order: whoever goes through them can't
/// forget one that is added later.
template <typename Aggregate>
    requires std::is_aggregate_v<Aggregate>
auto members(const Aggregate &value) {
    // It has as many as it takes values, and `{}` stands for any.
    if constexpr (requires { Aggregate{{}, {}, {}, {}, {}, {}, {}}; }) {
        static_assert(false, "members() knows up to six");
    } else if constexpr (requires { Aggregate{{}, {}, {}, {}, {}, {}}; }) {
        const auto &[a, b, c, d, e, f] = value;
        return std::tie(a, b, c, d, e, f);
    } else if constexpr (requires { Aggregate{{}, {}, {}, {}, {}}; }) {
        const auto &[a, b, c, d, e] = value;
        return std::tie(a, b, c, d, e);
    } else if constexpr (requires { Aggregate{{}, {}, {}, {}}; }) {
        const auto &[a, b, c, d] = value;
        return std::tie(a, b, c, d);
    } else if constexpr (requires { Aggregate{{}, {}, {}}; }) {
        const auto &[a, b, c] = value;
        return std::tie(a, b, c);
    } else if constexpr (requires { Aggregate{{}, {}}; }) {
        const auto &[a, b] = value;
        return std::tie(a, b);
    } else if constexpr (std::is_empty_v<Aggregate>) {
        return std::tuple();
    } else {
        const auto &[a] = value;
        return std::tie(a);
    }
}

} // namespace vebo
