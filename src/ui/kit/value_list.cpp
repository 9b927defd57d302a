/*
 * Turns the old entries into the new ones in place, matched by id, so that a view hears only of
 * what came, went or changed. take() works from front to back, and what lies before the current
 * place is finished.
 */
#include "ui/kit/value_list.h"

#include <algorithm>

namespace vebo {

QVariant ValueList::data(const QModelIndex &index, int) const {
    return entries_[index.row()].content;
}

void ValueList::take(const QList<Entry> &entries) {
    const qsizetype before = entries_.size();
    for (qsizetype place = 0; place < entries.size(); ++place) {
        const Entry &entry = entries[place];
        // When ids 1, 2, 3 become 3, 1, the 3 is found at 2, so 1 and 2 are removed and 1 is
        // inserted again.
        const auto kept = std::find_if(entries_.cbegin() + place, entries_.cend(),
                                       [&](const Entry &old) { return old.id == entry.id; });
        if (kept == entries_.cend()) {
            beginInsertRows({}, int(place), int(place));
            entries_.insert(place, entry);
            endInsertRows();
            continue;
        }
        remove(place, kept - entries_.cbegin());
        if (std::exchange(entries_[place].content, entry.content) != entry.content)
            Q_EMIT dataChanged(index(int(place)), index(int(place)));
    }
    remove(entries.size(), entries_.size());
    if (entries_.size() != before)
        Q_EMIT countChanged();
}

void ValueList::remove(qsizetype from, qsizetype to) {
    // An empty range would give beginRemoveRows() a last row before its first, which it does not
    // allow.
    if (from == to)
        return;
    beginRemoveRows({}, int(from), int(to) - 1);
    entries_.remove(from, to - from);
    endRemoveRows();
}

} // namespace vebo
