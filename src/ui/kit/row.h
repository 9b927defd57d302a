#pragma once

#include <functional>

#include <QVariantMap>

namespace vebo {

/// One row of a page, in a RowList. The functions of `Rows` make those of the settings.
struct Row {
    using Action = std::function<void(const QVariant &value)>;

    QString view;      ///< "Toggle" is drawn by ToggleRow.qml
    QString name;      ///< of its item; while that stays, so does the item
    QVariantMap shows; ///< all that the view needs to know
    QMap<QString, Action> actions;
    QList<Row> rows; ///< inside it
};

} // namespace vebo
