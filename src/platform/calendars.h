#pragma once

#include <memory>
#include <optional>

#include <QObject>

#include "base/clock.h"
#include "base/error.h"

namespace vebo {

/// The calendars and lists of tasks that the user's other programs keep, as iCalendar.
class Calendars : public QObject {
    Q_OBJECT

public:
    static std::unique_ptr<Calendars> ofDesktop(Clock &clock);

    /// Whether the desktop has calendars that all its programs share. Only then the next two do
    /// something.
    virtual bool areShared() const = 0;
    /// All that is in them.
    virtual Task<Result<QByteArray>> read() = 0;
    /// An event or a task takes the place of the one with this identifier. Without one it is new,
    /// and an empty one removes that.
    virtual Task<Result<>> write(QString id, QByteArray entry) = 0;

    /// What KOrganizer keeps, which only it may change; nothing where the user has none.
    virtual std::optional<QByteArray> ofKOrganizer() const = 0;

    /// Somebody has changed what is shared.
    Q_SIGNAL void changed();
};

} // namespace vebo
