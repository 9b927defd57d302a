#pragma once

#include <algorithm>
#include <array>
#include <span>
#include <string_view>

/// What Vebo understands without a language model, in Italian and in English at once, so that a
/// request is understood whatever the language setting. To teach it another way of saying
/// something, add it to its table.
///
/// A phrase stands in the normal form of TextNormalizer: lower case, no accents, one space for an
/// apostrophe or a hyphen ("dov e", "what s"). Where several phrases of a table fit, the longest
/// counts, so their order is free unless a table says otherwise. Lines are broken by hand: Italian
/// first, then English.
namespace vebo::V {

using Phrase = std::string_view;
using Phrases = std::span<const Phrase>;

/// The phrases of several tables as one.
template <size_t... counts>
constexpr std::array<Phrase, (counts + ...)> joined(const Phrase (&...tables)[counts]) {
    std::array<Phrase, (counts + ...)> all;
    auto *next = all.begin();
    ((next = std::ranges::copy(tables, next).out), ...);
    return all;
}

template <typename Value>
struct Meaning {
    Phrase phrase;
    Value value;
};

} // namespace vebo::V
