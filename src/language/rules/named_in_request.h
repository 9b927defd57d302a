#pragma once

#include <optional>

#include "language/intent_parser.h"
#include "language/words.h"

/// Agents and projects that a request names.
namespace vebo::rules {

struct NamedAgent {
    AITarget agent;
    Words rest; ///< what follows the name
};

/// With a verb or a question word, as no name does.
bool beginsLikeARequest(const Words &words);

/// The agent with whose name the words begin.
std::optional<NamedAgent> targetMatch(const Words &words);

/// Of the agent whose work in a project is meant: many call Claude Code just "Claude".
QString workerCalled(AITarget agent);

/// All that it names
QList<AITarget> agentsIn(const QString &request);

struct KnownProject {
    QString name; ///< as the list of projects writes it
    Words rest;
};

/// The known project with whose name the words begin, however it was spelled. `unclear` is enough
/// to ask whether it is meant.
constexpr double clear = 0.85, unclear = 0.6;
std::optional<KnownProject> knownProject(const Words &words, const ParseContext &context,
                                         double threshold = clear);

/// The known projects that a request names, wherever they stand in it.
struct NamedProjects {
    QStringList meant;    ///< "fix the login in orto and add a test"
    QStringList possible; ///< what may also be an ordinary word, or was misheard: "fix the login"
};
NamedProjects projectsNamed(const Words &request, const ParseContext &context);

/// Where an agent should work, said before what it should do.
struct SessionPrefix {
    std::optional<QString> project;
    bool isNew = false;
    Words rest;
};

/// "nuova sessione nel progetto orto …", in any order, or nothing of it.
SessionPrefix sessionPrefix(const Words &words, const ParseContext &context);

/// "orto", "the shop one", "with codex": names, and no task.
struct NamesAlone {
    std::optional<AITarget> agent;
    std::optional<QString> project;
};
std::optional<NamesAlone> namesAlone(Words words, const ParseContext &context,
                                     double threshold = clear);

} // namespace vebo::rules
