/*
 * Tells from two pictures of a line whether a typed letter is readable, masked or absent.
 * lookAtTyped finds what has changed, turns it into white ink on black, cuts out the first sign
 * and rules out a mere cursor. The rest is compared with the letter, a dot and a star, each drawn
 * in three font families, and the nearest decides.
 */
#include "screen/perceive/typed_letter.h"

#include <cmath>

#include <QFont>
#include <QPainter>
#include <QPainterPath>

#include "screen/perceive/picture_change.h"

namespace vebo {

namespace {

constexpr int cursor = 2; // is so wide, or less

/// White on black, whatever the colours of the field.
QImage inkOf(const QImage &picture) {
    QImage ink = picture.convertToFormat(QImage::Format_Grayscale8);
    const auto forEach = [&](auto change) {
        for (int y = 0; y < ink.height(); ++y)
            for (uchar &dot : std::span(ink.scanLine(y), size_t(ink.width())))
                change(dot);
    };
    std::array<int, 256> counts{};
    forEach([&](uchar &dot) { ++counts[dot]; });
    // The commonest grey is the ground. With a ground of 240 and text of 40, a dot of 140 becomes
    // 100 * 255 / 200 = 127.
    const int ground = int(std::ranges::max_element(counts) - counts.begin());
    // Not 0, or a picture of a single colour would lead to a division by it.
    int strongest = 1;
    forEach([&](uchar &dot) { strongest = std::max(strongest, std::abs(dot - ground)); });
    forEach([&](uchar &dot) { dot = uchar(std::abs(dot - ground) * 255 / strongest); });
    return ink;
}

/// From the left, up to the first gap.
QRect firstSign(const QImage &ink) {
    QRect sign;
    for (int x = 0; x < ink.width(); ++x) {
        QRect column;
        for (int y = 0; y < ink.height(); ++y)
            if (ink.constScanLine(y)[x] > 90)
                column |= QRect(x, y, 1, 1);
        if (column.isEmpty() && !sign.isEmpty())
            break;
        sign |= column;
    }
    return sign;
}

/// Whether more than one thing has changed, one above the other.
bool isDivided(const QImage &before, const QImage &now, const QRect &changed) {
    constexpr int dotOfAnI = 3; // stands no farther above it
    int same = 0;
    for (int y = changed.top(); y <= changed.bottom() && same <= dotOfAnI; ++y) {
        const QRect line(changed.x(), y, changed.width(), 1);
        // Counts equal rows in a run: three may be the gap below the dot of an i, a fourth
        // divides.
        same = before.copy(line) == now.copy(line) ? same + 1 : 0;
    }
    return same > dotOfAnI;
}

/// How far the ink is from this shape, drawn in its place.
double distance(const QImage &ink, const QPainterPath &shape) {
    const QRectF outline = shape.boundingRect();
    QImage drawn(ink.size(), QImage::Format_Grayscale8);
    drawn.fill(0);
    QPainter painter(&drawn);
    painter.setRenderHint(QPainter::Antialiasing);
    // The last transform acts first: the outline goes to the origin and is then stretched to the
    // size of the ink.
    painter.scale(ink.width() / outline.width(), ink.height() / outline.height());
    painter.translate(-outline.topLeft());
    painter.fillPath(shape, Qt::white);
    painter.end();
    double sum = 0;
    for (int y = 0; y < ink.height(); ++y)
        for (int x = 0; x < ink.width(); ++x)
            sum += std::abs(ink.constScanLine(y)[x] - drawn.constScanLine(y)[x]) / 255.0;
    // Stretching hides the proportions, so they count separately: ink twice as wide for its height
    // as the shape adds ln 2 / 2, about 0.35.
    const double stretch =
        std::log(double(ink.width()) / ink.height() * outline.height() / outline.width());
    return sum / (ink.width() * ink.height()) + std::abs(stretch) / 2;
}

} // namespace

TypedLetter lookAtTyped(QChar letter, const QImage &before, const QImage &now) {
    constexpr int longest = 60; // else a list of finds has come up, too
    const auto changed = PictureChange::find(before, now, now.rect());
    if (!changed)
        return TypedLetter::hidden;
    // The ground is counted in the whole line before the cut, as in the changed part alone the
    // letter might prevail.
    const QImage ink = inkOf(now).copy(*changed);
    const QRect sign = firstSign(ink);
    if (changed->width() > longest || isDivided(before, now, *changed))
        return TypedLetter::unclear;
    // So narrow a sign looks like a cursor. If the letter is as narrow itself, nothing can be
    // told; any other letter isn't there.
    if (sign.height() > 3 * sign.width())
        return QString("iIl1jfrt").contains(letter) ? TypedLetter::unclear : TypedLetter::hidden;
    QImage seen = ink.copy(sign);
    const QImage end = ink.copy(sign.adjusted(sign.width() - cursor, 0, 0, 0));
    if (firstSign(end).height() == ink.height() && sign.width() > cursor) { // it touches the letter
        // The cursor also made the box too high, so a second look fits it to the letter alone.
        seen = ink.copy(sign.adjusted(0, 0, -cursor, 0));
        seen = seen.copy(firstSign(seen));
    }
    const auto nearest = [&](QChar sought) {
        double least = 10;
        for (const char *family : {"sans", "serif", "monospace"}) {
            QPainterPath shape;
            shape.addText(0, 0, QFont(family, 40), sought);
            least = std::min(least, distance(seen, shape));
        }
        return least;
    };
    // A tie counts as shown.
    return std::min(nearest(u'•'), nearest(u'*')) < nearest(letter) ? TypedLetter::masked
                                                                    : TypedLetter::shown;
}

} // namespace vebo
