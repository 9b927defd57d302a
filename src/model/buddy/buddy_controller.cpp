/*
 * Moves the buddy between the notch, the pointer and places on the screen, and shows rings,
 * labels, marks and taps through its model. A Flight computes position and scale purely from the
 * time elapsed; advance() writes them to the model, so it has to be called repeatedly while the
 * buddy flies or follows. Appearing, riding and pointing begin with comeOut(), which ends a
 * departure under way. Pointing, leaving, clearing and ripples are coroutines held in members of
 * their own, so one can be stopped without the others.
 */
#include "model/buddy/buddy_controller.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include <QLineF>

#include "base/characters.h"

namespace vebo {

// Over 700 points the flight takes 0.5 s with a lift of 220; over 200 points it takes the minimum
// of 0.4 s with a lift of 70.
Flight Flight::arc(QPointF from, QPointF to) {
    constexpr double pointsASecond = 1400;
    const double distance = QLineF(from, to).length();
    const QPointF middle = (from + to) / 2;
    const double lift = std::min(0.35 * distance, 220.0);
    const double seconds = std::clamp(distance / pointsASecond, 0.4, 1.0);
    Flight flight = glide(from, to, milliseconds(std::lround(1000 * seconds)));
    // y grows upwards here. The curve is pulled up from the middle, but never above the higher
    // end, so it can't leave the screen area between them. Between two ends of equal height it is
    // a straight line.
    flight.pull_ = {middle.x(), std::min(std::max(from.y(), to.y()), middle.y() + lift)};
    return flight;
}

Flight Flight::glide(QPointF from, QPointF to, milliseconds duration) {
    Flight flight;
    flight.from_ = from;
    flight.to_ = to;
    flight.duration_ = duration;
    return flight;
}

// The duration must be above zero, as it divides. The cap at 1 holds a finished flight at its end.
double Flight::share(milliseconds elapsed) const {
    return std::min(double(elapsed.count()) / double(duration_.count()), 1.0);
}

QPointF Flight::position(milliseconds elapsed) const {
    const double t = share(elapsed);
    // Without a pull the way is straight and gets faster until the end.
    if (!pull_)
        return from_ + t * t * (to_ - from_);
    // Slow at both ends: a quarter of the time covers 0.125 of the curve, three quarters 0.875.
    // The result drives a quadratic Bézier curve with pull_ as its control point.
    const double eased = t < 0.5 ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    const double left = 1 - eased;
    return left * left * from_ + 2 * eased * left * *pull_ + eased * eased * to_;
}

double Flight::scale(milliseconds elapsed) const {
    // Only an arc swells, up to 1.25 halfway, and it is back at exactly 1 on landing.
    return pull_ && elapsed < duration_ ? 1 + 0.25 * std::sin(std::numbers::pi * share(elapsed))
                                        : 1;
}

namespace {

using Phase = BuddyModel::Phase;

constexpr QPointF besideThePointer(16, -18);
constexpr QPointF besideAPlace(10, -12);
constexpr double squeezed = 1.6;

/// The stop's ring with a margin, or else an area of this size round its point.
QRectF areaOf(const BuddyStop &stop, QPointF margin, QSizeF size) {
    if (stop.ring)
        return stop.ring->adjusted(-margin.x(), -margin.y(), margin.x(), margin.y());
    return {stop.point - QPointF(size.width(), size.height()) / 2, size};
}

QRectF markArea(const BuddyStop &stop) {
    switch (stop.action) {
    case StepAction::click:
        return areaOf(stop, {8, 8}, {40, 40});
    case StepAction::type:
        return areaOf(stop, {6, 4}, {140, 34});
    default:
        return areaOf(stop, {10, 8}, {48, 48});
    }
}

} // namespace

BuddyController::BuddyController(Clock &clock, Places places)
    : clock_(clock)
    , places_(std::move(places)) {}

QRectF BuddyController::notch() const {
    const NotchGeometry geometry = places_.notch();
    const QSizeF size = geometry.notchSize;
    // With y growing upwards, the rectangle's y() is the notch's lower edge. inNotch() therefore
    // lies 26 above that edge.
    return {QPointF(geometry.centerX - size.width() / 2, geometry.top() - size.height()), size};
}

QPointF BuddyController::inNotch() const {
    const QRectF area = notch();
    return {area.center().x(), area.y() + 26};
}

void BuddyController::comeOut() {
    // First of all, so that a waiting departure can't send the buddy home again. A return stopped
    // midway doesn't reach its own last steps, which is why isReturning_ and the squash are reset
    // below.
    leaving_.stop();
    stopPointing();
    flight_.reset();
    isFollowing_ = false;
    model_.setScale(1);
    if (std::exchange(isReturning_, false))
        model_.setSquash(1);
    // A buddy that is already out starts from where it is; otherwise it begins squashed in the
    // notch and takes its normal shape after 160 ms.
    if (model_.isOut())
        return;
    model_.setPosition(inNotch());
    model_.setSquash(squeezed);
    unsquashing_ = clock_.after(160ms, [this] { model_.setSquash(1); });
}

void BuddyController::stopPointing() {
    pointing_.stop();
    model_.setRing({});
    model_.setLabel({});
}

void BuddyController::appear(Phase phase) {
    comeOut();
    isFollowing_ = true;
    model_.setPhase(phase);
}

void BuddyController::ride(QPointF point) {
    comeOut();
    model_.setPosition(point + besideAPlace);
    model_.setPhase(Phase::thinking);
}

void BuddyController::point(const BuddyStop &stop, Circle circle) {
    comeOut();
    takeOff(Flight::arc(model_.position(), stop.point + besideAPlace));
    const QRectF ring = areaOf(stop, {10, 8}, {44, 44});
    pointing_.start(
        showOnLanding(circle == Circle::yes ? std::optional(ring) : std::nullopt, stop.label));
}

// Ring and label are taken by value, because the coroutine outlives the stop that point() was
// given. The label was emptied by comeOut() and grows by one character every 35 ms: 20 characters
// take 700 ms.
Task<> BuddyController::showOnLanding(std::optional<QRectF> ring, QString label) {
    co_await landing();
    model_.setPhase(Phase::pointing);
    model_.setRing(ring);
    for (const QString &character : characters(label)) {
        co_await clock_.pause(35ms);
        model_.setLabel(model_.label() + character);
    }
}

void BuddyController::takeOff(const Flight &flight) {
    flight_ = flight;
    tookOff_ = clock_.uptime();
    model_.setPhase(Phase::flying);
}

Task<> BuddyController::landing() {
    // Waits only for what is left of the flight, and not at all when that time is over. The
    // advance() that follows puts the buddy on the end point even if no other call came in time.
    if (flight_)
        co_await clock_.pause(std::max(tookOff_ + flight_->duration() - clock_.uptime(), 0ms));
    advance();
}

void BuddyController::advance() {
    // A flight goes before following, and keeps the buddy at its end until it is reset.
    if (flight_) {
        const milliseconds elapsed = clock_.uptime() - tookOff_;
        model_.setPosition(flight_->position(elapsed));
        model_.setScale(flight_->scale(elapsed));
    } else if (isFollowing_) {
        const QPointF way = places_.pointer() + besideThePointer - model_.position();
        // Each call covers 35 % of what remains: 100 points away become 65, then 42.25. How fast
        // it catches up thus depends on how often this is called.
        model_.setPosition(model_.position() + 0.35 * way);
    }
}

Task<> BuddyController::visit(int number, BuddyStop stop) {
    // Only the point is passed on, without the label, since the mark added after landing carries
    // it.
    point({stop.point}, Circle::no);
    co_await landing();
    addMark(number, stop);
}

Task<> BuddyController::tour(QList<BuddyStop> stops, milliseconds dwell) {
    for (int number = 1; const BuddyStop &stop : stops) {
        co_await visit(number++, stop);
        co_await clock_.pause(dwell);
    }
}

void BuddyController::finish(milliseconds after) {
    // A return under way is left alone; starting again would hold it up. vanish() does the same.
    if (!isReturning_)
        leaving_.start(goHome(after, 300ms));
}

void BuddyController::vanish(milliseconds after) {
    if (!isReturning_)
        leaving_.start(goHome(after, 0ms));
}

Task<> BuddyController::goHome(milliseconds after, milliseconds moment) {
    co_await clock_.pause(after);
    stopPointing();
    // With finish() this is 300 ms after pointing and 600 ms otherwise; with vanish() it is
    // nothing either way.
    co_await clock_.pause(model_.phase() == Phase::pointing ? moment : 2 * moment);
    if (model_.capturingStroke()) // the end of the hold decides what becomes of it
        co_return;
    isFollowing_ = false;
    model_.setStroke({});
    if (!model_.isOut())
        co_return;

    isReturning_ = true;
    // 20 points under the notch's lower edge: the arc ends there, and a short glide leads straight
    // up into the notch.
    const QPointF belowTheNotch = inNotch() - QPointF(0, 46);
    takeOff(Flight::arc(model_.position(), belowTheNotch));
    co_await landing();
    model_.setSquash(squeezed);
    takeOff(Flight::glide(belowTheNotch, inNotch(), 200ms));
    co_await landing();
    isReturning_ = false;
    // Otherwise advance() would go on setting the position of the finished flight.
    flight_.reset();
    model_.setPhase(Phase::hidden);
    model_.setSquash(1);
}

void BuddyController::tap(QPointF point) {
    ripples_.start(ripple({++lastID_, point}));
}

Task<> BuddyController::ripple(BuddyModel::Tap tap) {
    model_.setTaps(model_.taps() + QList{tap});
    co_await clock_.pause(700ms);
    // Read again after the pause, as other taps may have come or gone meanwhile.
    QList<BuddyModel::Tap> taps = model_.taps();
    taps.removeOne(tap);
    model_.setTaps(taps);
}

void BuddyController::addMark(int number, const BuddyStop &stop) {
    // A clearing that still waits would take the new mark away, too.
    clearing_.stop();
    QList<BuddyModel::Mark> marks = model_.marks();
    // Visiting the same number again replaces its mark instead of adding a second one.
    if (!marks.isEmpty() && marks.last().number == number)
        marks.removeLast();
    marks += {++lastID_, number, markArea(stop), stop.label, stop.action};
    model_.setMarks(marks);
}

void BuddyController::clearMarks(milliseconds after, std::function<bool()> areInPlace) {
    clearing_.start(clear(after, std::move(areInPlace)));
}

void BuddyController::restoreMarks(QList<BuddyModel::Mark> marks) {
    for (BuddyModel::Mark &mark : marks)
        mark.id = ++lastID_; // for a view, the old one is leaving
    model_.setMarks(marks);
}

Task<> BuddyController::clear(milliseconds after, std::function<bool()> areInPlace) {
    constexpr milliseconds betweenLooks = 500ms;
    // Looks before each pause whether the marks are still in place, and clears them early if not.
    // 1200 ms become pauses of 500, 500 and 200 ms; with 0 ms they go at once, without a look.
    for (; after > 0ms && areInPlace(); after -= betweenLooks)
        co_await clock_.pause(std::min(after, betweenLooks));
    model_.setMarks({});
}

} // namespace vebo
