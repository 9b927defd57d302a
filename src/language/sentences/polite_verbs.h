#pragma once

#include <string>

#include <QVarLengthArray>

namespace vebo::sentences {

/// Italian is polite with other forms of the verb than the patterns have: what "abbassare" in "puoi
/// abbassare il volume" and "abbassi" in "mi abbassi il volume" may be as an order.
QVarLengthArray<std::string, 8> ordersBehind(std::string_view verb);

} // namespace vebo::sentences
