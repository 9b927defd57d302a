#pragma once

#include <concepts>
#include <variant>

namespace vebo {

template <typename T, typename... Cases>
concept OneOf = (std::same_as<T, Cases> || ...);

/// Whether the variant holds one of these cases.
template <typename... Cases, typename... All>
bool isOneOf(const std::variant<All...> &value) {
    return (std::holds_alternative<Cases>(value) || ...);
}

} // namespace vebo
