#pragma once

#include <optional>

#include <QKeyCombination>
#include <QString>

/// Keys that a model asks for. It may have learnt those of other systems: "cmd" is Control here.
namespace vebo::KeyCombo {

/// "ctrl+shift+s", "⌘⇧s", "alt-f4". Nothing for a key that models may not press.
std::optional<QKeyCombination> parse(const QString &text);

/// "Ctrl+Shift+S".
QString symbol(QKeyCombination keys);

/// Whether they are among these: "F5 Ctrl+R"
bool isOneOf(QKeyCombination keys, const char *symbols);

} // namespace vebo::KeyCombo
