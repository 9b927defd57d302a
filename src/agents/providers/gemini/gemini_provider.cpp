/*
 * Runs the `gemini` program for one prompt and reports what it prints as events. The provider made
 * at the end finds the program, starts a run with it and hands that run back; an error on the way
 * is returned instead. While the program runs, each line goes through GeminiStreamParser, and its
 * exit status is looked at last.
 */
#include "agents/providers/cli_run.h"
#include "agents/providers/coding_agent.h"
#include "agents/providers/gemini/gemini_stream_parser.h"
#include "base/text.h"
#include "model/jobs/project.h"

namespace vebo {

namespace {

constexpr int untrustedFolderStatus = 55;

class GeminiRun : public CLIRun {
public:
    GeminiRun(RunOptions options, AIEvents events, Clock &clock)
        : CLIRun(AITarget::gemini, std::move(options), std::move(events), clock) {}

    Result<> start(const QString &program, const QString &prompt) {
        // The prompt isn't among the arguments: it is written to the program's input, and closing
        // that marks its end. When launching fails, TRY returns before anything is written.
        TRY(launch(program, GeminiStreamParser::arguments(options())));
        write(prompt);
        closeInput();
        return {};
    }

private:
    void read(const QString &line) override {
        for (const AIEvent &event : GeminiStreamParser::parse(line))
            report(event);
    }

    /// It has settings that can run commands: whether those may is for the user alone to say.
    void exited(int status, const QString &errorTail) override {
        // Any other status is left to CLIRun, together with the tail of the errors.
        if (status != untrustedFolderStatus)
            return CLIRun::exited(status, errorTail);
        report(ai::Failed{
            localized("Non si fida ancora di questa cartella: apri «gemini» una volta in un "
                      "terminale in %1.",
                      "It doesn't trust this folder yet: open “gemini” once in a terminal in %1.")
                .arg(projectLabel(options().cwd))});
    }
};

// The prompt, options and events are taken by value, so that they live on in the coroutine while
// it waits for the program to be found.
Task<Result<std::shared_ptr<AIRun>>> start(Clock &clock, QString prompt, RunOptions options,
                                           AIEvents events) {
    const QString program = CO_TRY(co_await CLIRun::findProgram(AITarget::gemini, options.cwd));
    const auto run = std::make_shared<GeminiRun>(options, std::move(events), clock);
    CO_TRY(run->start(program, prompt));
    co_return run;
}

} // namespace

template <>
AIProvider makeProvider<AITarget::gemini>(Clock &clock) {
    // The clock is bound by reference, not copied, so it must outlive the provider.
    return std::bind_front(start, std::ref(clock));
}

} // namespace vebo
