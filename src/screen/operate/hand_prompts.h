#pragma once

#include "screen/operate/hand_history.h"
#include "screen/perceive/screen_look.h"

/// What the model that works the computer is told.
namespace vebo::HandPrompts {

QString system();
QString request(const QString &goal, const HandHistory &history, const ScreenLook &look);
/// Follows the request when the reply to it, or this part of it, couldn't be read.
QString onceMore(const QString &unclear);

} // namespace vebo::HandPrompts
