/*
 * Turns a polite Italian verb form into the orders it may stand for, by swapping its ending for
 * those in a table.
 */
#include "language/sentences/polite_verbs.h"

namespace vebo::sentences {

namespace {

struct Ending {
    std::string_view polite, order;
};

constexpr Ending endings[] = {
    {"eresti", "a"}, {"eresti", "i"}, {"iresti", "i"}, {"armi", "a"}, {"ermi", "i"},
    {"irmi", "i"},   {"urre", "uci"}, {"urmi", "uci"}, {"iamo", "a"}, {"iamo", "i"},
    {"are", "a"},    {"iere", "i"},   {"ere", "i"},    {"ire", "i"},  {"ami", "a"},
    {"imi", "i"},    {"chi", "ca"},   {"ghi", "ga"},   {"i", "a"},    {"i", "ia"},
};

} // namespace

QVarLengthArray<std::string, 8> ordersBehind(std::string_view verb) {
    QVarLengthArray<std::string, 8> orders;
    for (const auto &[polite, order] : endings) {
        // At least two letters must remain before the ending. "abbassare" gives "abbassa" and
        // "abbassami"; "svegli" fits two rows and gives "svegla" beside "sveglia".
        if (verb.size() < polite.size() + 2 || !verb.ends_with(polite))
            continue;
        const std::string word =
            std::string(verb.substr(0, verb.size() - polite.size())).append(order);
        orders.append(word);
        orders.append(word + "mi"); // "mi svegli alle 7"
    }
    return orders;
}

} // namespace vebo::sentences
