#pragma once

#include <QObject>
#include <QVariant>

#include "base/clock.h"

namespace vebo {

/// Tells when the screen is locked and unlocked, where the screen saver or logind says so on D-Bus.
class ScreenLock : public QObject {
    Q_OBJECT

public:
    ScreenLock();

    bool isLocked() const { return isLocked_; }
    Q_SIGNAL void changed(bool isLocked);
    Q_SIGNAL void woke(); ///< the computer has slept

private:
    Task<> readSaver(QString name);
    Task<> followSession();
    Task<> watchLocker();
    void setLocked(bool isLocked);

    /// The last word counts, whose ever it is: desktops tell a lock in one way, its end in another.
    Q_SLOT void announce(bool isLocked);
    Q_SLOT void lock();
    Q_SLOT void unlock() { announce(false); }
    Q_SLOT void takeSleep(bool begins);
    Q_SLOT void takeProperties(const QString &interface, const QVariantMap &properties);

    bool isHinted_ = false; ///< logind's LockedHint, which holds until it is taken back
    bool isLocked_ = false;
    SystemClock clock_;
    TaskSlot watchingLocker_;
    TaskGroup tasks_;
};

} // namespace vebo
