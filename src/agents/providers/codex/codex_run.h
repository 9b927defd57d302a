#pragma once

#include "agents/providers/cli_run.h"
#include "agents/providers/codex/codex_totals.h"

namespace vebo {

/// One run of `codex exec`, in which the agent can't ask anything.
class CodexRun : public CLIRun {
public:
    CodexRun(RunOptions options, AIEvents events, Clock &clock, CodexTotals &totals)
        : CLIRun(AITarget::codex, std::move(options), std::move(events), clock)
        , totals_(totals) {}

    enum class UserConfig { read, ignored };
    static QStringList arguments(const RunOptions &options, UserConfig config);

    Result<> start(const QString &program, const QString &prompt);

private:
    Result<> execute();
    void read(const QString &line) override;
    void exited(int status, const QString &errorTail) override;

    void take(const AIEvent &event);
    void charge(const JobUsage &total);

    CodexTotals &totals_;
    QString program_;
    QString prompt_;
    UserConfig config_ = UserConfig::read;
    bool startsAgain_ = false; ///< once the program has gone
    std::optional<QString> threadID_;
};

} // namespace vebo
