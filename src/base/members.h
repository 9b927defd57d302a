#pragma once

#include <tuple>
#include <type_traits>

namespace vebo {

namespace detail {

/// How many values an aggregate takes; `{}` stands for any.
template <typename Aggregate>
consteval int memberCount() {
    if constexpr (requires { Aggregate{{}, {}, {}, {}, {}, {}}; })
        static_assert(false, "members() knows up to five");
    else if constexpr (requires { Aggregate{{}, {}, {}, {}, {}}; })
        return 5;
    else if constexpr (requires { Aggregate{{}, {}, {}, {}}; })
        return 4;
    else if constexpr (requires { Aggregate{{}, {}, {}}; })
        return 3;
    else if constexpr (requires { Aggregate{{}, {}}; })
        return 2;
    else
        return std::is_empty_v<Aggregate> ? 0 : 1;
}

} // namespace detail

/// References to all members of a plain struct, in their order: whoever goes through them can't
/// forget one that is added later.
template <typename Aggregate>
    requires std::is_aggregate_v<Aggregate>
auto members(const Aggregate &value) {
    constexpr int count = detail::memberCount<Aggregate>();
    if constexpr (count == 0) {
        return std::tuple();
    } else if constexpr (count == 1) {
        const auto &[a] = value;
        return std::tie(a);
    } else if constexpr (count == 2) {
        const auto &[a, b] = value;
        return std::tie(a, b);
    } else if constexpr (count == 3) {
        const auto &[a, b, c] = value;
        return std::tie(a, b, c);
    } else if constexpr (count == 4) {
        const auto &[a, b, c, d] = value;
        return std::tie(a, b, c, d);
    } else {
        const auto &[a, b, c, d, e] = value;
        return std::tie(a, b, c, d, e);
    }
}

} // namespace vebo
