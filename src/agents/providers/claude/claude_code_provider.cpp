#include "agents/providers/claude/claude_code_provider.h"

#include <QJsonArray>

#include "agents/projects/folder_trust.h"
#include "agents/providers/claude/claude_code_run.h"
#include "agents/providers/claude/claude_sessions.h"
#include "agents/providers/coding_agent.h"
#include "base/log.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "model/jobs/project.h"

namespace vebo {

namespace {

/// Whether the user hears it of this project for the first time.
bool isNewsOf(const QString &project) {
    const QString path = VeboFiles::path("untrusted-projects.json");
    QJsonArray told = VeboFiles::load(path).value_or(QJsonDocument())["told"].toArray();
    if (told.contains(project))
        return false;
    told.append(project);
    if (const auto saved = VeboFiles::save(QJsonDocument(QJsonObject{{"told", told}}), path);
        !saved)
        qCWarning(filesLog, "%s", qPrintable(saved.error().detail));
    return true;
}

} // namespace

Task<Result<std::shared_ptr<AIRun>>> ClaudeCodeProvider::start(QString prompt, RunOptions options,
                                                               Events events) {
    const QString program = CO_TRY(co_await CLIRun::findProgram(AITarget::claudeCode, options.cwd));
    if (!FolderTrust::byClaude(options.cwd) && isNewsOf(projectFolder(options.cwd)))
        events(ai::Note{localized("Claude non si fida ancora di %1 e ne ignora le impostazioni: "
                                  "apri «claude» una volta in un terminale lì.",
                                  "Claude doesn't trust %1 yet and ignores its settings: open "
                                  "“claude” once in a terminal there.")
                            .arg(projectLabel(options.cwd)),
                        true});
    const auto run = std::make_shared<ClaudeCodeRun>(options, std::move(events), clock_);
    CO_TRY(run->start(program, prompt));
    co_return run;
}

template <>
CodingAgent codingAgent<AITarget::claudeCode>() {
    return CodingAgent::of<ClaudeCodeProvider, ClaudeSessions>();
}

} // namespace vebo
