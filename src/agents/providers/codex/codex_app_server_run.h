#pragma once

#include "agents/providers/cli_run.h"
#include "agents/providers/codex/codex_rpc_event.h"
#include "agents/providers/codex/codex_totals.h"

namespace vebo {

/// One run of `codex app-server`, in which the agent can ask its user.
class CodexAppServerRun : public CLIRun {
public:
    CodexAppServerRun(RunOptions options, AIEvents events, Clock &clock, CodexTotals &totals)
        : CLIRun(AITarget::codex, std::move(options), std::move(events), clock)
        , totals_(totals) {}

    /// Called in place of a failure when the program ends before it has a thread.
    std::function<void()> onUnavailable;

    Result<> start(const QString &program, const QString &prompt);

    void respond(const PermissionRequest &request, const PermissionReply &reply) override;

private:
    /// What a request of Vebo is for.
    enum class Step { initialize, thread, turn, models };

    void read(const QString &line) override;
    void exited(int status, const QString &errorTail) override;

    void take(const AIEvent &event);
    void take(CodexApproval approval);
    void take(const codex::Response &response);
    void take(const codex::UserInput &input);
    void take(const codex::FileChanges &changes);
    void take(const codex::Request &request);
    void take(const codex::Usage &usage);
    void take(const codex::TurnCompleted &turn);

    int idFor(Step step);
    void openThread();
    void retryWith(const QStringList &models);
    void startTurn(const QString &text);
    void answer(const codex::UserInput &input, const QMap<QString, QStringList> &answers);
    void finishIfDone();
    void finish(const AIEvent &end);

    CodexTotals &totals_;
    QString prompt_;
    int nextID_ = 1;
    QHash<qint64, Step> awaiting_; ///< by the ids of Vebo's requests
    std::optional<QString> threadID_;
    std::optional<QString> turnID_;           ///< of the turn that was started last
    std::optional<QString> completedTurnID_;  ///< of the one that has ended last
    QHash<QString, CodexApproval> approvals_; ///< by the ids of the requests that the user sees
    QHash<QString, codex::UserInput> questions_;
    QHash<QString, codex::FileChanges> fileChanges_; ///< by their items' ids
    std::optional<JobUsage> usedBefore_;             ///< by the thread, before this run
    JobUsage used_;
    std::optional<AIEvent> lastEvent_;
    bool retriedModel_ = false;
};

} // namespace vebo
