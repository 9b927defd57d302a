#pragma once

#include <algorithm>
#include <list>

#include <QPointer>

#include "agents/hooks/hook_protocol.h"
#include "base/clock.h"
#include "model/jobs/job_chip.h"
#include "model/jobs/project.h"
#include "model/jobs/run_view_model.h"
#include "model/questions/open_matter.h"

namespace vebo {

class Approvals;
class HookConnection;
class JobBoard;
class PetSignals;
class SkillIO;

/// Follows the sessions that the user runs in a terminal. Each has a chip beside the jobs, and its
/// requests are put to the user while the hook waits. The terminal asks at the same time.
class ExternalSessions : public QObject, public OpenMatter {
public:
    ExternalSessions(SkillIO &io, Approvals &approvals, JobBoard &board, PetSignals &pet);

    void handle(const HookEvent &event, HookConnection &hook);

    /// How many requests wait, also behind another one of their session.
    size_t heldRequests() const;

    /// No more events will come.
    void forgetAll();

    /// Only the terminal can still take the answer.
    bool isOpen() const override { return std::ranges::any_of(sessions_, &Session::asksThere); }
    bool waitsOn() const override { return true; }
    Reception take(const UserWords &words) override;
    void end() override {}

private:
    struct Pending {
        PermissionRequest request;
        QPointer<HookConnection> hook;
        DelayedCall timeLimit;
    };
    struct Session {
        QString id;
        int chipID = 0; ///< below 0, apart from the jobs' numbers
        std::shared_ptr<RunViewModel> run;
        QString folder; ///< of its project
        QString transcript;
        milliseconds lastActivity{};
        std::list<Pending> pending; ///< the first one is the run's request
        bool asksThere = false;     ///< the user has let the time for Vebo's question pass

        JobState state() const;
        bool isAtWork() const { return run->status() == RunViewModel::Status::running; }
    };

    Session &sessionFor(const HookEvent &event);
    void prune();
    Project projectAt(const QString &folder) const;

    void take(const HookEvent &event, Session &session);
    void finish(const HookEvent &event, Session &session);
    void hold(const PermissionRequest &request, HookConnection &hook, Session &session);
    bool resolve(const QString &requestID, const std::optional<PermissionReply> &reply);
    void releaseUsed(const PermissionRequest &use, const Session &session);
    void releaseAll(Session &session);
    void presentFirst(Session &session);
    void updateBoard();
    void lookForInterruptions();
    int lastWords() const;

    SkillIO &io_;
    Approvals &approvals_;
    JobBoard &board_;
    PetSignals &pet_;
    std::list<Session> sessions_; ///< the oldest first
    int nextChip_ = -1;
    /// What had been said last when the time for an answer was over: only the next word can still
    /// be meant for that.
    std::optional<int> leftToTerminalAt_;
    DelayedCall nextLook_; ///< while a session is at work
};

} // namespace vebo
