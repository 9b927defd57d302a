#pragma once

#include <optional>

#include <QStringList>

/// The things that Vebo can draw with a pen, each known by the name of its silhouette.
namespace vebo::DrawingSubjects {

/// The first that the text names. A plural counts only when no word fits exactly.
std::optional<QString> symbol(const QString &text);

/// The words for it: "a house" of "a house with a tree".
std::optional<QString> named(const QString &text);

/// How many of it: 3 of "tre gatti", 1 of "a house with 2 trees" or "a five-pointed star".
int count(const QString &text);

/// All of them, sorted.
QStringList symbols();

} // namespace vebo::DrawingSubjects
