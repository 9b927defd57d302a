#pragma once

#include <QObject>

namespace vebo {

/// Tells when the screen is locked and unlocked, where the desktop says so on D-Bus.
class ScreenLock : public QObject {
    Q_OBJECT

public:
    ScreenLock();

    bool isLocked() const { return isLocked_; }
    Q_SIGNAL void changed(bool isLocked);

private:
    Q_SLOT void update(bool isLocked);

    bool isLocked_ = false;
};

} // namespace vebo
