/*
 * Handles the sessions of agents: switching to one, starting a new chat and continuing earlier
 * work. Each is known by how the request begins, and they are tried in that order. Names of agents
 * and projects are read from the words that follow; a request to continue that doesn't sound like
 * a job goes to the brains.
 */
#include "language/rules/named_in_request.h"
#include "language/rules/rules.h"
#include "language/vocabulary/agents.h"
#include "language/vocabulary/request_kinds.h"

namespace vebo::rules {

/// "continua la musica" is for the player.
static constexpr V::Phrase playedWords[] = {
    "musica",  "canzone", "brano", "traccia", "pezzo",    "riproduzione", "video",
    "podcast", "music",   "song",  "track",   "playback", "playing",
};

/// "passa alla sessione di Codex in Orto"
static Match switchSession(const Words &named, const ParseContext &context) {
    // The agent may come first or behind connecting words, so it is looked for twice.
    auto agent = targetMatch(named);
    Words project = (agent ? agent->rest : named).skip(V::sessionConnectors);
    if (!agent) {
        agent = targetMatch(project);
        // An agent's name with nothing behind it is taken as the project's, and the agent is
        // forgotten.
        const Words rest = agent ? agent->rest.skip(V::sessionConnectors) : project;
        if (rest)
            project = rest;
        else
            agent.reset(); // "la sessione di Codex": a project may be called that
    }
    if (!project)
        return std::nullopt;
    // A known project is given by its listed name, without the words behind it; an unknown one
    // keeps all its words.
    const auto known = knownProject(project, context);
    return intent::SwitchSession{known ? known->name : project.normalized(),
                                 agent ? std::optional(agent->agent) : std::nullopt};
}

/// "nuova chat con ChatGPT"; with a task behind it, that task in a new session.
static Match newChat(const Words &core, const Words &rest, const ParseContext &context) {
    const Words named = rest.skip(V::chatConnectors);
    if (!named)
        return intent::NewChat{};
    // Only an agent's name with nothing behind it makes a plain new chat. Anything more is read as
    // a task.
    if (const auto agent = targetMatch(named); agent && !agent->rest)
        return intent::NewChat{agent->agent};
    // Takes the words from "new chat" on, not just those behind it, because sessionPrefix reads
    // that part itself to find project and task.
    const SessionPrefix session = sessionPrefix(core, context);
    return intent::Ask{std::nullopt, session.rest.written(), session.project, true};
}

Match sessionCommand(const Words &core, const ParseContext &context) {
    if (const Words named = core.after(V::sessionSwitch))
        return switchSession(named, context);
    constexpr V::Phrase beginning[] = {"start", "open", "begin", "inizia", "apri", "a", "una"};
    // Lets "apri una nuova chat" and "nuova chat" meet the same prefixes.
    const Words chat = core.skip(beginning);
    if (const int count = chat.prefix(V::newChat))
        return newChat(chat, chat.from(count), context);
    const int count = core.prefix(V::continueWords);
    if (!count)
        return std::nullopt;
    const Words task = core.from(count);
    // "Continue" alone counts as a job, and so does a task that surely names a known project; a
    // merely possible one isn't enough.
    const bool isJob = !task || task.prefix(V::continuedJob) || task.holds(V::codingWords) ||
                       !projectsNamed(task, context).meant.isEmpty();
    // A word for something played outweighs every sign of a job.
    if (!isJob || core.containsAnyOf(playedWords))
        return askBrains(core);
    return intent::ContinueSession{unlessEmpty(task.written())};
}

} // namespace vebo::rules
