/*
 * Tells what has changed between two pictures by the brightness of their pixels. Motion is fed a
 * series of pictures first and remembers which cells of 16 by 16 pixels keep changing; the search
 * for a change then passes over those. Whether a thing is still the same is decided by that
 * search, and where it finds something, by comparing the shapes that stand out from their ground.
 * Pictures are brought to one 32-bit format before their lines are compared as raw memory.
 */
#include "screen/perceive/picture_change.h"

#include <algorithm>
#include <cstring>

namespace vebo {

namespace {

constexpr int cellSide = 16;
// A change no wider than this is taken for a blinking text cursor and not reported, however tall
// it is.
constexpr int widestCursor = 3;

// Reads four bytes for each pixel, so the picture must have gone through inColors first; y isn't
// checked.
const QRgb *lineOf(const QImage &picture, int y) {
    return reinterpret_cast<const QRgb *>(picture.constScanLine(y));
}

QImage inColors(const QImage &picture) {
    return picture.convertToFormat(QImage::Format_RGB32);
}

// Colours of equal brightness don't differ here: a red of 255 and a green of 175 both have a gray
// of 87.
int difference(QRgb one, QRgb other) {
    return std::abs(qGray(one) - qGray(other));
}

/// Calls back for each pixel that differs by more than that. Most lines don't differ at all.
void forEachChange(const QImage &one, const QImage &other, const QRect &within, int faintest,
                   const auto &call) {
    // Cut to both pictures, since lines are read without any check and the two may differ in size.
    const QRect part = within & one.rect() & other.rect();
    if (part.isEmpty())
        return;
    for (int y = part.top(); y <= part.bottom(); ++y) {
        const QRgb *const left = lineOf(one, y);
        const QRgb *const right = lineOf(other, y);
        if (std::memcmp(left + part.left(), right + part.left(),
                        size_t(part.width()) * sizeof(QRgb)) == 0)
            continue;
        for (int x = part.left(); x <= part.right(); ++x)
            if (left[x] != right[x] && difference(left[x], right[x]) > faintest)
                call(x, y);
    }
}

/// What stands out from the ground of a place, whatever its colours.
class Ink {
public:
    Ink(const QImage &picture, const QRect &place)
        : place_(place) {
        std::array<int, 256> counts{};
        forEachPixel([&](int x, int y) { ++counts[qGray(lineOf(picture, y)[x])]; });
        // The commonest gray is taken for the ground; of equally common ones, the darkest.
        ground = int(std::ranges::max_element(counts) - counts.begin());
        int strongest = 0;
        forEachPixel([&](int x, int y) {
            strongest = std::max(strongest, std::abs(qGray(lineOf(picture, y)[x]) - ground));
        });
        constexpr int faintest = 30;
        forEachPixel([&](int x, int y) {
            const int strength = std::abs(qGray(lineOf(picture, y)[x]) - ground);
            // Half of the strongest contrast keeps the blurred edges of letters out. Black on
            // white has a ground of 255 and a limit of 127, so grays up to 127 are dots. The floor
            // of 30 leaves a place with only faint shades without any dot.
            dots_.push_back(strength > std::max(strongest / 2, faintest));
        });
    }

    int ground = 0;

    bool isEmpty() const { return std::ranges::find(dots_, true) == dots_.end(); }
    /// How many of its dots the other has not, not even beside them.
    int missingIn(const Ink &other) const {
        int missing = 0;
        for (int y = 0; y < place_.height(); ++y)
            for (int x = 0; x < place_.width(); ++x)
                missing += at(x, y) && !other.isNear(x, y);
        return missing;
    }

private:
    void forEachPixel(const auto &call) const {
        for (int y = place_.top(); y <= place_.bottom(); ++y)
            for (int x = place_.left(); x <= place_.right(); ++x)
                call(x, y);
    }
    // Beyond the edge there is no dot, which lets isNear ask around a corner. The index relies on
    // the dots having been added row by row.
    bool at(int x, int y) const {
        return x >= 0 && y >= 0 && x < place_.width() && y < place_.height() &&
               dots_[size_t(y) * size_t(place_.width()) + size_t(x)];
    }
    bool isNear(int x, int y) const {
        for (int down = -1; down <= 1; ++down)
            for (int right = -1; right <= 1; ++right)
                if (at(x + right, y + down))
                    return true;
        return false;
    }

    QRect place_;
    std::vector<bool> dots_;
};

} // namespace

void Motion::add(const QImage &picture) {
    const QImage next = inColors(picture);
    const QImage last = std::exchange(last_, next);
    // True for the first picture and whenever the size changes: the old cells no longer fit, so
    // the counting starts anew.
    if (last.size() != next.size()) {
        columns_ = (next.width() + cellSide - 1) / cellSide;
        // Rounded up, so that a strip at the edge has cells too: a width of 1366 gives 86 columns,
        // the last one partly filled.
        changes_.assign(size_t(columns_) * size_t((next.height() + cellSide - 1) / cellSide), 0);
        pictures_ = 1;
        return;
    }
    ++pictures_;
    // Notes a cell once for each picture, however many of its pixels differ.
    std::vector<bool> changed(changes_.size());
    constexpr int faintest = 16;
    forEachChange(last, next, next.rect(), faintest, [&](int x, int y) {
        changed[size_t(y / cellSide) * size_t(columns_) + size_t(x / cellSide)] = true;
    });
    for (size_t cell = 0; cell < changed.size(); ++cell)
        changes_[cell] += changed[cell];
}

/// What has come up once, and then stays, doesn't move.
bool Motion::isAt(int x, int y) const {
    // A column too far right would otherwise be looked up as a cell of the next row. Without
    // pictures nothing moves.
    if (columns_ == 0 || x / cellSide >= columns_)
        return false;
    const size_t cell = size_t(y / cellSide) * size_t(columns_) + size_t(x / cellSide);
    // Half of the pictures, but at least two changes: after 8 pictures a cell needs 4, after 3 it
    // needs 2, and after only 2 none can have enough.
    return cell < changes_.size() && changes_[cell] >= std::max(pictures_ / 2, 2);
}

std::optional<QRect> PictureChange::find(const QImage &before, const QImage &now,
                                         const QRect &within, const Motion &motion, int faintest) {
    // Begins inside out, so that the first pixel sets all four edges. If none comes, the width is
    // negative and nothing is reported.
    int left = now.width(), top = now.height(), right = -1, bottom = -1;
    forEachChange(inColors(before), inColors(now), within, faintest, [&](int x, int y) {
        if (motion.isAt(x, y))
            return;
        left = std::min(left, x);
        right = std::max(right, x);
        top = std::min(top, y);
        bottom = std::max(bottom, y);
    });
    const QRect changed(QPoint(left, top), QPoint(right, bottom));
    return changed.width() > widestCursor ? std::optional(changed) : std::nullopt;
}

bool PictureChange::hasLineAlong(const QPolygonF &points, const QImage &before, const QImage &now) {
    constexpr double beside = 40; // farther than most pens are thick
    const QImage old = inColors(before), current = inColors(now);
    const auto isInked = [&](QPointF point) {
        bool isInked = false;
        // A change anywhere in the 9 by 9 pixels around the point is enough, as a drawn line may
        // run slightly beside it.
        forEachChange(old, current, QRect(point.toPoint() - QPoint(4, 4), QSize(9, 9)), 16,
                      [&](int, int) { isInked = true; });
        return isInked;
    };
    int on = 0, off = 0;
    for (qsizetype index = 1; index < points.size(); ++index) {
        const QLineF step(points[index - 1], points[index]);
        const QPointF aside =
            step.isNull() ? QPointF(beside, 0) : step.normalVector().unitVector().p2() - step.p1();
        on += isInked(step.p2());
        off += isInked(step.p2() + aside * beside) + isInked(step.p2() - aside * beside);
    }
    // More than 60 percent of the steps must be inked, and the places beside them clearly less
    // often. Of 10 steps, 7 inked ones pass with up to 9 changes beside them; a filled area with
    // 10 and 20 fails. Fewer than two points give no line.
    return on * 10 > 6 * (points.size() - 1) && 3 * off < 4 * on;
}

bool PictureChange::isSameThing(const QImage &before, const QImage &now, const QRect &place,
                                const Motion &motion, Pointer pointer, const QRect &whole) {
    constexpr int faintest = 40;
    const QRect part = place & before.rect() & now.rect();
    if (part.isEmpty())
        return false;
    // Nothing has changed but what moves, is narrow or differs by 40 at most, so the shapes
    // needn't be compared.
    if (!find(before, now, part, motion, faintest))
        return true;
    const Ink old(inColors(before), part);
    const Ink ink(inColors(now), part);
    constexpr int mostStray = 2;
    // Blank before, so this part proves nothing: it must still be blank, and the whole decides.
    // The inner call gets no whole of its own, which ends the recursion after one round.
    if (pointer == Pointer::there && old.isEmpty())
        return ink.isEmpty() && !whole.isEmpty() &&
               isSameThing(before, now, whole, motion, pointer);
    // Only lost dots count under the pointer, since an added line or frame is allowed there.
    if (pointer == Pointer::there)
        return old.missingIn(ink) <= mostStray;
    // Elsewhere the shape may differ in no direction, and the ground must have become lighter or
    // darker. Other changes on the same ground mean another thing.
    const bool hasLitUp = std::abs(old.ground - ink.ground) > 8;
    return hasLitUp && !old.isEmpty() && old.missingIn(ink) + ink.missingIn(old) <= mostStray;
}

} // namespace vebo
