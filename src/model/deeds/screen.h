#pragma once

#include <optional>

#include <QString>

#include "model/deeds/deed_case.h"

/// What Vebo shows and does on the screen, of which a model gets pictures.
namespace vebo::deed {

/// Points at the control that the request asks for.
struct ShowMe {
    VEBO_DEED(ShowMe, nothing, answering)
    QString request;
};
/// Guides through a task step by step.
struct Walkthrough {
    VEBO_DEED(Walkthrough, nothing, answering)
    QString task;
};
/// Lets the computer-use agent act; without a task, on what was talked about. Each of its steps is
/// held against the user's words.
struct AgentTask {
    VEBO_DEED(AgentTask, nothing, reversible)
    std::optional<QString> task;
};
struct Draw {
    VEBO_DEED(Draw, nothing, lasting)
    QString what;
};

} // namespace vebo::deed
