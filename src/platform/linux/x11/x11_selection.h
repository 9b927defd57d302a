#pragma once

#include <QMap>

#include "base/clock.h"

/// What another program has copied ("CLIPBOARD") or marked ("PRIMARY"). Its owner must answer,
/// which may take long or never happen, so these functions are for a thread of their own.
namespace vebo::X11Selection {

/// The data of each MIME type that it offers. Text is there once, in UTF-8, as "text/plain".
QMap<QString, QByteArray> readAll(const char *selection);

/// Empty when it holds no text.
QString readText(const char *selection);

} // namespace vebo::X11Selection
