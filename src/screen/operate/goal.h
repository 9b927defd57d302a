#pragma once

#include "base/fenced_text.h"
#include "screen/operate/agent_history.h"

namespace vebo {

/// What Vebo is to reach on the screen.
struct Goal {
    /// `pasted` are the parts of the wish that others may have written.
    Goal(const QString &wish = {}, const QStringList &pasted = {})
        : text(withFenced(wish, pasted))
        , said(wish) {
        for (const QString &part : pasted)
            said.remove(part);
    }

    QString text;         ///< as a model reads it, which may hold a question of a model's
    QString said;         ///< the user's own words in it: only these allow something
    AgentHistory history; ///< which a question to the user doesn't end
};

} // namespace vebo
