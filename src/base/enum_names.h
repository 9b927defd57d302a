#pragma once

#include <array>
#include <optional>
#include <string_view>
#include <utility>

#include <QString>

/// The names of an enumeration's values as they stand in the code, which are also how they are
/// stored, shown to QML and exchanged. For enumerations that count from 0, up to 100 values.
namespace vebo {

namespace detail {

template <auto value>
consteval std::string_view valueName() {
    std::string_view text = __PRETTY_FUNCTION__; // "… [value = vebo::Agent::codex]"
    text = text.substr(text.find("value = ") + 8);
    text.remove_suffix(1);
    const bool isCast = text[text.rfind(')') + 1] != ':' && text.front() == '('; // "(vebo::Agent)7"
    return isCast ? std::string_view() : text.substr(text.rfind(':') + 1);
}

template <typename Enum, int... numbers>
consteval auto valueNames(std::integer_sequence<int, numbers...>) {
    return std::array{valueName<static_cast<Enum>(numbers)>()...};
}

/// The names of all values, and some empty ones. Each costs the compiler, so they are read by
/// eights until there are no more.
template <typename Enum, int size = 8>
constexpr const auto &allNames() {
    static constexpr auto found = valueNames<Enum>(std::make_integer_sequence<int, size>());
    if constexpr (found.back().empty())
        return found;
    else
        return allNames<Enum, size + 8>();
}

template <typename Enum>
constexpr const auto &names = allNames<Enum>();

} // namespace detail

template <typename Enum>
constexpr int enumCount = [] {
    int count = 0;
    while (!detail::names<Enum>[count].empty())
        ++count;
    return count;
}();

template <typename Enum>
QString enumName(Enum value) {
    const std::string_view name = detail::names<Enum>[static_cast<int>(value)];
    return QString::fromLatin1(name.data(), qsizetype(name.size()));
}

template <typename Enum>
std::optional<Enum> enumFromName(QStringView name) {
    for (int number = 0; number < enumCount<Enum>; ++number) {
        const std::string_view candidate = detail::names<Enum>[number];
        if (name == QLatin1StringView(candidate.data(), qsizetype(candidate.size())))
            return static_cast<Enum>(number);
    }
    return std::nullopt;
}

/// All values in their order.
template <typename Enum>
constexpr auto enumValues = [] {
    std::array<Enum, enumCount<Enum>> values{};
    for (int number = 0; number < enumCount<Enum>; ++number)
        values[number] = static_cast<Enum>(number);
    return values;
}();

} // namespace vebo
