#pragma once

#include <functional>

#include <QMap>
#include <QObject>

#include "base/permission_kind.h"
#include "platform/applications.h"

namespace vebo {

/// What Vebo may do and can do. Linux asks the user for little, so "granted" mostly means that the
/// system has what it takes.
class Permissions : public QObject {
    Q_OBJECT

public:
    /// How matters stand with one kind. Whoever works with it knows that best.
    struct Source {
        std::function<bool()> isGranted;
        std::function<Task<bool>()> request;
    };

    /// Knows by itself of accessibility and the screen.
    explicit Permissions(Applications &applications);
    void setSource(PermissionKind kind, Source source) { sources_[kind] = std::move(source); }

    /// Never asks anybody, and never waits.
    bool isGranted(PermissionKind kind) const;

    /// Asks the system, or the user; whether it is granted then.
    Task<bool> request(PermissionKind kind);

    /// Opens the desktop's settings where it can be granted.
    Task<Result<>> openSettings(PermissionKind kind);

private:
    Q_SLOT void readAccessibility();
    Task<> updateAccessibility();
    Task<bool> enableAccessibility();

    Applications &applications_;
    QMap<PermissionKind, Source> sources_;
    bool isAccessible_ = false;
    TaskSlot reading_;
};

} // namespace vebo
