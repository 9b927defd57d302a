#pragma once

#include "screen/operate/agent_history.h"

namespace vebo {

/// What Vebo is to reach on the screen.
struct Goal {
    Goal(const QString &wish = {})
        : text(wish)
        , said(wish) {}

    QString text;         ///< as a model reads it, which may hold a question of a model's
    QString said;         ///< the user's own words in it: only these allow something
    AgentHistory history; ///< which a question to the user doesn't end
};

} // namespace vebo
