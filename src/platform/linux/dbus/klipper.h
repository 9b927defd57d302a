#pragma once

#include "base/clock.h"
#include "platform/text_bridge.h"

/// Plasma's history of the clipboard. On Wayland it is the only way to what its programs copy.
namespace vebo::Klipper {

/// Empty when there is no text, or no Klipper.
Task<QString> text();
void setText(const QString &text);

/// Klipper tells nobody of a copy, so this looks for another text a few times a second.
class CopyWatch : public TextBridge::CopyWatch {
public:
    CopyWatch(Clock &clock, std::function<void()> copied);

private:
    TaskSlot looking_;
};

} // namespace vebo::Klipper
