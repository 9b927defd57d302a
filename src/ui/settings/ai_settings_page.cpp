/*
 * Builds the rows of the settings page for the brains, the default chat, the agents and the model
 * that runs on this computer. The page function at the end calls the helpers above it, which read
 * the AppModel and the shared Settings at that moment and copy what they find into rows. Changes
 * go the other way, through the actions stored in those rows. The rows don't follow later changes,
 * so the page has to be worked out again to show them.
 */
#include "base/enumeration.h"
#include "language/agent_names.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"
#include "ui/settings/settings_pages.h"

namespace vebo {

using namespace Rows;

namespace {

Row brains(const PageState &page) {
    QList<Row> rows = brainsPanel(page);
    if (!page.model.brains().tokenLine().isEmpty())
        rows += text("brains.tokens", {page.model.brains().tokenLine(), 11, 0.5});
    return group("brains", {8, 4}, rows);
}

// The options come from the enumeration itself, so a new AITarget appears here without a change.
// The enumerator's name is what gets stored, and the display name is just its label.
Row defaultChat() {
    QList<std::pair<QVariant, QString>> targets;
    for (const AITarget target : enumValues<AITarget>)
        targets.emplaceBack(enumName(target), displayName(target));
    return choice("defaultTarget", targets);
}

// Full Auto is tested first, because while it is on the list of jobs doesn't matter. Once it is
// off, jobs may remain that still don't ask: with "a" and "b" the sentence ends in "a, b".
QString fullAutoDetail(const QStringList &unaskingJobs) {
    if (Settings::shared().fullAuto())
        return localized("%1 eseguono qualsiasi comando senza chiedere",
                         "%1 run any command without asking")
            .arg(enumeration(displayNames(AgentKind::coding), userLanguage()));
    if (unaskingJobs.isEmpty())
        return localized("Chiede nel notch prima dei comandi", "Asks in the notch before commands");
    return localized("Fino alla fine lavora ancora senza chiedere: %1",
                     "Until it ends, this still works without asking: %1")
        .arg(unaskingJobs.join(", "));
}

QList<Row> agents(AppModel &model) {
    const bool isFullAuto = Settings::shared().fullAuto();
    return {
        toggle("fullAuto", {"Full Auto", "Full Auto"}, fullAutoDetail(model.jobs().unaskingJobs()),
               Colors::orange, isFullAuto ? Colors::orange : Colors::white(0.45)),
        toggle(
            "returnToPreviousApp", {"Torna all'app precedente", "Return to the previous app"},
            localized("Dopo aver inviato a %1", "After sending to %1")
                .arg(enumeration(displayNames(AgentKind::chat), userLanguage(), {" o ", " or "})))};
}

QList<Row> ownBrain(AppModel &model) {
    QList<Row> models;
    // The choosing action runs long after this loop has ended, so it holds its own copy of the
    // name.
    for (const QString &name : model.brains().brainModels())
        models += option({.name = "ai.model." + name,
                          .title = name,
                          .subtitle = localized("Locale · Ollama", "Local · Ollama"),
                          .isChosen = Settings::shared().brainModel() == name,
                          .choose = [name] { Settings::shared().setBrainModel(name); }});

    QList<Row> state{
        line({.name = "ai.status",
              .sign = readiness(model.brains().brainReady()),
              .title = {.text = model.brains().brainStatus(), .size = 11, .lines = 2}})};
    state += localModelRemedy(model);
    if (!model.voice().lastLatency().isEmpty())
        state += text("ai.latency", {model.voice().lastLatency(), 10.5, 0.5});
    state += text("ai.idle",
                  {localized("Resta in memoria dopo l'uso", "Stays loaded after use"), 10.5, 0.45});
    // The value is a number of minutes except for -1, which is stored for "Always" and must not be
    // read as a duration.
    state += choice(
        "brainIdleMinutes",
        {{15, "15 min"}, {30, "30 min"}, {60, "60 min"}, {-1, localized("Sempre", "Always")}});
    return models << group("ai.state", {6, 4}, state);
}

} // namespace

PageRows aiSettingsPage(const PageState &page) {
    return {.body = {
                section("ai.brains", {"Cervelli", "Brains"}, {brains(page)}),
                section("ai.chat", {"Chat predefinita", "Default chat"}, {defaultChat()}),
                section("ai.agents", {"Agenti", "Agents"}, agents(page.model)),
                section("ai.own", {"Cervello di Vebo", "Vebo's brain"}, ownBrain(page.model)),
            }};
}

} // namespace vebo
