#pragma once

#include <QString>

namespace vebo {

/// Puts it on the clipboard for the user to paste, whichever program is in front.
void copyText(const QString &text);

} // namespace vebo
