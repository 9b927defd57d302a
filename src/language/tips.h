#pragma once

#include <QStringView>

namespace vebo::Tips {

/// Whether the user asks what Vebo can do.
bool isCapabilityQuestion(QStringView text);

} // namespace vebo::Tips
