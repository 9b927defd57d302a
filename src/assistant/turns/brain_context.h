#pragma once

#include "brains/context_snapshot.h"
#include "brains/online/upper_brain.h"

namespace vebo {

class AppModel;
class Brains;
class Clock;
class CodingJobs;
struct Desktop;
class History;

/// What brains are told of the user's situation with a request.
class BrainContext {
public:
    BrainContext(Clock &clock, AppModel &model, const History &history, Brains &brains,
                 CodingJobs &agents, Desktop &desktop)
        : clock_(clock)
        , model_(model)
        , history_(history)
        , brains_(brains)
        , agents_(agents)
        , desktop_(desktop) {}

    ContextSnapshot snapshot() const;
    /// These become parts of a prompt.
    QString projects() const { return snapshot().renderProjects(12); }
    QString live() const { return now().renderLive(); }
    Situation situation() const;

private:
    ContextSnapshot now() const;

    Clock &clock_;
    AppModel &model_;
    const History &history_;
    Brains &brains_;
    CodingJobs &agents_;
    Desktop &desktop_;
};

} // namespace vebo
