#pragma once

#include "model/jobs/session_summary.h"

namespace vebo {

/// What the pages of past sessions ask for.
class SessionActions {
public:
    virtual ~SessionActions() = default;

    /// The sessions of the project in this folder, or without one those of all.
    virtual void openHistory(const std::optional<QString> &project) = 0;
    virtual void openConversation(const SessionSummary &session) = 0;

    // For the conversation on show

    /// Its agent goes on with it.
    virtual void continueConversation(const QString &task) = 0;
    /// Vebo asks for the task and listens.
    virtual void continueConversationByVoice() = 0;
    virtual void openConversationInTerminal() = 0;
};

} // namespace vebo
