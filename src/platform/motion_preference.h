#pragma once

#include <QObject>

#include "base/task.h"

class QDBusMessage;

namespace vebo {

/// Tells whether the user has switched the desktop's animations off.
class MotionPreference : public QObject {
    Q_OBJECT

public:
    MotionPreference();

    bool isReduced() const { return isReduced_; }
    Q_SIGNAL void changed();

private:
    Q_SLOT void takeNews(const QDBusMessage &news);
    Task<> read();

    bool isReduced_ = false;
    TaskSlot reading_;
};

} // namespace vebo
