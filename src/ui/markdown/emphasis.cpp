#include "ui/markdown/emphasis.h"

#include <array>

namespace vebo::Markdown {

namespace {

/// Marks that could go both ways don't pair when their lengths add up to a multiple of three.
bool fits(const Mark &opening, const Mark &closing) {
    if (opening.sign != closing.sign)
        return false;
    const bool isAmbiguous = opening.closes || closing.opens;
    return !isAmbiguous || (opening.original + closing.original) % 3 != 0 ||
           (opening.original % 3 == 0 && closing.original % 3 == 0);
}

} // namespace

std::vector<Emphasized> pairMarks(std::span<Mark> marks) {
    std::vector<Emphasized> found;
    std::vector<size_t> open; // the marks before the current one that may still open
    // By the closing mark's kind, before where there is nothing to find for it.
    std::array<std::array<size_t, 6>, 3> bottoms{};
    for (size_t index = 0; index < marks.size(); ++index) {
        Mark &closing = marks[index];
        while (closing.closes && closing.length > 0) {
            const size_t sign = closing.sign == '*' ? 0 : closing.sign == '_' ? 1 : 2;
            size_t &bottom = bottoms[sign][size_t(closing.original % 3 + (closing.opens ? 3 : 0))];
            size_t count = open.size();
            while (count > 0 && open[count - 1] >= bottom && !fits(marks[open[count - 1]], closing))
                --count;
            if (count == 0 || open[count - 1] < bottom) {
                bottom = index;
                break;
            }
            Mark &opening = marks[open[count - 1]];
            const qsizetype used = std::min({opening.length, closing.length, qsizetype(2)});
            using enum Emphasized::Kind;
            found.push_back({closing.sign == '~' ? struck
                             : used == 2         ? strong
                                                 : emphasis,
                             opening.piece + 1, closing.piece});
            opening.length -= used;
            closing.length -= used;
            open.resize(opening.length > 0 ? count : count - 1);
        }
        if (closing.opens && closing.length > 0)
            open.push_back(index);
    }
    return found;
}

} // namespace vebo::Markdown
