#pragma once

#include "ui/markdown/flow_paragraph.h"

namespace vebo {

/// The start of a plain paragraph that fits on so many lines of this width, with an ellipsis when
/// there is more.
FlowParagraph firstLines(FlowParagraph paragraph, double width, int count);

} // namespace vebo
