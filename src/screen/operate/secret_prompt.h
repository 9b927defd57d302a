#pragma once

#include <QPointF>

#include "screen/operate/keyboard_focus.h"

/// Keeps Vebo from typing where a password is asked for.
namespace vebo::SecretPrompt {

std::unexpected<Error> refusal();

/// Of a terminal: what it told last, and asks now.
Task<QString> lastLine(Perception &eyes, KeyboardFocus focus);

/// Error::Code::refused: it is a password's place, or may be. Error::Code::unavailable: it can't be
/// known before something has been clicked. `clicked` is where Vebo has clicked last in that
/// window.
Task<Result<>> check(Perception &eyes, KeyboardFocus focus, std::optional<QPointF> clicked);

} // namespace vebo::SecretPrompt
