#pragma once

#include <optional>

#include <QColor>
#include <QStringView>

/// Changes shown line by line.
namespace vebo::DiffText {

/// The colour of an added or a removed line, by its first sign; none for any other.
std::optional<QColor> color(QStringView line);

} // namespace vebo::DiffText
