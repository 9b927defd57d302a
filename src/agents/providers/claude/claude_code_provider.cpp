/*
 * Starts a run of Claude Code: finds the program, settles which tools it may use, then launches
 * it. In a folder that Claude doesn't trust, the rules kept for the project are added to the
 * options. The provider holds the clock by reference, so the clock must outlive it.
 */
#include "agents/projects/folder_trust.h"
#include "agents/providers/claude/claude_code_run.h"
#include "agents/providers/claude/untrusted_projects.h"
#include "agents/providers/coding_agent.h"
#include "base/text.h"
#include "model/jobs/project.h"

namespace vebo {

static Task<Result<std::shared_ptr<AIRun>>> start(Clock &clock, QString prompt, RunOptions options,
                                                  AIEvents events) {
    const QString program = CO_TRY(co_await CLIRun::findProgram(AITarget::claudeCode, options.cwd));
    if (const QString project = projectFolder(options.cwd); !FolderTrust::byClaude(options.cwd)) {
        const auto allowed = UntrustedProjects::allowedIn(project);
        options.allowedTools += allowed.value_or(QStringList());
        // An absent value is not the same as an empty list: only the absent one brings the note,
        // and the project is then entered without rules.
        if (!allowed) {
            UntrustedProjects::allow({}, project);
            events(ai::Note{localized("Claude non si fida ancora di %1 e ne ignora le "
                                      "impostazioni: apri «claude» una volta in un terminale lì.",
                                      "Claude doesn't trust %1 yet and ignores its settings: open "
                                      "“claude” once in a terminal there.")
                                .arg(projectLabel(options.cwd)),
                            true});
        }
    }
    // Moves the receiver away, so the note above must be sent before this.
    const auto run = std::make_shared<ClaudeCodeRun>(options, std::move(events), clock);
    CO_TRY(run->start(program, prompt));
    co_return run;
}

template <>
AIProvider makeProvider<AITarget::claudeCode>(Clock &clock) {
    return std::bind_front(start, std::ref(clock));
}

} // namespace vebo
