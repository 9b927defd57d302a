#pragma once

#include <QObject>

#include "platform/compositor.h"

class QQmlEngine;

namespace vebo {

/// What all overlay windows share: whether they may be on the screen, and the engine of their
/// views.
class Overlays : public QObject {
    Q_OBJECT

public:
    explicit Overlays(QQmlEngine &engine)
        : engine_(engine) {
        connect(&compositor_, &Compositor::changed, this, &Overlays::changed);
    }

    QQmlEngine &engine() const { return engine_; }

    /// The lock screen is to be alone, and without a compositor an overlay would be black.
    bool areAllowed() const { return !isLocked_ && compositor_.isThere(); }
    bool isLocked() const { return isLocked_; }
    void hideWhile(bool isLocked) {
        isLocked_ = isLocked;
        Q_EMIT changed();
    }

    Q_SIGNAL void changed();

private:
    QQmlEngine &engine_;
    Compositor compositor_;
    bool isLocked_ = false;
};

} // namespace vebo
