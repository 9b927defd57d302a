#include "ui/buddy/fading_rows.h"

namespace vebo {

void FadingRows::show(const QMap<int, QVariantMap> &contents) {
    for (int row = rowCount() - 1; row >= 0; --row) {
        if (!contents.contains(rows_[row].id) && !std::exchange(rows_[row].isLeaving, true))
            Q_EMIT dataChanged(index(row), index(row), {isLeaving});
    }
    for (auto added = contents.upperBound(lastID_); added != contents.end(); ++added) {
        lastID_ = added.key();
        beginInsertRows({}, rowCount(), rowCount());
        rows_ += Row{added.value(), added.key()};
        endInsertRows();
    }
}

void FadingRows::drop(int row) {
    beginRemoveRows({}, row, row);
    rows_.removeAt(row);
    endRemoveRows();
}

QVariant FadingRows::data(const QModelIndex &index, int role) const {
    const Row row = rows_.value(index.row());
    return role == content ? QVariant(row.content) : QVariant(row.isLeaving);
}

QHash<int, QByteArray> FadingRows::roleNames() const {
    return {{content, "content"}, {isLeaving, "isLeaving"}};
}

} // namespace vebo
