#include "ui/panel/liquid_outline.h"

#include <cmath>

#include <QImage>
#include <QPainter>

#include "ui/kit/after_painter.h"
#include "ui/kit/continuous_rectangle.h"

namespace vebo {

namespace {

constexpr double cell = 2;  // points
constexpr double room = 20; // points around the parts, where the blur fades out
constexpr float half = 127.5f;

constexpr int reach = 9; // cells to each side that a blur of 6 points takes in
const std::array<float, 2 * reach + 1> weights = [] {
    std::array<float, 2 * reach + 1> result{};
    for (int i = -reach; i <= reach; ++i)
        result[i + reach] = float(std::exp(-i * i / 18.) / 7.50886);
    return result;
}();

/// Blurs each of the `width` columns of a picture stored row by row.
void blurDown(const std::vector<float> &from, std::vector<float> &to, int width, int height) {
    std::ranges::fill(to, 0.f);
    for (int y = 0; y < height; ++y)
        for (int i = -reach; i <= reach; ++i) {
            const float weight = weights[i + reach];
            const float *source = &from[std::clamp(y + i, 0, height - 1) * width];
            float *target = &to[y * width];
            for (int x = 0; x < width; ++x)
                target[x] += weight * source[x];
        }
}

} // namespace

QPainterPath LiquidOutline::trace(NotchLayout layout) {
    const double hanging =
        std::max(layout.wingSize.height(), layout.dripTop + layout.dripSize.height());
    fold_ = hanging + 24;
    const double lowerCorners = layout.bodySize.height() - 1.3 * layout.bottomRadius - 24;
    cut_ = std::max(0., std::floor(lowerCorners - fold_));
    layout.bodySize.rheight() -= cut_;

    const double halfWidth =
        std::max({layout.bodySize.width() / 2 + layout.shoulders,
                  layout.wingSpread + layout.wingSize.width() / 2, layout.dripSize.width() / 2});
    const double height = std::max(layout.bodySize.height(), hanging);
    columns_ = 2 * int(std::ceil((halfWidth + room) / cell));
    rows_ = int(std::ceil((room + height + room) / cell));
    drawParts(layout);
    blur();
    return followEdge();
}

void LiquidOutline::drawParts(const NotchLayout &layout) {
    const auto [body, wing, drip] = std::tuple(layout.bodySize, layout.wingSize, layout.dripSize);
    const double above =
        40; // the body begins above the screen, so that its upper corners don't show
    QPainterPath parts;
    parts.setFillRule(Qt::WindingFill);
    // This bar ends just above the screen and draws the body's top out into its shoulders.
    const double bar = body.width() + 2 * layout.shoulders;
    parts.addRect(-bar / 2, -above, bar, above - 2);
    parts.addPath(continuousRectangle(
        {-body.width() / 2, -above, body.width(), body.height() + above}, layout.bottomRadius));
    for (const int side : {-1, 1})
        parts.addPath(continuousRectangle(
            {QPointF(side * layout.wingSpread - wing.width() / 2, 0), wing}, wing.height() / 2));
    parts.addPath(continuousRectangle({QPointF(-drip.width() / 2, layout.dripTop), drip},
                                      std::min(drip.height() / 2, 18.)));

    pixels_.assign(size_t(columns_) * rows_, 0);
    // Opaque colour on this format: anything else is handed to other threads, which takes longer.
    QImage picture(reinterpret_cast<uchar *>(pixels_.data()), columns_, rows_,
                   columns_ * int(sizeof(QRgb)), QImage::Format_ARGB32_Premultiplied);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(1 / cell, 1 / cell);
    painter.translate(columns_ / 2 * cell, room);
    painter.fillPath(parts, Qt::black);
    painter.end();
    afterPainter();
}

void LiquidOutline::blur() {
    brightness_.resize(pixels_.size());
    scratch_.resize(pixels_.size());
    std::ranges::transform(pixels_, brightness_.begin(),
                           [](QRgb pixel) { return float(qAlpha(pixel)); });
    blurDown(brightness_, scratch_, columns_, rows_);
    for (int x = 0; x < columns_; ++x)
        for (int y = 0; y < rows_; ++y)
            brightness_[x * rows_ + y] = scratch_[y * columns_ + x];
    scratch_.swap(brightness_);
    blurDown(scratch_, brightness_, rows_, columns_);
}

/// Each cell's centre is a corner of four squares. Where the edge of the shape crosses such a
/// square, it enters by one of its sides and leaves by another; put together, these steps are
/// rings.
QPainterPath LiquidOutline::followEdge() {
    for (int x = 0; x < columns_; ++x)
        brightness_[x * rows_] = 0; // closes the outline above the screen

    // The side from cell n to the next column has the number 2n, the one to the next row 2n + 1.
    const auto isInside = [this](int n) { return brightness_[n] > half; };
    next_.assign(brightness_.size() * 2, -1);
    std::vector<int> starts;
    for (int x = 0; x + 1 < columns_; ++x)
        for (int y = 0; y + 1 < rows_; ++y) {
            const int n = x * rows_ + y;
            const std::array corners{isInside(n), isInside(n + rows_), isInside(n + rows_ + 1),
                                     isInside(n + 1)};
            if (corners[0] == corners[1] && corners[1] == corners[2] && corners[2] == corners[3])
                continue; // nearly all
            const std::array sides{2 * n, 2 * (n + rows_) + 1, 2 * (n + 1), 2 * n + 1};
            for (int i = 0; i < 4; ++i) {
                if (!corners[i] || corners[(i + 1) % 4])
                    continue;
                int entry = (i + 3) % 4;
                while (corners[entry])
                    entry = (entry + 3) % 4;
                next_[sides[i]] = sides[entry];
                starts.push_back(sides[i]);
            }
        }

    const auto crossing = [this](int side) {
        const int from = side / 2;
        const bool isDown = side % 2;
        const int to = isDown ? from + 1 : from + rows_;
        const double way = (half - brightness_[from]) / (brightness_[to] - brightness_[from]);
        const double x = from / rows_ + 0.5 + (isDown ? 0 : way);
        const double y = (from % rows_ + 0.5 + (isDown ? way : 0)) * cell - room;
        return QPointF((x - columns_ / 2) * cell, y > fold_ ? y + cut_ : y);
    };
    QPainterPath outline;
    for (const int start : starts) {
        QPolygonF ring;
        for (int side = start; next_[side] >= 0; side = std::exchange(next_[side], -1))
            ring << crossing(side);
        if (!ring.isEmpty()) {
            outline.addPolygon(ring);
            outline.closeSubpath();
        }
    }
    return outline;
}

} // namespace vebo
