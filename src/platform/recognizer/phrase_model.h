#pragma once

#include <string>
#include <vector>

#include "language/sentences/word_groups.h"

namespace vebo {

/// Counts which words follow each other in some sentences, and writes that down as an ARPA language
/// model, the form that recognisers read.
class PhraseModel {
public:
    /// Its words have a space between them.
    void add(const std::string &sentence, double often = 1);
    /// What has been counted elsewhere.
    void add(const sentences::WordGroups &groups, double weight);
    std::vector<std::string> words() const;
    std::string arpa() const;

private:
    sentences::WordGroups counts_;
};

} // namespace vebo
