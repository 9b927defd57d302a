#include "platform/recognizer/phrase_model.h"

#include <cmath>
#include <sstream>

namespace vebo {

namespace {

const std::string sentenceStart = "<s>";
const std::string sentenceEnd = "</s>";

/// How many sentences it takes to believe them rather than what is known of shorter groups.
constexpr double doubt = 0.1;

} // namespace

void PhraseModel::add(const Words &sentence) {
    Words words{sentenceStart};
    words.insert(words.end(), sentence.begin(), sentence.end());
    words.push_back(sentenceEnd);
    for (size_t size = 1; size <= counts_.size(); ++size)
        for (auto first = words.begin(); first + long(size) <= words.end(); ++first)
            counts_[size - 1][Words(first, first + long(size))] += 1;
}

void PhraseModel::add(const std::map<Words, double> &groups, double weight) {
    for (const auto &[group, count] : groups)
        counts_.at(group.size() - 1)[group] += count * weight;
}

std::string PhraseModel::arpa() const {
    std::map<Words, double> followers; // how often a group is followed by anything
    for (const auto &counts : counts_)
        for (const auto &[group, count] : counts)
            if (group.back() != sentenceStart)
                followers[Words(group.begin(), group.end() - 1)] += count;

    std::ostringstream text;
    text << "\\data\\\n";
    for (size_t size = 1; size <= counts_.size(); ++size)
        text << "ngram " << size << '=' << counts_[size - 1].size() << '\n';

    std::map<Words, double> probabilities; // of a group's last word after the others
    for (size_t size = 1; size <= counts_.size(); ++size) {
        text << "\n\\" << size << "-grams:\n";
        for (const auto &[group, count] : counts_[size - 1]) {
            const double total = followers[Words(group.begin(), group.end() - 1)];
            const double ofShorter = probabilities[Words(group.begin() + 1, group.end())];
            double &probability = probabilities[group];
            if (group.back() == sentenceStart)
                probability = 1e-99;
            else if (size == 1)
                probability = count / total;
            else
                probability = (count + doubt * ofShorter) / (total + doubt);

            text << std::log10(probability);
            for (const std::string &word : group)
                text << ' ' << word;
            if (size < counts_.size())
                text << ' ' << std::log10(doubt / (followers[group] + doubt));
            text << '\n';
        }
    }
    text << "\n\\end\\\n";
    return text.str();
}

} // namespace vebo
