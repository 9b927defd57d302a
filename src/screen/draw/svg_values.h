#pragma once

#include <optional>

#include <QColor>
#include <QTransform>

/// What stands in SVG's attributes.
namespace vebo::SVGValues {

/// "12", "12px". Nothing for any other unit.
std::optional<double> length(QStringView text);

/// "#f80", "rgb(50%, 0, 0)", "teal", always opaque. Nothing for no paint, and for a gradient.
std::optional<QColor> color(QStringView text);

/// "translate(10, 0) scale(2)". What makes no sense changes nothing.
QTransform transform(QStringView list);

} // namespace vebo::SVGValues
