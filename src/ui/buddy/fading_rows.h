#pragma once

#include <QAbstractListModel>

namespace vebo {

/// Things for a Repeater that keep their views while others come and go. A view gets its `content`
/// and `isLeaving`; one that is leaving stays until it has faded and calls `drop`.
class FadingRows : public QAbstractListModel {
    Q_OBJECT

public:
    /// The keys are numbers that only grow, and are never used again.
    void show(const QMap<int, QVariantMap> &contents);
    Q_INVOKABLE void drop(int row);

    int rowCount(const QModelIndex & = {}) const override { return int(rows_.size()); }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

private:
    enum Role { content = Qt::UserRole, isLeaving };
    struct Row {
        QVariantMap content;
        int id = 0;
        bool isLeaving = false;
    };

    QList<Row> rows_;
    int lastID_ = 0;
};

} // namespace vebo
