#pragma once

#include <QAbstractListModel>
#include <QSet>

#include "model/jobs/session_summary.h"

namespace vebo {

/// The entries of a past session, from the last one back: so the view begins at its end, and
/// earlier entries are added without moving what one reads.
class ConversationRows : public QAbstractListModel {
    Q_OBJECT

public:
    explicit ConversationRows(QObject *parent = nullptr)
        : QAbstractListModel(parent) {}

    /// Shows so many of them. Those that were there before stay as they are.
    void show(const QList<SessionEntry> &entries, qsizetype count);

    int rowCount(const QModelIndex & = {}) const override { return int(count_); }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

    /// Shows an entry whole or in short.
    Q_INVOKABLE void toggle(int row);

private:
    const SessionEntry &entry(int row) const { return entries_[entries_.size() - 1 - row]; }

    QList<SessionEntry> entries_;
    qsizetype count_ = 0;
    QSet<int> open_; ///< the rows that are shown whole
};

/// "3 tools · Read, Edit"
QString toolsSummary(const QList<SessionEntry::Tool> &tools);

} // namespace vebo
