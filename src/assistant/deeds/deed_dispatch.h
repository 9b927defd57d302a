#pragma once

#include "base/task.h"
#include "model/deeds/deed.h"
#include "model/deeds/deed_outcome.h"
#include "model/jobs/route_hints.h"
#include "model/skill_io.h"

namespace vebo {

class AgentRouter;
struct Services;

/// Who wants a deed, and how much Vebo says of it.
struct DeedOrder {
    bool isByBrain = false; ///< and not by the user's own words
    bool isLate = false;    ///< once the brain has ended its answer
    Announce announce = Announce::yes;
    QString said = {};     ///< by the brain, along with its wish
    RouteHints hints = {}; ///< of the request

    /// It reads what it wanted to know and tells the user; else Vebo does.
    bool isToldByBrain() const { return isByBrain && !isLate; }
};

/// Hands each deed to the service that does it.
class DeedDispatch {
public:
    DeedDispatch(Services &services, AgentRouter &router)
        : services_(services)
        , router_(router) {}

    Task<DeedOutcome> begin(const Deed &deed, const DeedOrder &order);
    /// Has it as it was before, see `History::takeBack`, or does again what is undone, and tells
    /// the user.
    Task<DeedOutcome> takeBack(History::Entry done, History::Extent extent);

private:
    struct Handlers;

    /// Shows what a command to the desktop has done.
    Task<DeedOutcome> shown(Task<Result<Toast>> command, DeedOrder order);
    DeedOutcome show(const Result<Toast> &outcome, const DeedOrder &order);
    /// Says so where the user hasn't ordered it in plain words, and would wonder.
    Task<DeedOutcome> darkened(Task<Result<Toast>> command, QString told, DeedOrder order);
    /// What takes a while is seen to be under way.
    Task<DeedOutcome> inSight(Task<DeedOutcome> deed);
    /// Tells the user what was found out, unless a brain does.
    Task<DeedOutcome> told(Task<DeedOutcome> question, QString symbol, DeedOrder order);

    Task<DeedOutcome> open(deed::OpenApp program, DeedOrder order);
    Task<DeedOutcome> press(MediaKey key, DeedOrder order);
    DeedOutcome calculate(const QString &expression, const DeedOrder &order);
    DeedOutcome usage() const;

    Services &services_;
    AgentRouter &router_;
};

} // namespace vebo
