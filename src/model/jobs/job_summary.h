#pragma once

#include <optional>

#include <QString>

#include "language/ai_target.h"

namespace vebo {

/// One coding job as brains are told of it.
struct JobSummary {
    int id = 0; ///< none for one that is known only from before Vebo's start
    AITarget agent = AITarget::claudeCode;
    std::optional<QString> project; ///< its name
    QString task;                   ///< what the agent was asked
    QString state;                  ///< a short word in the user's language
    QString question = {};          ///< that the agent asks the user

    bool operator==(const JobSummary &) const = default;
};

} // namespace vebo
