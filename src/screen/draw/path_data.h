#pragma once

#include <QPolygonF>

/// The "d" of an SVG path.
namespace vebo::PathData {

struct Subpath {
    QPolygonF points; ///< two or more
    bool closed = false;

    bool operator==(const Subpath &) const = default;
};

/// Curves and arcs become short lines. Data that breaks off gives the subpaths that were complete.
QList<Subpath> flatten(QStringView data);

} // namespace vebo::PathData
