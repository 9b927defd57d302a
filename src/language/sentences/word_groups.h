#pragma once

#include <map>
#include <string>
#include <vector>

namespace vebo::sentences {

/// Up to three neighbouring words, and how often they are said.
using WordGroups = std::map<std::vector<std::string>, double>;

/// Those of the English sentences that the tables know, for a recogniser that shall expect what
/// people say to Vebo. Behind each way to call it a sentence of the tables counts once, shared out
/// among its forms, most of it for the short ones. "<s>" and "</s>" stand around it all.
WordGroups groupsInSentences(const std::vector<std::vector<std::string>> &calls);

} // namespace vebo::sentences
