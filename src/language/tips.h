#pragma once

#include <QStringView>

/// What people ask about Vebo itself.
namespace vebo::Tips {

bool isCapabilityQuestion(QStringView text);
/// "quit", "how do I close Vebo?"
bool asksForTheEnd(QStringView text);

} // namespace vebo::Tips
