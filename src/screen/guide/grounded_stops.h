#pragma once

#include "model/buddy/buddy_stop.h"
#include "screen/guide/sight.h"
#include "screen/perceive/grounding.h"

namespace vebo {

/// Turns the places at which a model pointed into places for the buddy. What a program says of its
/// controls counts more than the model's aim.
class GroundedStops {
public:
    /// What happens to the menu of a command that is pointed at.
    enum class Menus { leaveClosed, open };

    /// Seven at most, in their order. A control that the question names in full replaces all that
    /// miss it. It waits only to open a menu, which then stays open.
    static Task<QList<BuddyStop>> find(Clock &clock, Perception &eyes, Sight sight,
                                       GroundedReply reply, QString question, Menus menus);

private:
    GroundedStops(Clock &clock, Perception &eyes, const Sight &sight, UIMap targets, Menus menus);

    QList<GroundedSpot> meantSpots(const GroundedReply &reply, const QString &question) const;
    std::optional<UIControl> namedNear(const GroundedSpot &spot) const;
    Task<> add(GroundedSpot spot);
    void addMenuTitle(const QStringList &path);
    Task<> hover(QPointF point);
    Task<std::optional<QRectF>> frameOnceOpen(UIElement item);
    Task<> openMenu(UIControl command, QString label);

    Clock &clock_;
    Perception &eyes_;
    const Sight &sight_;
    UIMap targets_;
    Menus menus_;
    bool hasMenu_ = false; ///< only one can be open
    QList<BuddyStop> stops_;
};

} // namespace vebo
