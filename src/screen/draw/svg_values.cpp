/*
 * Turns the text of SVG attributes into numbers, colours and transforms. length() also reads the
 * parts of rgb(), and transform() splits a list into steps that step() builds one by one. What
 * can't be read ends as no value or as an identity transform, not as an error.
 */
#include "screen/draw/svg_values.h"

#include <QRegularExpression>
#include <QtMath>

#include "screen/draw/number_scanner.h"

namespace vebo::SVGValues {

namespace {

std::optional<QColor> rgbColor(const QString &arguments) {
    static const QRegularExpression between("[,) ]");
    QList<int> parts;
    // The first three parts count, so an opacity is ignored. 50% becomes 127, and a part that is
    // no number is left out, which makes the count fail below.
    for (QString part : arguments.split(between, Qt::SkipEmptyParts).mid(0, 3)) {
        const bool isPercent = part.endsWith('%');
        if (const auto number = length(part.remove('%')))
            parts += int(std::clamp(isPercent ? *number * 255 / 100 : *number, 0.0, 255.0));
    }
    return parts.size() == 3 ? std::optional(QColor(parts[0], parts[1], parts[2])) : std::nullopt;
}

QTransform step(QStringView name, const QList<double> &n) {
    if (n.isEmpty())
        return {};
    if (name == u"translate")
        return QTransform::fromTranslate(n[0], n.value(1));
    if (name == u"scale")
        return QTransform::fromScale(n[0], n.value(1, n[0]));
    if (name == u"rotate") {
        const QPointF center = n.size() >= 3 ? QPointF(n[1], n[2]) : QPointF();
        // Qt applies the last call first: the centre moves to the origin, the turn happens there,
        // and the centre moves back.
        return QTransform()
            .translate(center.x(), center.y())
            .rotate(n[0])
            .translate(-center.x(), -center.y());
    }
    if (name == u"matrix" && n.size() == 6)
        return {n[0], n[1], n[2], n[3], n[4], n[5]};
    if (name == u"skewX")
        return QTransform().shear(std::tan(qDegreesToRadians(n[0])), 0);
    if (name == u"skewY")
        return QTransform().shear(0, std::tan(qDegreesToRadians(n[0])));
    return {};
}

} // namespace

std::optional<double> length(QStringView text) {
    bool isNumber = false;
    const double number = text.toString().remove("px").toDouble(&isNumber);
    return isNumber && std::isfinite(number) ? std::optional(number) : std::nullopt;
}

std::optional<QColor> color(QStringView text) {
    const QString value = text.trimmed().toString().toLower();
    if (value == "currentcolor")
        return QColor(Qt::black);
    if (value.startsWith("rgb"))
        return rgbColor(value.section('(', 1));
    // Qt would take the first two of eight digits for the opacity, and SVG has it last.
    const QColor found = QColor::fromString(value.startsWith('#') ? value.left(7) : value);
    return found.isValid() && found.alpha() > 0 ? std::optional(found) : std::nullopt;
}

QTransform transform(QStringView list) {
    QTransform all;
    while (true) {
        const qsizetype open = list.indexOf('('), close = list.indexOf(')', open + 1);
        if (open < 0 || close < 0)
            return all;
        const QString name = list.first(open).toString().remove(',').trimmed();
        // Multiplied from the left because the rightmost step acts first: under translate(10, 0)
        // scale(2) the point x = 1 becomes 2 and then 12.
        all = step(name, NumberScanner(list.first(close).sliced(open + 1)).numbers()) * all;
        list = list.sliced(close + 1);
    }
}

} // namespace vebo::SVGValues
