#pragma once

#include <QColor>
#include <QPointer>
#include <QtQmlIntegration>
#include <QVariantList>

#include "model/notch_actions.h"
#include "ui/kit/shown.h"

namespace vebo {

/// One permission that the assistant has or wants.
struct PermissionRow {
    Q_GADGET
    VEBO_SHOWN(QString, title)
    VEBO_SHOWN(QString, tag)
    VEBO_SHOWN(QColor, color)
    VEBO_SHOWN(QString, grant) ///< empty when it is granted

    bool operator==(const PermissionRow &) const = default;
};

PermissionRow permissionRow(PermissionKind kind, bool isGranted);

/// The permissions as they are when it is made or `refresh` is called.
class PermissionRowsModel : public QObject {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::NotchActions *actions MEMBER actions_ WRITE setActions)
    Q_PROPERTY(QVariantList rows READ rows NOTIFY rowsChanged)

public:
    explicit PermissionRowsModel(QObject *parent = nullptr);

    void setActions(NotchActions *actions);
    const QVariantList &rows() const { return rows_; }
    Q_INVOKABLE void refresh();
    Q_INVOKABLE void grant(int row);

    Q_SIGNAL void rowsChanged();

private:
    QPointer<NotchActions> actions_;
    QVariantList rows_;
};

} // namespace vebo
