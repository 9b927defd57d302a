#pragma once

#include "platform/linux/atspi/atspi_program.h"
#include "platform/ui_node.h"

namespace vebo::AtSpi {

/// See Accessibility::focused.
std::optional<std::vector<UINode>> findFocused(const Program &program);

/// See Accessibility::hasSelection.
std::optional<bool> findSelection(const Program &program);

} // namespace vebo::AtSpi
