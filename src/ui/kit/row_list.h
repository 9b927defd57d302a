#pragma once

#include <functional>

#include <QAbstractListModel>
#include <QtQmlIntegration>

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

/// Rows for a Repeater. A row that is still there after a change keeps its item, so that a switch
/// glides and a slider stays under the finger.
class RowList : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("The view model of a page has them.")
    Q_PROPERTY(int count READ rowCount NOTIFY countChanged)

public:
    using QAbstractListModel::QAbstractListModel;

    void assign(const QList<Row> &rows);

    /// The user has done something to a row.
    Q_INVOKABLE void act(const QString &row, const QString &action,
                         const QVariant &value = QVariant());
    /// A row's action has run, also one of a list within this one.
    Q_SIGNAL void acted();

    /// A row has gone, also one of a list within this one.
    Q_SIGNAL void shrank();

    Q_SIGNAL void countChanged();
    int rowCount(const QModelIndex & = {}) const override { return int(entries_.size()); }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    struct Entry {
        Row row;
        RowList *inner;
    };
    void insert(int place, const Row &row);
    void update(int place, const Row &row);
    void remove(int from, int to);

    QList<Entry> entries_;
};

} // namespace vebo
