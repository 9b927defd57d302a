#pragma once

#include <QAbstractListModel>
#include <QtQmlIntegration>

namespace vebo {

/// Contents for a Repeater, known by their `id`. One that is still there after a change keeps its
/// item, and with it the keyboard.
class ValueList : public QAbstractListModel {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("The view model of a page has them.")
    Q_PROPERTY(int count READ rowCount NOTIFY countChanged)

public:
    using QAbstractListModel::QAbstractListModel;

    template <typename Content>
    void assign(const QList<Content> &contents) {
        QList<Entry> entries;
        for (const Content &content : contents)
            entries += {content.id, QVariant::fromValue(content)};
        take(entries);
    }

    int rowCount(const QModelIndex & = {}) const override { return int(entries_.size()); }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "modelData"}}; }
    Q_SIGNAL void countChanged();

private:
    struct Entry {
        int id = 0;
        QVariant content;
    };
    void take(const QList<Entry> &entries);
    void remove(qsizetype from, qsizetype to);

    QList<Entry> entries_;
};

} // namespace vebo
