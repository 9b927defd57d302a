#pragma once

#include <functional>
#include <memory>

#include "base/error.h"
#include "base/task.h"
#include "model/jobs/ai_event.h"

namespace vebo {

struct RunOptions {
    QString cwd;                     ///< the folder in which the agent works
    std::optional<QString> resumeID; ///< the conversation to go on with
    bool fullAuto = false;           ///< without asking for permissions
    QStringList allowedTools;        ///< permission rules granted from the start
    bool newChat = false;            ///< not in a conversation that is still open
    int jobID = 0;

    bool operator==(const RunOptions &) const = default;
};

/// An agent at work. Destroying it ends the agent, and no event follows.
class AIRun {
public:
    virtual ~AIRun() = default;

    /// Ends the agent and reports ai::Failed.
    virtual void cancel() = 0;

    /// Answers a request of this run. Does nothing when nobody waits for the answer.
    virtual void respond(const PermissionRequest &, const PermissionReply &) {}

    /// Goes on with another prompt. Only an agent that has answered, and whose command still runs,
    /// can take one: else this gives false.
    virtual bool goOn(const QString & /*prompt*/) { return false; }

    /// Waits until the agent no longer touches any file, which may be some seconds after it has
    /// reported its end. For one caller at a time.
    virtual Task<> ended() { co_return; }
};

using AIEvents = std::function<void(const AIEvent &)>;

/// Starts a kind of coding agent or chat application, which may have any number of runs at once.
/// Events come until ai::Finished or ai::Failed; JobUsage may still follow. An event's receiver may
/// let go of the run. It must outlive its runs.
using AIProvider = std::function<Task<Result<std::shared_ptr<AIRun>>>(
    QString prompt, RunOptions options, AIEvents events)>;

} // namespace vebo
