#pragma once

#include <optional>

#include <QJsonObject>

#include "model/app_model.h"

class QQuickWindow;

/// Pictures of Vebo's windows for developers, written into the folder that VEBO_SNAPSHOT_DIR names.
namespace vebo::DebugSnapshot {

std::optional<QString> directory();

/// Writes NAME.png and, for tests and people alike, NAME.json: what stands where. Nothing happens
/// without a folder.
void save(QQuickWindow &window, const AppModel &model, const QString &name);

/// {"phase", "page", "items": [{"name", "x", "y", "width", "height", "text", "color", "opacity",
/// "visible"}]}, with every item that has a name. Repeated ones have their index in it.
QJsonObject describe(const QQuickWindow &window, const AppModel &model);

} // namespace vebo::DebugSnapshot
