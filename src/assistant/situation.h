#pragma once

#include "assistant/agent_desk.h"
#include "assistant/brains.h"
#include "platform/desktop.h"

namespace vebo {

/// What brains are told of the user's situation with a request.
class Situation {
public:
    Situation(Clock &clock, AppModel &model, Brains &brains, AgentDesk &agents, Desktop &desktop)
        : clock_(clock)
        , model_(model)
        , brains_(brains)
        , agents_(agents)
        , desktop_(desktop) {}

    ContextSnapshot snapshot() const;
    /// The parts of a prompt.
    QString projects() const { return snapshot().renderProjects(12); }
    QString live() const;

private:
    Clock &clock_;
    AppModel &model_;
    Brains &brains_;
    AgentDesk &agents_;
    Desktop &desktop_;
};

} // namespace vebo
