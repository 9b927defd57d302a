#pragma once

#include <string>
#include <vector>

namespace vebo::sentences {

/// English sentences that the tables know, so that a recogniser expects what people say to Vebo:
/// so many of each, chosen by lot, but always the same. "{name}" stands for any name.
std::vector<std::string> examples(int ofEach);

} // namespace vebo::sentences
