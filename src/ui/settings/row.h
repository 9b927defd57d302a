#pragma once

#include <functional>

#include <QVariantMap>

namespace vebo {

class AppModel;

/// One row of a page that is made of rows. The functions of `Rows` make them.
struct Row {
    using Action = std::function<void(const QVariant &value)>;

    QString view;      ///< "Toggle" is drawn by ToggleRow.qml
    QString name;      ///< of its item; while that stays, so does the item
    QVariantMap shows; ///< all that the view needs to know
    QMap<QString, Action> actions;
    QList<Row> rows; ///< inside it
};

/// What such a page is worked out from.
struct PageState {
    AppModel &model;
    QString &unfolded; ///< the name of the row that the user has unfolded
};

/// The body scrolls between what stays above and below it.
struct PageRows {
    QList<Row> top;
    QList<Row> body;
    QList<Row> bottom;
    int spacing = 12; ///< in the body
};

} // namespace vebo
