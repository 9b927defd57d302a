#include "language/sentences/word_groups.h"

#include <algorithm>

#include "language/sentences/groups.h"
#include "language/sentences/pattern_text.h"
#include "language/sentences/sentence.h"
#include "language/sentences/slots.h"

namespace vebo::sentences {

namespace {

constexpr double shareWithOptional = 1. / 3; // most people are brief

std::vector<std::string_view> parts(std::string_view text, char separator) {
    std::vector<std::string_view> result;
    for (;;) {
        const size_t start = PatternText::lastPart(text, separator);
        result.push_back(text.substr(start));
        if (start == 0)
            break;
        text = text.substr(0, start - 1);
    }
    std::ranges::reverse(result);
    return result;
}

/// Goes all ways through a pattern at once.
class Speaker {
public:
    /// The last two words of what has been said so far, in all ways, and how often.
    using Said = WordGroups;

    explicit Speaker(WordGroups &groups)
        : groups_(groups) {}

    Said say(std::string_view pattern, const Said &before, double share = 1) {
        const auto ways = parts(pattern, '|');
        Said after;
        for (const std::string_view way : ways) {
            Said said;
            add(said, before, share / double(ways.size()));
            for (const std::string_view item : parts(way, ' '))
                said = sayItem(item, said);
            add(after, said);
        }
        return after;
    }

    Said sayWord(std::string_view word, const Said &before) {
        Said after;
        for (const auto &[last, often] : before) {
            std::vector<std::string> group = last;
            for (group.emplace_back(word); !group.empty(); group.erase(group.begin())) {
                groups_[group] += often;
                if (group.size() == 2 || (group.size() == 1 && last.empty()))
                    after[group] += often;
            }
        }
        return after;
    }

private:
    static void add(Said &sum, const Said &more, double share = 1) {
        for (const auto &[last, often] : more)
            sum[last] += often * share;
    }

    Said sayItem(std::string_view item, const Said &before) {
        if (item.empty())
            return before;
        const std::string_view inner = PatternText::inner(item);
        switch (item.front()) {
        case '(':
            return say(inner, before);
        case '[': {
            Said after = say(inner, before, shareWithOptional);
            add(after, before, 1 - shareWithOptional);
            return after;
        }
        case '<':
            return say(group(inner), before);
        case '{': {
            const std::string_view examples = slotAt(slotNumber(inner)).examples;
            return examples.empty() ? Said() : say(examples, before); // anything may follow
        }
        default:
            return sayWord(item, before);
        }
    }

    WordGroups &groups_;
};

} // namespace

WordGroups groupsInSentences(const std::vector<std::vector<std::string>> &calls) {
    WordGroups groups;
    Speaker speaker(groups);
    for (const Sentences &area : everything()) {
        for (const Sentence &sentence : area) {
            if (sentence.english.empty())
                continue;
            Speaker::Said called;
            for (const std::vector<std::string> &call : calls) {
                Speaker::Said said = speaker.sayWord("<s>", {{{}, 1}});
                for (const std::string &word : call)
                    said = speaker.sayWord(word, said);
                called.merge(said);
            }
            speaker.sayWord("</s>", speaker.say(sentence.english, called));
        }
    }
    return groups;
}

} // namespace vebo::sentences
