/*
 * Describes the tools that deal with coding agents and turns their arguments into deeds. Each
 * entry of agentTools joins a name, a description in Italian and English, the parameters shown to
 * the model and a function that makes the deed. The schemas only tell the model what to send; git
 * and orchestrate check what really came, fill in what may be left out and give no deed when the
 * essential part is missing.
 */
#include <QJsonArray>

#include "brains/tools/tool_families.h"
#include "language/agent_names.h"

namespace vebo {

static MadeDeed git(const ToolArgs &args) {
    const auto command = args.choice<GitCommand>("action");
    // A missing agent and an unknown one end alike, as an empty name in the deed. Only an
    // unreadable action prevents the deed.
    const auto agent = agentOfProgram(args.string("agent").value_or(QString()).toLower());
    return command ? MadeDeed(deed::Git{*command, args.string("project"),
                                        agent ? enumName(*agent) : QString()})
                   : std::nullopt;
}

static MadeDeed orchestrate(const ToolArgs &args) {
    constexpr int mostTasks = 6;
    deed::Orchestrate plan;
    for (const QJsonValue &entry : args.value("tasks").toArray()) {
        // An entry that is no object becomes an empty one, which has no project and is skipped
        // below.
        const ToolArgs task(entry.toObject(), {});
        const auto project = task.string("project");
        const auto what = task.string("task");
        // Skips incomplete entries without giving up the others, and stops adding at mostTasks. Of
        // eight entries whose second lacks a project, the first and the third to seventh are kept,
        // and the eighth is dropped without notice.
        if (!project || !what || plan.tasks.size() == mostTasks)
            continue;
        const QString agent = task.string("agent").value_or(QString()).toLower();
        // An agent that is missing or unknown becomes "auto". A known one stays as the model wrote
        // it, in lower case, whereas git stores the name of the enum value.
        plan.tasks.append({*project, agentOfProgram(agent) ? agent : "auto", *what});
    }
    // Anything but "end", even no value at all, means a notice for each task.
    plan.notifyEach = args.string("notify").value_or(QString()).toLower() != "end";
    // A plan without a usable task is no deed, which also covers a missing or empty list.
    return plan.tasks.isEmpty() ? std::nullopt : MadeDeed(plan);
}

ToolFamily agentTools() {
    const QJsonObject text{{"type", "string"}};
    // The schema of one entry in "tasks". It marks nothing as required, so the check for project
    // and task in orchestrate is what enforces them. The keys here have to match those that it
    // reads.
    const QJsonObject task{
        {"type", "object"},
        {"properties", QJsonObject{{"project", text},
                                   {"agent", oneOf(QStringList("auto") + agentPrograms())},
                                   {"task", text}}}};
    return {
        {.name = "usage",
         .description = {"Consumo degli agenti oggi (lavori, token, costo stimato) e limiti di "
                         "utilizzo",
                         "Agents' usage today (jobs, tokens, estimated cost) and usage limits"},
         .deed = [](const ToolArgs &) { return MadeDeed(deed::Usage{}); }},
        {.name = "git",
         .description =
             {"Git sull'ultimo lavoro di un agente: summary (cosa ha cambiato, se è pushato), show "
              "(mostra il diff), commit, push, commitAndPush, pr (pull request), merge "
              "(unisce il worktree), undo (annulla le modifiche non committate); agent = di chi è "
              "il lavoro, se l'utente lo dice",
              "Git on an agent's latest job: summary (what changed, whether it is pushed), show "
              "(show the diff), commit, push, commitAndPush, pr (pull request), merge (merge the "
              "worktree), undo (take back what isn't committed); agent = whose work, if the user "
              "says so"},
         .parameters = {{"action", oneOf<GitCommand>(), true},
                        {"project"},
                        {"agent", oneOf(agentPrograms())}},
         .deed = git},
        {.name = "orchestrate",
         .description =
             {"Lavori in più progetti in parallelo con agenti di programmazione: tasks = [{project "
              "(dall'elenco PROGETTI), agent (solo se l'utente lo nomina), task (cosa fare, "
              "preciso)}], notify: each|end. Usalo quando l'utente chiede di lavorare su due o più "
              "progetti o di essere avvisato quando finiscono.",
              "Work in several projects in parallel with coding agents: tasks = [{project (from "
              "the PROJECTS list), agent (only if the user names one), task (what to do, "
              "precise)}], notify: each|end. Use it when the user asks to work on two or more "
              "projects or to be told when they finish."},
         .parameters = {{"tasks", QJsonObject{{"type", "array"}, {"items", task}}, true},
                        {"notify", oneOf({"each", "end"})}},
         .deed = orchestrate},
    };
}

} // namespace vebo
