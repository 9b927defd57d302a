#include "developer/pages/agent_states.h"

#include "model/settings.h"

namespace vebo {

namespace {

void connected(AppModel &model) {
    Settings::shared().setNtfyTopic("vebo-7k2m9qa4x1c8v5b3n6d0f2gh");
    Settings::shared().setNtfyEnabled(true);
    model.setHooksConnected(true);
    model.setHookStatus(localized("Collegato", "Connected"));
    model.setUsageLine(localized("Oggi: 3 lavori, 48k token.", "Today: 3 jobs, 48k tokens."));
    model.open(NotchPage::agents);
}

void notConnected(AppModel &model) {
    model.setHookStatus(localized("Non collegato: ~/.claude/settings.json non è un JSON valido",
                                  "Not connected: ~/.claude/settings.json is not valid JSON"));
    model.open(NotchPage::agents);
}

void terminalAsks(AppModel &model) {
    const auto run = std::make_shared<RunViewModel>(
        AITarget::claudeCode, localized("Sessione nel terminale", "Terminal session"), "orto");
    run->apply(ai::Note{localized("› sistema i test", "› fix the tests")});
    run->apply(PermissionRequest{.id = "1", .toolName = "Bash", .summary = "npm test"});
    model.setJobChips(
        {{.id = 1, .agent = AITarget::codex, .project = "shop", .state = JobState::running},
         {.id = -1,
          .project = "orto",
          .state = JobState::waiting,
          .focused = true,
          .external = true}});
    model.setRunningCount(2);
    model.setRun(run);
    model.open(NotchPage::jobs);
}

} // namespace

std::vector<NamedState> agentStates() {
    return {{"page-agents-connected", connected},
            {"page-agents-failed", notConnected},
            {"run-terminal", terminalAsks}};
}

} // namespace vebo
