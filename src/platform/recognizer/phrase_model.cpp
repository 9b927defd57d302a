/*
 * Turns sentences into a language model of groups of one to three words. Both ways of adding sum
 * into the same counts, which can be fractions, and arpa() makes probabilities from all of them at
 * once, so it comes after the last add.
 */
#include "platform/recognizer/phrase_model.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <sstream>
#include <string_view>

namespace vebo {

static constexpr size_t longest = 3; // words of a group

/// How many sentences it takes to believe them rather than what is known of shorter groups.
static constexpr double doubt = 0.1;

// A single word leaves an empty rest, which ends the loop in add().
static std::string_view withoutFirst(std::string_view group) {
    const size_t space = group.find(' ');
    return space == group.npos ? std::string_view() : group.substr(space + 1);
}

static std::string_view withoutLast(std::string_view group) {
    const size_t space = group.rfind(' ');
    return group.substr(0, space == group.npos ? 0 : space);
}

// The marks at both ends are counted like words, so the model learns what sentences begin and end
// with. "open vlc" gives "<s>", "<s> open" and "<s> open vlc", then the same from "open" on, and
// at last "</s>" alone.
void PhraseModel::add(const std::string &sentence, double often) {
    const std::string all = "<s> " + sentence + " </s>";
    for (std::string_view rest = all; !rest.empty(); rest = withoutFirst(rest)) {
        size_t end = 0;
        for (size_t size = 1; size <= longest && end < rest.size(); ++size) {
            end = std::min(rest.find(' ', end + 1), rest.size());
            counts_[std::string(rest.substr(0, end))] += often;
        }
    }
}

// No group may have more than three words, or at() in arpa() throws.
void PhraseModel::add(const sentences::WordGroups &groups, double weight) {
    for (const auto &[group, count] : groups)
        counts_[group] += count * weight;
}

std::vector<std::string> PhraseModel::words() const {
    std::vector<std::string> result;
    for (const auto &[group, count] : counts_)
        if (group.find(' ') == group.npos && !group.starts_with('<'))
            result.push_back(group);
    return result;
}

std::string PhraseModel::arpa() const {
    std::array<std::vector<sentences::WordGroups::const_pointer>, longest> ofSize;
    std::unordered_map<std::string_view, double> followers; // how often anything follows a group
    for (const auto &entry : counts_) {
        const std::string_view group = entry.first;
        ofSize.at(size_t(std::ranges::count(group, ' '))).push_back(&entry);
        // Nothing leads to the start of a sentence, so it takes no share from the words that do
        // follow. For single words the key is empty, and the sum is that of all words.
        if (!group.ends_with("<s>"))
            followers[withoutLast(group)] += entry.second;
    }

    std::ostringstream text;
    text << "\\data\\\n";
    for (size_t size = 1; size <= longest; ++size)
        text << "ngram " << size << '=' << ofSize[size - 1].size() << '\n';

    std::unordered_map<std::string_view, double> probabilities; // of a group's last word
    // Short groups come first, because longer ones need their probabilities.
    for (size_t size = 1; size <= longest; ++size) {
        text << "\n\\" << size << "-grams:\n";
        for (const auto *entry : ofSize[size - 1]) {
            const auto &[group, count] = *entry;
            const double total = followers[withoutLast(group)];
            double probability = count / total;
            // ARPA wants an entry for "<s>", though it is never predicted: this is written as -99.
            if (group.ends_with("<s>"))
                probability = 1e-99;
            else if (size > 1)
                probability =
                    (count + doubt * probabilities[withoutFirst(group)]) / (total + doubt);
            // With "<s> open" counted once, "<s>" followed twice and "open" at 0.25, the
            // probability is (1 + 0.1 * 0.25) / (2 + 0.1), about 0.49.
            text << std::log10(probability) << ' ' << group;
            if (size < longest) {
                probabilities[group] = probability;
                // The weight of the shorter group when this one was never seen with the next word:
                // 0.1 / 2.1 after two followers, and 1 after none. The longest groups have none,
                // as nothing builds on them.
                text << ' ' << std::log10(doubt / (followers[group] + doubt));
            }
            text << '\n';
        }
    }
    text << "\n\\end\\\n";
    return text.str();
}

} // namespace vebo
