/*
 * Compiles patterns into one graph of nodes and walks it to find those that fit a sentence. add()
 * parses a pattern from its end to its start, closes it with a node that holds its number, and
 * lists its start under the words it may begin with. match() takes the starts listed for the
 * sentence's first word and lets Search follow them one after another. Search fills the slots of
 * one shared Found on its way, takes them back where a way fails, and hands Found to the caller's
 * accept at the end.
 */
#include "language/sentences/patterns.h"

#include <algorithm>
#include <array>

#include "language/sentences/pattern_text.h"
#include "language/sentences/slots.h"
#include "language/vocabulary/agents.h"

namespace vebo::sentences {

using namespace PatternText;

static constexpr int none = -1;

/// More words than any sentence of the tables has, but for a free text at its end.
static constexpr size_t longestRead = 48;

// Most ways through the patterns end at once: one bit for several words tells where one may go on.
static constexpr uint64_t atEnd = uint64_t(1) << 63, anyWord = uint64_t(1) << 62;
// Word numbers 62 apart share a bit: 3 and 65 both give bit 3. So a bit can rule a way out but not
// prove it, and follow() still compares the numbers.
static uint64_t bitOf(int word) {
    constexpr int bitsForWords = 62;
    return uint64_t(1) << (word % bitsForWords);
}

Words Found::operator[](std::string_view slot) const {
    for (const auto &[filled, words] : filled_)
        if (filled->name == slot)
            return words;
    return sentence_.first(0);
}

bool Found::isAnnounced(std::string_view slot) const {
    const Words words = (*this)[slot];
    // Counts the words in front of the slot: in "take a note: buy milk" that is 5 - 0 - 2 = 3, and
    // the lead "take a note:" ends in a colon.
    const int start = sentence_.count() - sentence_.behind(words).count() - words.count();
    const Words lead = sentence_.first(start);
    return lead.suffix(V::that) > 0 || lead.written().endsWith(u':');
}

/// "A Parigi … a Londra"
bool Found::namesTwoThings() const {
    // Looking a slot up by name gives its first filling, so a later one under the same name
    // differs from it when it holds other words. The same words said twice are not two things.
    const auto isAnother = [this](const auto &filled) {
        return filled.first->kind == FreeWords::Kind::thing &&
               filled.second.written() != (*this)[filled.first->name].written();
    };
    return std::ranges::any_of(filled_, isAnother);
}

bool Found::isWhole() const {
    return !isTimedTwice() && !namesTwoThings() &&
           std::ranges::all_of(filled_, [this](const auto &filled) {
               return FreeWords::areWhole(filled.second, filled.first->kind, context_);
           });
}

bool Found::isTimedTwice() const {
    using enum FreeWords::Kind;
    const auto isTime = [](const auto &filled) { return filled.first->kind == time; };
    const bool isMereDay = !(*this)["time"] && !(*this)["duration"];
    return std::ranges::any_of(filled_, isTime) &&
           std::ranges::any_of(filled_, [&](const auto &filled) {
               const auto &[slot, words] = filled;
               return (slot->kind == thing || slot->kind == saying) &&
                      (FreeWords::nameMoment(words) ||
                       (isMereDay && FreeWords::nameOccasion(words)));
           });
}

// Patterns are read from their end on, so that each node knows what comes next.

void Patterns::add(std::string_view pattern, int number) {
    if (pattern.empty())
        return;
    const int start = alternatives(pattern, append({Kind::end, number, none}));
    // Words first met in this pattern get a list that begins as a copy of startingWithSlot_, since
    // earlier patterns with a slot in front may begin with them too. This has to come before the
    // new start is entered.
    startingWith_.resize(words_.size(), startingWithSlot_);
    std::vector<int> firstWords;
    collectFirstWords(start, firstWords);
    // Starts grow with each pattern added, so the lists stay in the order of adding, and a look at
    // the last entry is enough to keep the same start from going in twice.
    const auto enter = [start](std::vector<int> &starts) {
        if (starts.empty() || starts.back() != start)
            starts.push_back(start);
    };
    for (const int word : firstWords) {
        if (word != none) {
            enter(startingWith_[size_t(word)]);
            continue;
        }
        enter(startingWithSlot_);
        std::ranges::for_each(startingWith_, enter);
    }
}

/// "none" stands for a slot.
void Patterns::collectFirstWords(int node, std::vector<int> &words) const {
    const Node &first = nodes_[size_t(node)];
    if (first.kind == Kind::either) {
        collectFirstWords(first.next, words);
        collectFirstWords(first.value, words);
    } else if (first.kind != Kind::end) {
        words.push_back(first.kind == Kind::word ? first.value : none);
    }
}

int Patterns::alternatives(std::string_view text, int next) {
    int ways = none;
    for (;;) {
        const size_t start = lastPart(text, '|');
        const int way = sequence(text.substr(start), next);
        // All ways lead on to the same next node. "a|b|c" is read as c, b, a, and the way just
        // read goes in front, so follow() tries a, then b, then c.
        ways = ways == none ? way : append({Kind::either, ways, way});
        if (start == 0)
            return ways;
        text = text.substr(0, start - 1);
    }
}

int Patterns::sequence(std::string_view text, int next) {
    while (!text.empty()) {
        const size_t start = lastPart(text, ' ');
        if (start < text.size())
            next = item(text.substr(start), next);
        text = text.substr(0, start == 0 ? 0 : start - 1);
    }
    return next;
}

int Patterns::item(std::string_view text, int next) {
    switch (text.front()) {
    case '(':
        return alternatives(inner(text), next);
    case '[':
        // The way through the brackets is the node's next and the way past them its value, so
        // optional words are tried before they are left out.
        return append({Kind::either, next, alternatives(inner(text), next)});
    case '<':
        return alternatives(group(inner(text)), next);
    case '{':
        slots_.push_back(&slotNamed(inner(text)));
        return append({Kind::slot, int(slots_.size()) - 1, next});
    default:
        break;
    }
    // The keys of words_ are views, not copies, so the text of patterns and groups must live as
    // long as this object. A word already known keeps its number.
    const int number = words_.try_emplace(text, int(words_.size())).first->second;
    return append({Kind::word, number, next});
}

int Patterns::append(Node node) {
    // An either node joins the bits of both its ways, so these must be in nodes_ already. Building
    // from the end sees to that.
    node.beginnings = node.kind == Kind::word   ? bitOf(node.value)
                      : node.kind == Kind::slot ? anyWord
                      : node.kind == Kind::end  ? atEnd
                                                : nodes_[size_t(node.next)].beginnings |
                                                     nodes_[size_t(node.value)].beginnings;
    nodes_.push_back(node);
    return int(nodes_.size()) - 1;
}

/// Follows one pattern through a sentence, with a step back wherever it leads nowhere.
class Patterns::Search {
public:
    Search(const Patterns &patterns, const Words &sentence, const ParseContext &context,
           const Accept &accept, std::string_view order)
        : nodes_(patterns.nodes_)
        , slots_(patterns.slots_)
        , accept_(accept)
        , found_(sentence, context)
        , count_(size_t(sentence.count())) {
        for (size_t i = 0; i < std::min(count_, longestRead); ++i) {
            // The order replaces the first word just for the comparison with pattern words; a slot
            // in that place still gets what was said.
            const bool isOrder = i == 0 && !order.empty();
            const auto known = patterns.words_.find(isOrder ? order : sentence[int(i)]);
            words_[i] = known == patterns.words_.end() ? none : known->second;
            bits_[i] = anyWord | (words_[i] == none ? 0 : bitOf(words_[i]));
        }
    }

    int firstWord() const { return words_[0]; }

    bool follow(int start, size_t place) {
        for (int next = start;;) {
            const Node &node = nodes_[size_t(next)];
            switch (node.kind) {
            case Kind::word:
                if (place >= std::min(count_, longestRead) || words_[place] != node.value)
                    return false;
                ++place;
                break;
            case Kind::either:
                // The first way needs a call of its own, to come back from if it fails; the second
                // goes on in this loop.
                if (mayGoOn(node.next, place) && follow(node.next, place))
                    return true;
                next = node.value;
                if (!mayGoOn(next, place))
                    return false;
                continue;
            case Kind::slot:
                return place < count_ && fill(node, place);
            case Kind::end:
                // A refusal counts as a dead end, so the search steps back and may offer the same
                // pattern again with other words in its slots.
                return place == count_ && accept_(node.value, found_);
            }
            next = node.next;
        }
    }

private:
    /// Told by one word: to check what a slot holds can take long.
    bool mayGoOn(int next, size_t place) const {
        const uint64_t bits = place == count_       ? atEnd
                              : place < longestRead ? bits_[place]
                                                    : anyWord;
        return nodes_[size_t(next)].beginnings & bits;
    }

    bool fill(const Node &node, size_t place) {
        const Slot &slot = *slots_[size_t(node.value)];
        const Words rest = found_.sentence_.from(int(place));
        const bool isLast = nodes_[size_t(node.next)].kind == Kind::end;
        const bool isEndless = isLast && slot.holdsAnything;
        const int longest = isEndless ? rest.count() : std::min(rest.count(), slot.longest);
        // A slot right before the end must take all that is left: with 15 words left and a longest
        // of 12 the loop does not run at all, unless the slot holds anything. Elsewhere the
        // shortest filling is tried first.
        for (int length = isLast ? rest.count() : 1; length <= longest; ++length) {
            const Words words = rest.first(length);
            if (!mayGoOn(node.next, place + size_t(length)) || !slot.fits(words, found_.context_))
                continue;
            found_.filled_.emplace_back(&slot, words);
            if (follow(node.next, place + size_t(length)))
                return true;
            // Leaves found_ as it was, for the next length and for the next pattern, which share
            // it.
            found_.filled_.pop_back();
        }
        return false;
    }

    const std::vector<Node> &nodes_;
    const std::vector<const Slot *> &slots_;
    const Accept &accept_;
    Found found_;
    size_t count_;
    std::array<int, longestRead> words_{};
    std::array<uint64_t, longestRead> bits_{};
};

bool Patterns::match(const Words &sentence, const ParseContext &context, const Accept &accept,
                     std::string_view order) const {
    if (!sentence || (!order.empty() && !words_.contains(order)))
        return false;
    Search search(*this, sentence, context, accept, order);
    const int word = search.firstWord();
    return std::ranges::any_of(word == none ? startingWithSlot_ : startingWith_[size_t(word)],
                               [&](int start) { return search.follow(start, 0); });
}

} // namespace vebo::sentences
