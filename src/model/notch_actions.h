#pragma once

#include <QObject>

#include "base/permission_kind.h"

namespace vebo {

/// What the views ask for. The assistant does it; without one, nothing happens.
class NotchActions : public QObject {
    Q_OBJECT

public:
    /// The talk button: silences Vebo, then listens for a command or ends the one being heard.
    Q_INVOKABLE virtual void talk() = 0;

    /// The past sessions of a project, or of all when it is empty.
    Q_INVOKABLE virtual void openHistory(const QString &project) = 0;

    /// Stops the run on show.
    Q_INVOKABLE virtual void stopShownRun() = 0;

    /// Brings the chat application of the run on show to the front; false when there is none.
    Q_INVOKABLE virtual bool openChatApp() = 0;

    /// Closes the band that shows Vebo's own words, which would have closed after a while.
    Q_INVOKABLE virtual void closeBand() = 0;

    /// Opens or closes the window with the longer answer.
    Q_INVOKABLE virtual void toggleDetails() = 0;

    virtual bool isGranted(PermissionKind kind) const = 0;

    /// Asks the system for it; the answer may come much later.
    virtual void grant(PermissionKind kind) = 0;
};

} // namespace vebo
