#pragma once

#include <QString>

#include "base/task.h"
#include "brains/router/decision_validator.h"
#include "language/intent.h"
#include "model/values/brain_action.h"
#include "model/values/job_summary.h"
#include "model/values/session_summary.h"
#include "model/values/tool_outcome.h"

namespace vebo {

/// Coding jobs as the conversation meets them: their requests for permission, and being stopped.
/// There are no jobs yet, so nothing ever waits for an answer.
class AgentDesk {
public:
    virtual ~AgentDesk() = default;

    /// An agent, in a job or in a terminal, waits for the user's permission or answer.
    virtual bool isAwaitingAnswer() const { return false; }
    /// True when the words answer it.
    virtual bool handleApprovalWords(const QString &, const Intent &) { return false; }
    /// Yes or no to the request that the user is being asked about. A destructive one is not
    /// allowed by this: it asks for the word "confirm".
    virtual void answer(bool /*allow*/) {}
    /// Allows the request with this id; false when it no longer waits.
    virtual bool allow(const QString &) { return false; }

    /// Hands the request to an agent. With `confirm` Vebo says so.
    virtual void submit(const DelegateRoute &, const RouteHints &, bool /*confirm*/) {}
    /// What a brain asks about the jobs.
    virtual Task<ToolOutcome> perform(JobsAction, std::optional<int> /*job*/) {
        co_return ToolOutcome{"none"};
    }
    virtual QList<JobSummary> summaries() const { return {}; }
    virtual QSet<AITarget> installed() const { return {}; }

    virtual void cancelFocusedJob() {}
    virtual void cancelAll() {}
    virtual void continueSession(const SessionSummary &, const QString &) {}
};

} // namespace vebo
