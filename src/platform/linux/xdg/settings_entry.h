#pragma once

#include <QString>

namespace vebo {

/// The path of the desktop entry that opens this page of the desktop's settings, or all of them
/// where there is no such page; empty when this desktop has no settings program.
QString settingsEntry(const QString &page);

} // namespace vebo
