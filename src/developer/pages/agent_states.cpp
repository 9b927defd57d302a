#include "developer/pages/named_states.h"

#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"

namespace vebo {

static void connected(AppModel &model) {
    Settings::shared().setNtfyTopic("vebo-7k2m9qa4x1c8v5b3n6d0f2gh");
    Settings::shared().setNtfyEnabled(true);
    model.jobs().setHooksConnected(true);
    model.jobs().setHookStatus(localized("Collegato", "Connected"));
    model.jobs().setUsageLine(
        localized("Oggi: 3 lavori, 48k token.", "Today: 3 jobs, 48k tokens."));
}

static void notConnected(AppModel &model) {
    model.jobs().setHookStatus(
        localized("Non collegato: ~/.claude/settings.json non è un JSON valido",
                  "Not connected: ~/.claude/settings.json is not valid JSON"));
}

static void terminalAsks(AppModel &model) {
    const auto run = std::make_shared<RunViewModel>(
        AITarget::claudeCode, localized("Sessione nel terminale", "Terminal session"), "orto");
    run->apply(ai::Note{localized("› sistema i test", "› fix the tests")});
    run->apply(PermissionRequest{.id = "1", .toolName = "Bash", .summary = "npm test"});
    model.jobs().setJobChips(
        {{.id = 1, .agent = AITarget::codex, .project = "shop", .state = JobState::running},
         {.id = -1,
          .project = "orto",
          .state = JobState::waiting,
          .focused = true,
          .external = true}});
    model.jobs().setRunningCount(2);
    model.jobs().setRun(run);
    model.notch().open(NotchPage::jobs);
}

std::vector<NamedState> agentStates() {
    return {pageState(NotchPage::agents, "connected", connected),
            pageState(NotchPage::agents, "failed", notConnected),
            {"run-terminal", terminalAsks}};
}

} // namespace vebo
