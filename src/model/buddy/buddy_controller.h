#pragma once

#include <chrono>
#include <optional>

#include <QPointF>

#include "base/clock.h"
#include "model/buddy/buddy_model.h"
#include "model/buddy/buddy_stop.h"
#include "model/notch/notch_geometry.h"

namespace vebo {

/// The orb's way from one place to another.
class Flight {
public:
    using milliseconds = std::chrono::milliseconds;

    /// Bows upwards, but never above its higher end, and swells the orb on the way.
    static Flight arc(QPointF from, QPointF to);
    /// Straight, and ever faster.
    static Flight glide(QPointF from, QPointF to, milliseconds duration);

    milliseconds duration() const { return duration_; }
    QPointF position(milliseconds elapsed) const;
    double scale(milliseconds elapsed) const;

private:
    double share(milliseconds elapsed) const;

    QPointF from_;
    QPointF to_;
    std::optional<QPointF> pull_; ///< the control point of an arc
    milliseconds duration_{};
};

/// Moves the buddy: out of the notch, after the pointer, to the places that it is told, and home.
/// It needs no view, so that all who wait for it go on where there can be no overlay.
class BuddyController {
public:
    /// Functions, since these places change.
    struct Places {
        std::function<NotchGeometry()> notch;
        std::function<QPointF()> pointer;
    };
    enum class Circle { no, yes };

    BuddyController(Clock &clock, Places places);

    BuddyModel &model() { return model_; }
    QRectF notch() const;

    /// Comes out, or drops what it was doing, and follows the pointer.
    void appear(BuddyModel::Phase phase = BuddyModel::Phase::thinking);
    /// Flies next to the place, and there rings it and types its label.
    void point(const BuddyStop &stop, Circle circle);
    /// Ends when the flight that is under way does.
    Task<> landing();
    /// Flies to the place and leaves a mark there.
    Task<> visit(int number, BuddyStop stop);
    /// Visits each, and stays for a while.
    Task<> tour(QList<BuddyStop> stops, milliseconds dwell);
    /// Is at once next to a point that moves, such as a pen.
    void ride(QPointF point);

    /// After the delay it ends its pointing, and goes home a moment later. Whatever makes it come
    /// out meanwhile keeps it out.
    void finish(milliseconds after);
    /// The same without that moment.
    void vanish(milliseconds after);

    /// Shows the ripple of a click.
    void tap(QPointF point);
    /// It replaces the last one if that has its number, and keeps all that were to be cleared.
    void addMark(int number, const BuddyStop &stop);
    /// Earlier when they aren't where they belong any more.
    void clearMarks(milliseconds after, std::function<bool()> areInPlace = [] { return true; });
    /// Brings back marks that had gone.
    void restoreMarks(QList<BuddyModel::Mark> marks);

    /// A view calls this for each frame while the orb is out.
    void advance();

private:
    QPointF inNotch() const;
    void comeOut();
    void stopPointing();
    void takeOff(const Flight &flight);
    Task<> showOnLanding(std::optional<QRectF> ring, QString label);
    Task<> goHome(milliseconds after, milliseconds moment);
    Task<> clear(milliseconds after, std::function<bool()> areInPlace);
    Task<> ripple(BuddyModel::Tap tap);

    Clock &clock_;
    Places places_;
    BuddyModel model_;
    std::optional<Flight> flight_;
    milliseconds tookOff_{};
    bool isFollowing_ = false;
    bool isReturning_ = false;
    int lastID_ = 0;
    DelayedCall unsquashing_;
    TaskSlot pointing_;
    TaskSlot leaving_;
    TaskSlot clearing_;
    TaskGroup ripples_;
};

} // namespace vebo
