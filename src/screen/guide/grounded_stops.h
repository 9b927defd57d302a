#pragma once

#include "model/buddy/buddy_stop.h"
#include "screen/guide/sight.h"
#include "screen/perceive/grounding.h"

namespace vebo {

class InputGuard;

/// Turns the places at which a model pointed into places for the buddy. What a program says of its
/// controls counts more than the model's aim.
class GroundedStops {
public:
    /// Seven at most, in their order. A control that the question names in full replaces all that
    /// miss it. For a command in a closed menu the menu is opened, and stays so, where a guard can
    /// tell that the user isn't typing; else its title is pointed at.
    static Task<QList<BuddyStop>> find(Clock &clock, Perception &eyes, Sight sight,
                                       GroundedReply reply, QString question,
                                       const InputGuard *guard = nullptr);

private:
    GroundedStops(Clock &clock, Perception &eyes, const Sight &sight, UIMap targets,
                  const InputGuard *guard);

    QList<GroundedSpot> meantSpots(const GroundedReply &reply, const QString &question) const;
    std::optional<UIControl> namedNear(const GroundedSpot &spot) const;
    Task<> add(GroundedSpot spot);
    void addMenuTitle(const UIControl &title, const QStringList &path);
    Task<bool> openMenu(UIControl title);
    Task<> hover(QPointF point);
    Task<std::optional<QRectF>> frameOnceOpen(UIElement item);
    Task<> goThroughMenu(UIControl command, QString label);

    Clock &clock_;
    Perception &eyes_;
    const Sight &sight_;
    UIMap targets_;
    const InputGuard *guard_;
    bool hasMenu_ = false; ///< only one can be open
    QList<BuddyStop> stops_;
};

} // namespace vebo
