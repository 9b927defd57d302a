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

} // namespace vebo
