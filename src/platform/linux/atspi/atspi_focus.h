#pragma once

#include "platform/accessibility.h"
#include "platform/linux/atspi/atspi_program.h"

namespace vebo::AtSpi {

/// See Accessibility::focused.
std::optional<std::vector<UINode>> findFocused(const Program &program);

/// See Accessibility::marked.
std::optional<Accessibility::Marked> findMarked(const Program &program);

} // namespace vebo::AtSpi
