#pragma once

#include <QImage>
#include <QPolygonF>

/// From a silhouette to the lines that a pen draws round it. For any thread.
namespace vebo::SymbolTracer {

/// In the unit square, from its top left corner. None for a name without a silhouette.
QList<QPolygonF> strokes(const QString &symbol);

/// The outlines of what is opaque and of its holes, each before those that lie inside it.
QList<QPolygonF> trace(const QImage &picture);

} // namespace vebo::SymbolTracer
