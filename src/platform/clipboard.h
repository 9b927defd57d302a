#pragma once

#include <QString>

namespace vebo {

/// Puts it on the clipboard for the user to paste, whichever program is in front.
void copyText(const QString &text);

/// What a program has put there ends with it, unless the desktop keeps it. Called at the very end,
/// this starts another Vebo with the option, which holds it until something else is copied.
void leaveClipboard();
inline constexpr char keepClipboardOption[] = "--keep-clipboard";
/// All that the other one does.
int keepClipboard();

} // namespace vebo
