#pragma once

#include <QStringView>

#include "model/providers/lane.h"

namespace vebo::LanePicker {

/// The lane of an ordinary request: `think` for code, several steps or many words, else `quick`.
Lane lane(QStringView text, bool coding);
/// Whether a request looks like a simple action, which a quick local model can carry out.
bool mightBeEasy(QStringView text);

} // namespace vebo::LanePicker
