/*
 * Looks for a drawn frame by walking from the words' box to the nearest change in brightness. It
 * goes left and right at half height, then up and down at both ends of the words, and the
 * distances decide.
 */
#include "screen/perceive/drawn_button.h"

#include <algorithm>

namespace vebo {

/// How far it is from there to the next edge, or more than `furthest`.
static int distanceToEdge(const QImage &picture, QPoint from, QPoint step, int furthest) {
    constexpr int faintest = 4; // a shade is no edge
    // The picture's border counts as an edge, and is checked before the pixel beyond it would be
    // read.
    for (int distance = 1; distance <= furthest; ++distance, from += step)
        if (!picture.valid(from + step) ||
            std::abs(qGray(picture.pixel(from)) - qGray(picture.pixel(from + step))) > faintest)
            return distance;
    return furthest + 1;
}

bool isButtonAround(const QRect &words, const QImage &picture) {
    constexpr int margin = 2; // the letters' own edges
    const QRect place = words.adjusted(-margin, -margin, margin, margin);
    if (!picture.rect().contains(place))
        return false;
    // Words of 100 by 20 pixels may have an edge up to 120 away at the sides, and 40 above and
    // below.
    const int tallest = 2 * words.height(), widest = std::max(6 * words.height(), words.width());
    const auto distance = [&](int x, int y, QPoint step, int furthest) {
        return distanceToEdge(picture, {x, y}, step, furthest);
    };
    const int middle = place.center().y();
    const int left = distance(place.left(), middle, {-1, 0}, widest);
    const int right = distance(place.right(), middle, {1, 0}, widest);
    const auto isClosed = [&](int x) {
        return distance(x, place.top(), {0, -1}, tallest) <= tallest &&
               distance(x, place.bottom(), {0, 1}, tallest) <= tallest;
    };
    // With that height, 30 on the left and 48 on the right still count as centred; 30 and 51
    // don't.
    return std::max(left, right) <= widest && std::abs(left - right) <= words.height() &&
           isClosed(place.left()) && isClosed(place.right());
}

} // namespace vebo
