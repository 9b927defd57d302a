#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

namespace vebo {

/// Counts which words follow each other in some sentences, and writes that down as an ARPA language
/// model, the form that recognisers read.
class PhraseModel {
public:
    using Words = std::vector<std::string>;

    void add(const Words &sentence);
    /// What has been counted elsewhere: groups of up to three words, with "<s>" and "</s>".
    void add(const std::map<Words, double> &groups, double weight);
    std::string arpa() const;

private:
    /// How often each group of one, two and three words occurs.
    std::array<std::map<Words, double>, 3> counts_;
};

} // namespace vebo
