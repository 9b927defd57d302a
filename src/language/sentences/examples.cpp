/*
 * Makes sample sentences by walking the English patterns at random. For each sentence, say picks
 * one of the ways between bars and builds it item by item, while sayItem opens brackets, groups
 * and slots by calling say again. One Speaker serves the whole run, so each draw depends on those
 * before it, and a changed pattern can alter the samples that follow.
 */
#include "language/sentences/examples.h"

#include <random>

#include "language/sentences/groups.h"
#include "language/sentences/pattern_text.h"
#include "language/sentences/sentence.h"
#include "language/sentences/slots.h"

namespace vebo::sentences {

namespace {

/// Goes one way through a pattern.
class Speaker {
public:
    std::string say(std::string_view pattern) {
        std::vector<std::string_view> ways;
        for (std::string_view rest = pattern;;) {
            // Ways are cut off from the back: "a|b" gives "b", then "a", where start is 0. At
            // least one is stored, so draw never divides by zero.
            const size_t start = PatternText::lastPart(rest, '|');
            ways.push_back(rest.substr(start));
            if (start == 0)
                break;
            rest = rest.substr(0, start - 1);
        }
        std::string sentence;
        for (std::string_view rest = ways[draw(ways.size())]; !rest.empty();) {
            const size_t start = PatternText::lastPart(rest, ' ');
            // Items come last to first, hence the prepending. One left unsaid adds no space.
            if (const std::string words = sayItem(rest.substr(start)); !words.empty())
                sentence = sentence.empty() ? words : words + ' ' + sentence;
            rest = rest.substr(0, start == 0 ? 0 : start - 1);
        }
        return sentence;
    }

private:
    std::string sayItem(std::string_view item) {
        if (item.empty())
            return {};
        const std::string_view inner = PatternText::inner(item);
        switch (item.front()) {
        case '(':
            return say(inner);
        case '[':
            return draw(3) == 0 ? say(inner) : std::string(); // most people are brief
        case '<':
            return say(group(inner));
        case '{':
            return say(slotAt(slotNumber(inner)).examples);
        default:
            return std::string(item);
        }
    }

    size_t draw(size_t count) { return lot_() % count; }

    // Default seeding makes each new Speaker repeat the same draws.
    std::minstd_rand lot_;
};

} // namespace

std::vector<std::string> examples(int ofEach) {
    Speaker speaker;
    std::vector<std::string> sentences;
    for (const Sentences &area : everything())
        for (const Sentence &sentence : area)
            for (int i = 0; i < ofEach && !sentence.english.empty(); ++i)
                sentences.push_back(speaker.say(sentence.english));
    return sentences;
}

} // namespace vebo::sentences
