#pragma once

#include "language/sentences/patterns.h"

namespace vebo::sentences {

/// How something is said in both languages, where nothing but that matters.
class Phrasing {
public:
    Phrasing(std::string_view italian, std::string_view english) {
        patterns_.add(italian, 0);
        patterns_.add(english, 1);
    }

    bool fits(const Words &words, const ParseContext &context = {}) const {
        return patterns_.match(words, context, [](int, const Found &) { return true; });
    }

private:
    Patterns patterns_;
};

} // namespace vebo::sentences
