#pragma once

#include <QStringView>

namespace vebo::EasyGate {

/// Whether a request looks like a simple action, which a quick local model can carry out.
bool mightBeEasy(QStringView text);

} // namespace vebo::EasyGate
