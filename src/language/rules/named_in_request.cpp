/*
 * Finds agents and projects named in a request. targetMatch() and knownProject() look only at the
 * beginning of the words, prefer the longest name and return what follows it. The other functions
 * use them to walk on: projectsNamed() through a whole request, sessionPrefix() over its opening,
 * and namesAlone() over words that must hold nothing but names. Projects that are surely meant are
 * kept apart from those that are only possible.
 */
#include "language/rules/named_in_request.h"

#include <algorithm>

#include <QHash>

#include "base/enum_names.h"
#include "language/agent_names.h"
#include "language/clause.h"
#include "language/project_names.h"
#include "language/text_language.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/agents.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/request_kinds.h"

namespace vebo::rules {

bool beginsLikeARequest(const Words &words) {
    return words && (isOneOf(words[0], V::questionWords) || isOneOf(words[0], V::screenVerbs) ||
                     isOneOf(words[0], V::otherOrders));
}

QString workerCalled(AITarget agent) {
    // An agent whose enum name is also known as a program's is replaced by that program's agent;
    // otherwise it stays itself.
    return enumName(agentOfProgram(enumName(agent)).value_or(agent));
}

QList<AITarget> agentsIn(const QString &text) {
    const Request request(text);
    QList<AITarget> agents;
    // Goes on by one word even after a match, and an agent named twice is listed twice.
    for (int place = 0; place < request.words().count(); ++place)
        if (const auto named = targetMatch(request.words().from(place)))
            agents += named->agent;
    return agents;
}

std::optional<NamedAgent> targetMatch(const Words &words) {
    V::Phrase longest;
    std::optional<AITarget> named;
    // If "claude" and "claude code" are both spoken names, the longer one wins, so "code" doesn't
    // remain as part of the task. Between names of equal length the first one found stays.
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

static constexpr int longestName = 3; // in words

std::optional<KnownProject> knownProject(const Words &words, const ParseContext &context,
                                         double threshold) {
    // Tries three words, then two, then one, so a long name isn't cut short by a project called
    // like its first word. Empty words give nothing.
    for (int count = std::min(words.count(), longestName); count > 0; --count) {
        const auto index =
            ProjectNames::best(words.first(count).normalized(), context.projectNames, threshold);
        // Returns the name as the project has it, not as it was heard.
        if (index)
            return KnownProject{context.projectNames[*index], words.from(count)};
    }
    return std::nullopt;
}

namespace {

/// Finds names as they are written: other words are like one by chance.
class ExactNames {
public:
    explicit ExactNames(const ParseContext &context) {
        // Names that are the same once compacted share one key, and the last of them is kept.
        for (const QString &name : context.projectNames)
            names_.insert(TextNormalizer::compact(name), name);
    }

    std::optional<KnownProject> find(const Words &words) const {
        for (int count = std::min(words.count(), longestName); count > 0; --count)
            if (const auto name =
                    names_.find(TextNormalizer::compact(words.first(count).normalized()));
                name != names_.end())
                return KnownProject{*name, words.from(count)};
        return std::nullopt;
    }

private:
    QHash<QString, QString> names_;
};

/// "a" is one in English, and "to" in Italian.
bool isArticle(const Words &words) {
    // The language is judged by the whole request, as these few words may tell too little; the
    // user's own language decides where that fails. The words mustn't be empty.
    return words[0] == "a" &&
           languageOf(words.request().text()).value_or(userLanguage()) == Language::english;
}

struct Mention : KnownProject {
    bool isMeant; ///< and no ordinary word
};

/// "Clean up farm", "clean up farm and shop"
bool endsWithNames(Words words, const ExactNames &names) {
    constexpr V::Phrase joining[] = {"e", "ed", "and"};
    // For "farm and shop", "farm" is found, then "and" is skipped and "shop" found, and nothing is
    // left. Empty words pass too, since the name before them was the last.
    while (const auto project = names.find(words.skip(joining)))
        words = project->rest;
    return !words;
}

/// `isBare`: no article or the like stands before the words.
std::optional<Mention> mentionAt(const Words &words, bool isBare, const ExactNames &names,
                                 const ParseContext &context) {
    // The tests below run from the surest sign to the vaguest, and the first hit is returned.
    const int prefix = words.prefix(V::projectPrefixes);
    const Words named = words.from(prefix);
    if (prefix)
        if (const auto project = knownProject(named, context))
            return Mention{*project, true};
    // Two words before it are sign enough to take the next word as a project's name; after a
    // single one, the tests below go on.
    if (prefix == 2 && named) // "in project moon", which isn't known
        return Mention{{named.first(1).normalized(), named.from(1)}, true};
    const Words ofThat = words.after(V::placeWordsWithArticle);
    const Words place = ofThat ? ofThat : words.after(V::placeWords).skip(V::definiteArticles);
    // In English "a farm" is any farm, but in Italian "a" can lead to the project.
    if (const auto project = names.find(place); project && !isArticle(words))
        return Mention{*project, true};
    // A name without a place word is surely meant only if names alone follow up to the end, or a
    // word for project comes right after it. Otherwise it may be an ordinary word and is only
    // possible.
    if (const auto project = names.find(words))
        return Mention{*project, (isBare && endsWithNames(project->rest, names)) ||
                                     project->rest.prefix(V::projectWords) > 0};
    if (const auto project = knownProject(words.after(V::inWords), context))
        return Mention{*project, true};
    // Accepts a looser likeness than before, so the result is never more than possible.
    const Words name = words.after(V::placeWords); // which may be misheard
    if (name && !isSmall(name.word(0).toString()) && !isArticle(words))
        if (const auto project = knownProject(name, context, unclear))
            return Mention{*project, false};
    return std::nullopt;
}

} // namespace

NamedProjects projectsNamed(const Words &request, const ParseContext &context) {
    const ExactNames names(context);
    NamedProjects named;
    bool isBare = true;
    for (Words rest = request; rest;) {
        const auto mention = mentionAt(rest, isBare, names, context);
        if (mention)
            (mention->isMeant ? named.meant : named.possible).append(mention->name);
        // Must come before moving on: it looks at the word just passed, and so tells the next
        // round whether an article or the like stands before its words.
        isBare = !isOneOf(rest[0], V::beforeThings) && !isOneOf(rest[0], V::belonging);
        rest = mention ? mention->rest : rest.from(1);
    }
    // A project named twice counts once, so that callers can take more than one entry as a real
    // choice between projects.
    named.meant.removeDuplicates();
    named.possible.removeDuplicates();
    return named;
}

// Takes the words for a new session and the project off the front, in either order, and leaves the
// task in `rest`.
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
        // After words that announce a project, an unknown name is still taken, by its first word.
        // After a mere "in" it isn't, as what follows may be part of the task, and the words stay
        // untouched.
        if (!readProject(named)) {
            result.project = named.first(1).normalized();
            result.rest = named.from(1);
        }
    } else if (const Words place = result.rest.after(V::inWords)) {
        readProject(place);
    }
    // The words for a new session may also follow the project. They are read once, so a repetition
    // stays in the task.
    if (!result.isNew)
        readNewSession();
    return result;
}

std::optional<NamesAlone> namesAlone(Words words, const ParseContext &context, double threshold) {
    NamesAlone names;
    while (words) {
        // A word that fits both a project and an agent counts as the project first. Each is taken
        // once: a second project must pass as an agent or a filler, or the whole text is refused.
        if (const auto project = knownProject(words, context, threshold);
            project && !names.project) {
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
    // Fillers alone, or no words at all, name nothing.
    return names.agent || names.project ? std::optional(names) : std::nullopt;
}

} // namespace vebo::rules
