#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <ranges>

namespace vebo {

/// Sorts by a key, the least first; those with equal keys keep their order. With this standard
/// library, std::stable_sort doesn't compile without a warning.
template <std::ranges::range Range, typename Key>
void stableSort(Range &&range, Key key) {
    using Value = std::ranges::range_value_t<Range>;
    std::multimap<std::remove_cvref_t<std::invoke_result_t<Key, const Value &>>, Value> sorted;
    for (Value &value : range)
        sorted.emplace(std::invoke(key, std::as_const(value)), value);
    std::ranges::move(sorted | std::views::values, std::ranges::begin(range));
}

} // namespace vebo
