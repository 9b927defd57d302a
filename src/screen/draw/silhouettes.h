#pragma once

#include <QPolygonF>

namespace vebo {

/// The lines that the pen draws for a symbol of `DrawingSubjects`, in the unit square from its top
/// left corner: outlines and holes, each before those that lie inside it. None for any other name.
/// `vebo-pages` puts all on one sheet.
QList<QPolygonF> silhouette(const QString &symbol);

} // namespace vebo
