/*
 * Turns sentence patterns into counts of word groups, and into full lists of spoken answers. For
 * the counts, Speaker sends a weight through a pattern instead of writing out its sentences: a map
 * from the last two words to their weight passes from item to item, splits at alternatives and
 * optional parts, and is summed again behind them. Every word said on the way adds to the counts
 * that the speaker gathers. Answers to a question are written out as whole strings instead, by a
 * recursion of their own over the same parts and items.
 */
#include "language/sentences/word_groups.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "language/sentences/other_requests.h"
#include "language/sentences/pattern_text.h"
#include "language/sentences/patterns.h"
#include "language/sentences/sentence.h"
#include "language/sentences/slots.h"
#include "language/text_normalizer.h"

namespace vebo::sentences {

namespace {

constexpr double shareWithOptional = 1. / 3; // most people are brief

/// What the normal form has cut off: "what s", "don t".
bool isEnding(std::string_view word) {
    constexpr std::string_view endings[] = {"s", "t", "re", "ve", "d", "ll"};
    return std::ranges::find(endings, word) != std::end(endings);
}

// Cuts from the back, as lastPart tells where the last part begins, and restores the order at the
// end. "a|b|c" gives "c" at 4, "b" at 2 and "a" at 0, which ends the loop. The results are views
// into `text`, which has to outlive them.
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

/// The items of a pattern without alternatives, with words as recognisers write them: "what's".
std::vector<std::string> items(std::string_view way) {
    std::vector<std::string> result;
    for (const std::string_view item : parts(way, ' ')) {
        // An ending joins only an item that ends in a letter, so behind a bracket it stays an item
        // of its own. "m" joins nothing but "i", and is therefore missing from the endings.
        const bool isAfterWord = !result.empty() && isalpha(result.back().back());
        if (isAfterWord && (isEnding(item) || (item == "m" && result.back() == "i")))
            result.back().append("'").append(item);
        else
            result.emplace_back(item);
    }
    return result;
}

/// All ways through a pattern without slots. A star stands for the name.
QStringList ways(std::string_view pattern, const QString &name = {}) {
    QStringList result;
    for (const std::string_view way : parts(pattern, '|')) {
        QStringList said{""};
        for (const std::string &item : items(way)) {
            const bool isOptional = item.starts_with('[');
            // An optional item keeps what was said without it and adds what is said with it: "a
            // [b] c" goes from "a" to "a", "a b" and then to "a c", "a b c". The number of ways
            // multiplies with each such item, so this suits short patterns.
            QStringList longer = isOptional ? said : QStringList();
            const QStringList next = isOptional || item.starts_with('(')
                                         ? ways(PatternText::inner(item), name)
                                         : QStringList(item == "*" ? name : item.c_str());
            for (const QString &before : std::as_const(said))
                for (const QString &words : next)
                    longer.append((before + ' ' + words).trimmed());
            said = longer;
        }
        result += said;
    }
    return result;
}

/// Goes all ways through a pattern at once.
class Speaker {
public:
    explicit Speaker(std::vector<std::string> names = {})
        : names_(std::move(names)) {}

    void add(std::string_view pattern) {
        constexpr double weight = 4; // so clearly it is said to Vebo
        // Read from the inside out: the empty beginning gets the weight, "<s>" is said first, then
        // the pattern, then "</s>" after whatever words it ended with.
        sayWord("</s>", say(pattern, sayWord("<s>", {{{}, weight}})));
    }
    void add(const Sentences &area) {
        for (const Sentence &sentence : area)
            if (!sentence.english.empty())
                add(sentence.english);
    }

    void addAnswers() {
        const Answers &answers = englishAnswers;
        for (const std::string_view answer : answers.plain)
            add(answer);
        for (const std::string_view number : answers.optionsByNumber)
            add(number);
        for (const std::string_view option :
             {answers.optionByName, optionsByName, answers.lastOption})
            add(option);
    }

    const WordGroups &groups() const { return groups_; }

private:
    /// The last two words of what has been said so far, in all ways, and how often.
    using Said = WordGroups;

    // Merges by adding up, so ways that end in the same two words go on as one.
    static void add(Said &sum, const Said &more, double share = 1) {
        for (const auto &[last, often] : more)
            sum[last] += often * share;
    }

    /// What stands first in a pattern is said more often; examples are all alike.
    enum class First { moreOften, asOften };

    // Shares out the weight among the alternatives, so that together they carry `share` of what
    // came in. Three of them get 1, 0.71 and 0.58 before the division by their sum of 2.28, hence
    // about 44, 31 and 25 percent. Each starts from the same `before`, as none follows another.
    Said say(std::string_view pattern, const Said &before, double share = 1,
             First first = First::moreOften) {
        const auto ways = parts(pattern, '|');
        std::vector<double> shares(ways.size(), 1);
        if (first == First::moreOften)
            for (size_t i = 0; i < ways.size(); ++i)
                shares[i] = 1 / std::sqrt(double(i + 1));
        const double all = std::reduce(shares.begin(), shares.end());
        Said after;
        for (size_t i = 0; i < ways.size(); ++i) {
            Said said;
            add(said, before, share * shares[i] / all);
            for (const std::string &item : items(ways[i]))
                said = sayItem(item, said);
            add(after, said);
        }
        return after;
    }

    // Returns the last words after this item. An empty map ends the way: later items then have
    // nothing to add to, while the groups counted so far remain.
    Said sayItem(std::string_view item, const Said &before) {
        if (item.empty())
            return before;
        const std::string_view inner = PatternText::inner(item);
        switch (item.front()) {
        case '(':
            return say(inner, before);
        case '[': {
            // Of a weight of 4, 1.33 goes through the brackets and 2.67 past them. Both are added
            // up, so the words behind get the full weight again, unless a way ends inside.
            Said after = say(inner, before, shareWithOptional);
            add(after, before, 1 - shareWithOptional);
            return after;
        }
        case '<':
            return say(group(inner), before);
        case '{': {
            const std::string_view examples = slotNamed(inner).examples;
            if (examples.empty())
                return {}; // anything may follow
            return say(examples, before, 1, First::asOften);
        }
        case '*':
            return sayName(before);
        default:
            // An ending that items() could not join to a word has no written form here, so this
            // way is given up.
            return isEnding(item) ? Said() : sayWord(item, before);
        }
    }

    // The names get 1, 1/2, 1/3 and so on of the weight. Unlike in say(), this is not divided by
    // the sum: three names pass on 1.83 times what came in. Without names the result is empty, and
    // a way ends at its star.
    Said sayName(const Said &before) {
        Said after;
        double place = 0; // those that stand first are said more often
        for (const std::string &name : names_) {
            Said said;
            add(said, before, 1 / ++place);
            for (const std::string_view word : parts(name, ' '))
                said = sayWord(word, said);
            add(after, said);
        }
        return after;
    }

    // Counts the word alone and with the one or two before it. After "a b", the word "c" adds to
    // "a b c", "b c" and "c". The erase shortens `group` in place, so `after` gets "b c" and never
    // more than two words. With nothing before, `group` is already the word alone, and the last
    // condition keeps it from being counted twice.
    Said sayWord(std::string_view word, const Said &before) {
        Said after;
        for (const auto &[last, often] : before) {
            std::string group = last;
            if (!group.empty())
                group += ' ';
            group += word;
            groups_[group] += often;
            if (last.find(' ') != last.npos)
                groups_[group.erase(0, last.find(' ') + 1)] += often;
            after[group] += often;
            if (!last.empty())
                groups_[std::string(word)] += often;
        }
        return after;
    }

    const std::vector<std::string> names_;
    WordGroups groups_;
};

} // namespace

WordGroups groupsInSentences() {
    Speaker speaker;
    for (const Sentences &area : everything())
        speaker.add(area);
    for (const std::string_view request : otherRequests)
        speaker.add(request);
    speaker.addAnswers();
    // groups() refers into the local speaker; returning by value copies the counts before it goes.
    return speaker.groups();
}

// Counts all groups of these patterns, also those in which no name occurs. The order of the names
// matters, as earlier ones weigh more.
WordGroups groupsAroundNames(const std::vector<std::string> &names) {
    Speaker speaker(names);
    speaker.add(programs);
    speaker.add(agents);
    speaker.add(sessions);
    for (const std::string_view request : requestsWithNames)
        speaker.add(request);
    return speaker.groups();
}

// Each inner list holds the ways to say one answer. Without options there is one for each plain
// answer. With options, only the plain answer at index 1 is kept and comes first, then the options
// follow in their order, so callers have to count from there. The plain answers must number at
// least two.
QList<QStringList> waysToAnswer(const QStringList &options, const QStringList &descriptions,
                                Language language) {
    constexpr qsizetype mostWords = 4;
    const Answers &answers = language == Language::italian ? italianAnswers : englishAnswers;
    QList<QStringList> result;
    for (const std::string_view answer : answers.plain)
        if (options.isEmpty() || answer == answers.plain[1])
            result.append(ways(answer));
    for (qsizetype i = 0; i < options.size(); ++i) {
        const QString name = TextNormalizer::normalize(options[i]);
        QStringList option = ways(answers.optionByName, name);
        // Naming two options counts for the one named first: "a and b" is listed under "a", and "b
        // and a" under "b".
        for (const QString &other : options)
            if (other != options[i])
                option.append(name + Text{" e ", " and "}.in(language) +
                              TextNormalizer::normalize(other));
        // There may be more options than patterns for numbers; those beyond go without.
        if (i < std::ssize(answers.optionsByNumber))
            option += ways(answers.optionsByNumber[i]);
        if (i + 1 == options.size())
            option += ways(answers.lastOption);
        // value() gives an empty string where the descriptions are fewer than the options, as with
        // the default argument.
        const QStringList words = TextNormalizer::words(descriptions.value(i));
        // A description of five words adds its first two, three and four words; a single word is
        // not enough.
        for (qsizetype count = 2; count <= std::min(words.size(), mostWords); ++count)
            option.append(words.first(count).join(' '));
        result.append(option);
    }
    return result;
}

} // namespace vebo::sentences
