#include "agents/providers/gemini/gemini_provider.h"

#include "agents/projects/folder_trust.h"
#include "agents/providers/cli_run.h"
#include "agents/providers/coding_agent.h"
#include "agents/providers/gemini/gemini_sessions.h"
#include "agents/providers/gemini/gemini_stream_parser.h"
#include "base/text.h"
#include "model/jobs/project.h"

namespace vebo {

namespace {

constexpr int untrustedFolderStatus = 55;

class GeminiRun : public CLIRun {
public:
    GeminiRun(RunOptions options, AIProvider::Events events, Clock &clock)
        : CLIRun(AITarget::gemini, std::move(options), std::move(events), clock) {}

    Result<> start(const QString &program, const QString &prompt) {
        TRY(launch(program, GeminiProvider::arguments(options())));
        write(prompt);
        closeInput();
        return {};
    }

    void respond(const PermissionRequest &, const PermissionReply &) override {}

private:
    void read(const QString &line) override {
        for (AIEvent &event : GeminiStreamParser::parse(line)) {
            if (const auto *started = std::get_if<ai::Started>(&event))
                sessionID_ = started->sessionID;
            else if (auto *finished = std::get_if<ai::Finished>(&event))
                finished->sessionID = sessionID_;
            report(event);
        }
    }

    /// It has settings that can run commands: whether those may is for the user alone to say.
    void exited(int status, const QString &errorTail) override {
        if (status != untrustedFolderStatus)
            return CLIRun::exited(status, errorTail);
        report(ai::Failed{
            localized("Non si fida ancora di questa cartella: apri «gemini» una volta in un "
                      "terminale in %1.",
                      "It doesn't trust this folder yet: open “gemini” once in a terminal in %1.")
                .arg(projectLabel(options().cwd))});
    }

    std::optional<QString> sessionID_;
};

} // namespace

QStringList GeminiProvider::arguments(const RunOptions &options) {
    QStringList arguments{"--output-format", "stream-json", "--approval-mode",
                          options.fullAuto ? "yolo" : "auto_edit"};
    if (options.resumeID)
        arguments << "--resume" << *options.resumeID;
    if (!FolderTrust::brings(options.cwd, {".gemini", ".agents", ".env"}))
        arguments << "--skip-trust"; // there is nothing that this would let run
    return arguments;
}

Task<Result<std::shared_ptr<AIRun>>> GeminiProvider::start(QString prompt, RunOptions options,
                                                           Events events) {
    const QString program = CO_TRY(co_await CLIRun::findProgram(AITarget::gemini, options.cwd));
    const auto run = std::make_shared<GeminiRun>(options, std::move(events), clock_);
    CO_TRY(run->start(program, prompt));
    co_return run;
}

template <>
CodingAgent codingAgent<AITarget::gemini>() {
    return CodingAgent::of<GeminiProvider, GeminiSessions>();
}

} // namespace vebo
