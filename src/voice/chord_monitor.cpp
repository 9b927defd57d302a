#include "voice/chord_monitor.h"

namespace vebo {

ChordMonitor::ChordMonitor(Clock &clock, std::unique_ptr<KeyWatch> keys)
    : clock_(clock)
    , keys_(std::move(keys)) {
    connect(keys_.get(), &KeyWatch::modifiersChanged, this, &ChordMonitor::modifiersChanged);
    connect(keys_.get(), &KeyWatch::keyPressed, this, &ChordMonitor::noteKey);
}

void ChordMonitor::modifiersChanged(Qt::KeyboardModifiers held) {
    if (held != (Qt::ControlModifier | Qt::AltModifier)) {
        pressing_.reset();
        if (std::exchange(isHeld_, false))
            Q_EMIT released();
    } else if (!isHeld_ && !pressing_) {
        pressing_ = clock_.after(250ms, [this] { press(); });
    }
}

void ChordMonitor::press() {
    pressing_.reset();
    isHeld_ = true;
    Q_EMIT pressed();
}

void ChordMonitor::noteKey(bool isEscape) {
    Q_EMIT keyPressed();
    if (isEscape)
        Q_EMIT escapePressed();
    pressing_.reset();
    if (std::exchange(isHeld_, false))
        Q_EMIT cancelled();
}

} // namespace vebo
