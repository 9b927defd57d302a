#pragma once

#include <string_view>

/// How patterns are written, see Patterns.
namespace vebo::sentences::PatternText {

/// Without the brackets around it.
constexpr std::string_view inner(std::string_view item) {
    return item.size() < 2 ? std::string_view() : item.substr(1, item.size() - 2);
}

/// Where the text's last part begins that stands behind the separator, outside all brackets.
constexpr size_t lastPart(std::string_view text, char separator) {
    int depth = 0;
    for (size_t place = text.size(); place > 0; --place) {
        const char character = text[place - 1];
        if (std::string_view(")]}>").contains(character))
            ++depth;
        else if (std::string_view("([{<").contains(character))
            --depth;
        else if (character == separator && depth == 0)
            return place;
    }
    return 0;
}

} // namespace vebo::sentences::PatternText
