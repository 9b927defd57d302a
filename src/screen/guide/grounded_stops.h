#pragma once

#include "model/buddy/buddy_stop.h"
#include "screen/guide/sight.h"
#include "screen/perceive/grounding.h"

namespace vebo {

class InputGuard;

/// Turns the places at which a model pointed into places for the buddy, seven at most, in their
/// order. What a program says of its controls counts more than the model's aim, and a control that
/// the question names in full replaces all that miss it. For a command in a closed menu the menu is
/// opened, and stays so, where a guard can tell that the user isn't typing; else its title is
/// pointed at.
Task<QList<BuddyStop>> findStops(Clock &clock, Perception &eyes, Sight sight, GroundedReply reply,
                                 QString question, const InputGuard *guard = nullptr);

} // namespace vebo
