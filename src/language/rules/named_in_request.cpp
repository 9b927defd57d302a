#include "language/rules/named_in_request.h"

#include <algorithm>

#include "base/enum_names.h"
#include "language/project_names.h"
#include "language/vocabulary/agents.h"
#include "language/vocabulary/guide.h"

namespace vebo::rules {

bool beginsLikeARequest(const Words &words) {
    return words && (isOneOf(words[0], V::questionWords) || isOneOf(words[0], V::screenVerbs) ||
                     isOneOf(words[0], V::otherOrders));
}

std::optional<NamedAgent> targetMatch(const Words &words) {
    V::Phrase longest;
    std::optional<AITarget> named;
    for (const AITarget agent : enumValues<AITarget>)
        for (const V::Phrase name : agentEntry(agent).spoken)
            if (name.size() > longest.size() && beginsWithPhrase(words.text(), name)) {
                longest = name;
                named = agent;
            }
    if (!named)
        return std::nullopt;
    return NamedAgent{*named, words.from(wordCount(longest))};
}

std::optional<KnownProject> knownProject(const Words &words, const ParseContext &context) {
    constexpr int longestName = 3; // in words
    constexpr double threshold = 0.85;
    for (int count = std::min(words.count(), longestName); count > 0; --count) {
        const auto index =
            ProjectNames::best(words.first(count).normalized(), context.projectNames, threshold);
        if (index)
            return KnownProject{context.projectNames[*index], words.from(count)};
    }
    return std::nullopt;
}

std::optional<QString> projectInTask(const Words &task, const ParseContext &context) {
    for (int index = task.count() - 1; index >= 0; --index) {
        const Words rest = task.from(index);
        if (const auto project = knownProject(rest.after(V::projectPrefixes), context))
            return project->name;
        if (const auto project = knownProject(rest.after(V::inWords), context);
            project && project->rest.isEmpty())
            return project->name;
    }
    return std::nullopt;
}

SessionPrefix sessionPrefix(const Words &words, const ParseContext &context) {
    SessionPrefix result{.rest = words};
    const auto readNewSession = [&result] {
        const int count = result.rest.prefix(V::newSession);
        result.isNew = result.isNew || count > 0;
        result.rest = result.rest.from(count);
    };
    const auto readProject = [&](const Words &named) {
        const auto project = knownProject(named, context);
        if (!project)
            return false;
        result.project = project->name;
        result.rest = project->rest;
        return true;
    };

    readNewSession();
    if (const Words named = result.rest.after(V::projectPrefixes)) {
        if (!readProject(named)) {
            result.project = named.first(1).normalized();
            result.rest = named.from(1);
        }
    } else if (const Words place = result.rest.after(V::inWords)) {
        readProject(place);
    }
    if (!result.isNew)
        readNewSession();
    return result;
}

std::optional<NamesAlone> namesAlone(Words words, const ParseContext &context) {
    NamesAlone names;
    while (words) {
        if (const auto project = knownProject(words, context); project && !names.project) {
            names.project = project->name;
            words = project->rest;
        } else if (const auto target = targetMatch(words); target && !names.agent) {
            names.agent = target->agent;
            words = target->rest;
        } else if (isOneOf(words[0], V::aroundNames)) {
            words = words.from(1);
        } else {
            return std::nullopt;
        }
    }
    return names.agent || names.project ? std::optional(names) : std::nullopt;
}

} // namespace vebo::rules
