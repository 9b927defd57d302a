/*
 * Evaluates arbitrary bytes as a calculation and aborts if a result is not finite or is formatted
 * as an empty text.
 */
#include "language/calculator.h"

#include <cmath>

using namespace vebo;

extern "C" int LLVMFuzzerTestOneInput(const char *data, size_t size) {
    const auto value = Calculator::evaluate(QString::fromUtf8(data, qsizetype(size)));
    if (value &&
        (!std::isfinite(*value) || Calculator::format(*value, Language::italian).isEmpty()))
        std::abort();
    return 0;
}
