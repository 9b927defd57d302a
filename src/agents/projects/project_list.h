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
    void findAgents(const QList<AITarget> &supported);
    /// Looks for projects again.
    void refresh();
    Task<> read(); ///< the same, for whoever waits for them

    /// Empty until they have been looked for.
    const QSet<AITarget> &installed() const { return installed_; }
    bool hasFoundAgents() const { return hasFoundAgents_; }

private:
    Task<> findAgentsLater(QList<AITarget> supported);

    AppModel &model_;
    QSet<AITarget> installed_;
    bool hasFoundAgents_ = false;
    TaskSlot finding_;
    TaskSlot reading_;
};

} // namespace vebo
