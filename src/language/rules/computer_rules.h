#pragma once

#include <optional>

#include "language/words.h"
#include "model/deeds/values.h"

/// Settings panes, folders, windows and the browser.
namespace vebo::ComputerRules {

/// "wifi" for "apri le impostazioni del wifi"
std::optional<QString> settingsPane(const Words &words);
std::optional<BrowserAction> browser(const Words &words);
/// "apri i documenti"
std::optional<FolderKind> folder(const Words &words);
/// "metti la finestra a sinistra"
std::optional<WindowAction> window(const Words &words);

} // namespace vebo::ComputerRules
