/*
 * Answers requests about a project: its last answer, last session, history or status, or a switch
 * to it. The beginning of the request picks the intent, and one shared reader looks for a project
 * name in the words behind it. The first three intents can do without a name, the last two can't.
 */
#include "language/rules/named_in_request.h"
#include "language/rules/rules.h"
#include "language/vocabulary/agents.h"

namespace vebo::rules {
namespace {

/// What stands where a project may be named. No name: nothing but words such as "of the".
struct NamedProject {
    std::optional<QString> name;
    bool isSomethingElse = false; ///< "mostrami la cronologia di ieri"
};

// Agrees to a known project, or to any name that was introduced by a word for a project. Other
// words are something else.
NamedProject projectName(Words words, const ParseContext &context) {
    bool isProject = false;
    const auto skipConnectors = [&] {
        const Words rest = words.skip(V::projectConnectors);
        // Once a project word has been skipped this stays true, also over the second call behind
        // an agent's name.
        isProject =
            isProject || words.first(words.count() - rest.count()).containsAnyOf(V::projectWords);
        words = rest;
    };
    skipConnectors();
    if (const auto agent = targetMatch(words)) {
        words = agent->rest;
        skipConnectors();
    }
    while (words && isOneOf(words[words.count() - 1], V::projectTrailers))
        words = words.first(words.count() - 1);
    if (!words)
        return {};
    // Words behind a known name mean that more than the project was said, so the match doesn't
    // count.
    if (const auto project = knownProject(words, context); project && !project->rest)
        return {.name = project->name};
    if (isProject)
        return {.name = words.normalized()};
    return {.isSomethingElse = true};
}

// Without a name the intent is still made, with an empty project; only words about something else
// give no match.
template <typename Case>
Match aboutProject(const Words &words, const ParseContext &context) {
    const NamedProject project = projectName(words, context);
    return project.isSomethingElse ? Match() : Case{project.name};
}

} // namespace

Match projectCommand(const Words &core, const ParseContext &context) {
    const Words shown = core.skip(V::showingWords);
    // These three return at once, even without a match, so the prefixes further down aren't tried
    // for them.
    if (const int count = shown.prefix(V::lastAnswer))
        return aboutProject<intent::ReadLastAnswer>(shown.from(count), context);
    if (const int count = shown.prefix(V::lastSession))
        return aboutProject<intent::OpenLastSession>(shown.from(count), context);
    if (const int count = shown.prefix(V::history))
        return aboutProject<intent::ShowHistory>(shown.from(count), context);
    // Without a name this falls through to the status prefixes.
    if (const int count = core.prefix(V::focusPrefixes))
        if (const auto project = projectName(core.from(count), context).name)
            return intent::SwitchSession{*project, std::nullopt};
    if (const int count = core.prefix(V::projectStatusPrefixes))
        if (const auto project = projectName(core.from(count), context).name)
            return intent::ProjectStatus{*project};
    return std::nullopt;
}

} // namespace vebo::rules
