#pragma once

#include "platform/text_recognizer.h"
#include "platform/ui_node.h"

/// Some programs describe the hidden pages of a notebook as if they were shown. All lie in one
/// place, and the words that can be read there tell which is on show.
namespace vebo::HiddenPages {

bool mayBeIn(const std::vector<UINode> &windows);
void remove(std::vector<UINode> &windows, const QList<TextBox> &read);

} // namespace vebo::HiddenPages
