#pragma once

#include <memory>

#include <QObject>

#include "base/clock.h"

namespace vebo {

/// Signs of whether somebody sits at the computer. All of it answers at once.
class Presence : public QObject {
    Q_OBJECT

public:
    static std::unique_ptr<Presence> ofSystem();

    virtual milliseconds sinceLastInput() const = 0;
    virtual bool isLocked() const = 0;
    virtual bool isDisplayAsleep() const = 0;

    Q_SIGNAL void lockChanged();
    Q_SIGNAL void woke(); ///< the computer has slept
};

} // namespace vebo
