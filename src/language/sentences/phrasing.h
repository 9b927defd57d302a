#pragma once

#include <initializer_list>
#include <optional>
#include <utility>

#include "language/sentences/patterns.h"

namespace vebo::sentences {

/// Several things that can be said, each in both languages.
template <typename What>
class Phrasings : public Patterns {
public:
    struct Way {
        What what;
        std::string_view italian, english;
    };
    Phrasings(std::initializer_list<Way> ways) {
        for (const Way &way : ways) {
            add(way.italian, int(way.what));
            add(way.english, int(way.what));
        }
    }

    /// Which of them it is, and what stands in {text}.
    std::optional<std::pair<What, Words>> in(const Words &words,
                                             const ParseContext &context = {}) const {
        std::optional<std::pair<What, Words>> said;
        match(words, context, [&](int what, const Found &found) {
            said.emplace(What(what), found["text"]);
            return true;
        });
        return said;
    }
};

/// How something is said, where nothing but that matters.
class Phrasing {
public:
    Phrasing(std::string_view italian, std::string_view english)
        : ways_({{0, italian, english}}) {}

    bool fits(const Words &words, const ParseContext &context = {}) const {
        return ways_.in(words, context).has_value();
    }

private:
    Phrasings<int> ways_;
};

} // namespace vebo::sentences
