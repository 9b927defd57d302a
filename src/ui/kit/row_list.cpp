/*
 * Turns the old rows into the new ones step by step, so that a row matched by name and view keeps
 * its entry and its inner list. assign() walks the new rows and inserts, updates or removes at
 * each place, and inner lists are assigned in the same way. Their signals are passed up from list
 * to list, while act() leads from the view to the function stored in a row.
 */
#include "ui/kit/row_list.h"

namespace vebo {

namespace {

enum Role { viewRole = Qt::UserRole, nameRole, showsRole, rowsRole };

} // namespace

void RowList::assign(const QList<Row> &rows) {
    const int before = rowCount();
    int place = 0;
    for (const Row &row : rows) {
        // The search starts at place, since the entries before it already match the new rows. When
        // a, b, c become a, c, the search for c finds it at 2, and b at 1 is removed. A row that
        // moves up thus takes out those it passes, which are inserted anew later.
        const auto kept =
            std::find_if(entries_.cbegin() + place, entries_.cend(), [&](const Entry &entry) {
                return entry.row.name == row.name && entry.row.view == row.view;
            });
        if (kept == entries_.cend()) {
            insert(place, row);
        } else {
            remove(place, int(kept - entries_.cbegin()));
            update(place, row);
        }
        ++place;
    }
    remove(place, rowCount());
    if (rowCount() != before)
        Q_EMIT countChanged();
}

void RowList::insert(int place, const Row &row) {
    auto *inner = new RowList(this);
    connect(inner, &RowList::acted, this, &RowList::acted);
    connect(inner, &RowList::shrank, this, &RowList::shrank);
    // Filled before the insertion is announced, so that a new item finds its inner rows ready.
    inner->assign(row.rows);
    beginInsertRows({}, place, place);
    entries_.insert(place, {row, inner});
    endInsertRows();
}

void RowList::update(int place, const Row &row) {
    entries_[place].inner->assign(row.rows);
    // The whole row is stored, as its actions may be new, but the view hears only of a change in
    // what it shows.
    if (std::exchange(entries_[place].row, row).shows != row.shows)
        Q_EMIT dataChanged(index(place), index(place), {showsRole});
}

void RowList::remove(int from, int to) {
    if (from == to)
        return;
    beginRemoveRows({}, from, to - 1);
    for (int place = from; place < to; ++place)
        entries_[place].inner->deleteLater(); // one of its actions may be running
    entries_.remove(from, to - from);
    endRemoveRows();
    Q_EMIT shrank();
}

void RowList::act(const QString &row, const QString &action, const QVariant &value) {
    const auto entry =
        std::ranges::find(entries_, row, [](const Entry &one) { return one.row.name; });
    if (entry == entries_.end())
        return;
    // A copy of the function is called, so that it outlives its entry if the call leads to an
    // assign() that replaces or removes the row.
    if (const Row::Action call = entry->row.actions.value(action))
        call(value);
    Q_EMIT acted();
}

QVariant RowList::data(const QModelIndex &index, int role) const {
    const Entry &entry = entries_[index.row()];
    switch (role) {
    case viewRole:
        return entry.row.view;
    case nameRole:
        return entry.row.name;
    case showsRole:
        return entry.row.shows;
    case rowsRole:
        return QVariant::fromValue(entry.inner);
    default:
        return {};
    }
}

QHash<int, QByteArray> RowList::roleNames() const {
    return {{viewRole, "view"}, {nameRole, "name"}, {showsRole, "shows"}, {rowsRole, "rows"}};
}

} // namespace vebo
