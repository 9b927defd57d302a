#pragma once

#include <QString>

/// What models are asked for a drawing.
namespace vebo::ArtPrompt {

QString draw(const QString &subject);
QString refine(const QString &svg, const QString &subject, const QString &feedback);

/// For the pen: which of the silhouettes comes nearest, and where on the screen to draw it.
QString closestSymbol(const QString &subject, const QStringList &symbols);
QString canvas();

} // namespace vebo::ArtPrompt
