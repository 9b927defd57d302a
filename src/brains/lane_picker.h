#pragma once

#include <QStringView>

#include "model/providers/lane.h"

namespace vebo::LanePicker {

/// The lane of an ordinary request: `think` for code, several steps or many words, else `quick`.
Lane lane(QStringView text, bool coding);

} // namespace vebo::LanePicker
