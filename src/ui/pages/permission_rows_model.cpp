/*
 * Lists the permissions with their state and passes a tap on one to the actions. Each refresh asks
 * the actions about every kind and builds a row for it with permissionRow. The rows are a
 * snapshot: the constructor, setActions and outside calls of refresh renew them.
 */
#include "ui/pages/permission_rows_model.h"

#include <QString>

#include "base/enum_names.h"
#include "base/permission_kind.h"
#include "base/text.h"
#include "ui/kit/colors.h"

namespace vebo {

namespace {

QString title(PermissionKind kind) {
    switch (kind) {
    case PermissionKind::microphone:
        return localized("Microfono", "Microphone");
    case PermissionKind::speech:
        return localized("Riconoscimento vocale", "Speech Recognition");
    case PermissionKind::accessibility:
        return localized("Accessibilità", "Accessibility");
    case PermissionKind::calendars:
        return localized("Calendario", "Calendar");
    case PermissionKind::reminders:
        return localized("Promemoria", "Reminders");
    case PermissionKind::screen:
        return localized("Registrazione schermo", "Screen Recording");
    }
}

/// Nobody grants a microphone or a speech model: it is there or it isn't.
QString remedy(PermissionKind kind) {
    const bool isThing = kind == PermissionKind::microphone || kind == PermissionKind::speech;
    return isThing ? localized("Cosa manca?", "What's missing?") : localized("Consenti", "Grant");
}

} // namespace

// A needed permission that is missing is orange without a tag; an optional one is faint white and
// tagged "optional". Once granted, either turns green and loses its grant label, but the optional
// one keeps its tag.
PermissionRow permissionRow(PermissionKind kind, bool isGranted) {
    const QColor missing = isNeeded(kind) ? Colors::orange : Colors::white(0.25);
    return {
        .title = title(kind),
        .tag = isNeeded(kind) ? QString() : localized("facoltativo", "optional"),
        .color = isGranted ? Colors::green : missing,
        .grant = isGranted ? QString() : remedy(kind),
    };
}

PermissionRowsModel::PermissionRowsModel(QObject *parent)
    : QObject(parent) {
    refresh();
}

void PermissionRowsModel::setActions(NotchActions *actions) {
    actions_ = actions;
    // Without actions every permission counts as not granted, as in the rows made by the
    // constructor, so they are built again here.
    refresh();
}

void PermissionRowsModel::refresh() {
    QVariantList rows;
    for (const PermissionKind kind : enumValues<PermissionKind>)
        rows += QVariant::fromValue(permissionRow(kind, actions_ && actions_->isGranted(kind)));
    // The exchange stores the new rows and returns the old ones, so this compares old with new and
    // signals only a real difference.
    if (std::exchange(rows_, rows) != rows) // or a chip would go from under the finger
        Q_EMIT rowsChanged();
}

void PermissionRowsModel::grant(int row) {
    if (actions_)
        actions_->grant(PermissionKind(row));
}

} // namespace vebo
