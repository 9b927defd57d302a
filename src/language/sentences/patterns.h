#pragma once

#include <functional>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "language/intent_parser.h"
#include "language/words.h"

namespace vebo::sentences {

struct Slot;

/// What people say in many sentences alike, by its name: the pattern behind "<a bit>". The name
/// must be one of the table's.
std::string_view group(std::string_view name);

/// A sentence that a pattern fits, and what stands in its slots.
class Found {
public:
    Found(const Words &sentence, const ParseContext &context)
        : sentence_(sentence)
        , context_(context) {}

    /// No words when nothing was said there.
    Words operator[](std::string_view slot) const;
    const Words &sentence() const { return sentence_; }
    const ParseContext &context() const { return context_; }

    /// Whether "that" or a colon leads to what stands there: "take a note: …"
    bool isAnnounced(std::string_view slot) const;

    /// Whether all that it keeps as it stands says by itself what it means.
    bool isWhole() const;
    /// "… in 20 minutes to flip the chicken and in 40 to take it out": two wishes
    bool isTimedTwice() const;

private:
    bool namesTwoThings() const;

    friend class Patterns;

    Words sentence_;
    const ParseContext &context_;
    std::vector<std::pair<const Slot *, Words>> filled_;
};

/// Patterns of sentences, compiled into one graph. They are made of words in the normal form of
/// TextNormalizer and of
///     (one|other)   either of them
///     [one]         or nothing
///     <a bit>       what the groups of groups.cpp have under that name
///     {duration}    a slot: words that slots.cpp can check
/// A pattern fits only when every word of the sentence has its place in it.
class Patterns {
public:
    void add(std::string_view pattern, int number);

    /// Tells the patterns that fit, in the order in which they were added, until one is accepted.
    using Accept = std::function<bool(int number, const Found &found)>;
    /// With an `order`, that word stands in the place of the first one.
    bool match(const Words &sentence, const ParseContext &context, const Accept &accept,
               std::string_view order = {}) const;

private:
    enum class Kind : uint8_t { word, either, slot, end };
    struct Node {
        Kind kind;
        int value; ///< a word, the second way, a slot or a pattern's number
        int next;
        uint64_t beginnings = 0; ///< a bit for each word that may stand there, see patterns.cpp
    };
    class Search;

    int alternatives(std::string_view text, int next);
    int sequence(std::string_view text, int next);
    int item(std::string_view text, int next);
    int append(Node node);
    void collectFirstWords(int node, std::vector<int> &words) const;

    std::vector<Node> nodes_;
    std::vector<const Slot *> slots_;
    std::unordered_map<std::string_view, int> words_;
    /// For each word the patterns that may begin with it; a slot may hold any.
    std::vector<std::vector<int>> startingWith_;
    std::vector<int> startingWithSlot_;
};

} // namespace vebo::sentences
