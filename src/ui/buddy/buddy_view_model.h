#pragma once

#include <QAbstractListModel>
#include <QtQmlIntegration>
#include <QTransform>

#include "model/buddy/buddy_model.h"
#include "ui/buddy/figure.h"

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

/// What falls on one screen of all that the buddy shows, in the points of its view.
class BuddyViewModel : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("BuddyPanels makes one for each screen.")

    VEBO_OBSERVABLE(QString, phase, setPhase, {})
    VEBO_OBSERVABLE(bool, hasOrb, setHasOrb, false) ///< it is on this screen
    VEBO_OBSERVABLE(QPointF, position, setPosition, {})
    VEBO_OBSERVABLE(double, scale, setScale, 1)
    VEBO_OBSERVABLE(double, squash, setSquash, 1)
    VEBO_OBSERVABLE(QString, label, setLabel, {})
    VEBO_OBSERVABLE(vebo::Figure, ring, setRing, {})
    VEBO_OBSERVABLE(vebo::Figure, stroke, setStroke, {})
    Q_PROPERTY(QRectF notch MEMBER notch_ CONSTANT)
    Q_PROPERTY(QObject *links READ links CONSTANT)
    Q_PROPERTY(QObject *marks READ marks CONSTANT)
    Q_PROPERTY(QObject *taps READ taps CONSTANT)

public:
    BuddyViewModel(BuddyModel &buddy, const QRectF &screen, const QRectF &notch, QObject *parent);

    FadingRows *links() { return &links_; }
    FadingRows *marks() { return &marks_; }
    FadingRows *taps() { return &taps_; }

    /// The user has dragged the pointer there.
    Q_INVOKABLE void drag(QPointF point);

    Q_SIGNAL void changed();

private:
    void followOrb();
    void followRing();
    void followStroke();
    void followMarks();
    void followTaps();
    bool isHere(QPointF point) const;

    BuddyModel &buddy_;
    QRectF screen_;
    QTransform toView_;
    QRectF notch_;
    FadingRows links_;
    FadingRows marks_;
    FadingRows taps_;
};

} // namespace vebo
