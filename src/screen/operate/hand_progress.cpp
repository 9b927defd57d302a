#include "screen/operate/hand_progress.h"

#include <QLineF>

#include "base/one_of.h"

namespace vebo {

namespace {

using How = act::Point::How;

const act::Point *pointing(const ComputerAction &action, How how) {
    const auto *point = std::get_if<act::Point>(&action);
    return point && point->how == how ? point : nullptr;
}

bool isSame(const ComputerAction &one, const ComputerAction &other) {
    const act::Point *const click = pointing(one, How::click);
    const act::Point *const otherClick = pointing(other, How::click);
    if (!click || !otherClick)
        return one == other;
    const auto *place = std::get_if<QPointF>(&click->target);
    const auto *otherPlace = std::get_if<QPointF>(&otherClick->target);
    return place && otherPlace ? QLineF(*place, *otherPlace).length() < 12
                               : click->target == otherClick->target;
}

} // namespace

bool HandProgress::record(const QList<ComputerAction> &actions, bool hasWorked) {
    constexpr int mostOften = 9;
    const auto mayRepeat = [](const ComputerAction &action) {
        return isOneOf<act::Scroll, act::Key, act::Wait>(action);
    };
    const bool isRepeated = std::ranges::equal(std::exchange(last_, actions), actions, isSame) &&
                            !std::ranges::all_of(actions, mayRepeat);
    count_ = isRepeated ? count_ + 1 : 0;
    return count_ > (hasWorked ? mostOften : 0);
}

bool mayFollow(const ComputerAction &done, const StepOutcome &outcome, const ComputerAction &next) {
    if (outcome.kind == StepOutcome::Kind::unchanged) // a field may take the keyboard unseen
        return (pointing(done, How::click) || pointing(done, How::doubleClick) ||
                isOneOf<act::Key>(done)) &&
               isOneOf<act::Type, act::Key>(next);
    if (outcome.kind != StepOutcome::Kind::changed || !outcome.reason.isEmpty() ||
        isOneOf<act::Scroll, act::OpenApp, act::OpenURL, act::Menu>(done))
        return false;
    if (pointing(done, How::click) && isSame(done, next)) // it may mean something else by now
        return false;
    constexpr double mostOfThePicture = 0.3;
    return !outcome.region ||
           outcome.region->width() * outcome.region->height() <= mostOfThePicture;
}

} // namespace vebo
