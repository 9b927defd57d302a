#pragma once

#include "platform/accessibility.h"
#include "platform/linux/atspi/atspi_program.h"

namespace vebo::AtSpi {

/// See Accessibility::read.
std::vector<UINode> readTree(const Program &program, const Accessibility::Scope &scope);

} // namespace vebo::AtSpi
