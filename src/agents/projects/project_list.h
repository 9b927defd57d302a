#pragma once

#include "agents/providers/ai_provider.h"
#include "language/ai_target.h"
#include "model/app_model.h"

namespace vebo {

/// The projects that the user may name, and the agents that can work on them.
class ProjectList {
public:
    explicit ProjectList(AppModel &model)
        : model_(model) {}

    /// Looks for the programs of these agents.
    Task<> findAgents(QList<AITarget> supported);
    /// Looks for projects again.
    void refresh();
    Task<> read(); ///< the same, for whoever waits for them

    /// Absent until they have been looked for.
    const std::optional<QSet<AITarget>> &installed() const { return installed_; }

private:
    AppModel &model_;
    std::optional<QSet<AITarget>> installed_;
    TaskSlot reading_;
};

} // namespace vebo
