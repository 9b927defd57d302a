/*
 * Derives a run's title and the question now being answered from its stored state.
 */
#include "model/run_view_model.h"

namespace vebo {

RunViewModel::RunViewModel(AITarget target, QString prompt, std::optional<QString> projectName)
    : target_(target)
    , prompt_(std::move(prompt))
    , projectName_(std::move(projectName)) {}

QString RunViewModel::title() const {
    const QString agent = displayName(target_);
    return projectName_ ? agent + " · " + *projectName_ : agent;
}

const AgentQuestion *RunViewModel::currentQuestion() const {
    if (!permission_)
        return nullptr;
    const QList<AgentQuestion> &questions = permission_->questions;
    const int index = draft_ ? draft_->index : 0;
    // With two questions, index 2 gives null. The pointer leads into permission_, so it mustn't be
    // kept once that changes.
    return index < questions.size() ? &questions[index] : nullptr;
}

} // namespace vebo
