/*
 * Checks how DecisionValidator turns a brain's decision, the hints from the user's own words and
 * the context into a Route. The result is either a delegate, with agent, project and perhaps a
 * session to resume, or a question to the user. Both are flattened to one string by told, so that
 * a table of cases can be compared. The later tests narrow what is installed and which projects
 * are known, to show what steps in when the first choice is missing.
 */
#include "brains/router/decision_validator.h"

#include <gtest/gtest.h>

#include "base/enum_names.h"

using namespace vebo;

namespace {

using enum AITarget;

// Gemini is left out of the installed ones on purpose. The order of the sessions counts: for
// claudeCode it is a1, B2, b3, so a1 is the one that "latest" finds, and garden has none at all.
ValidationContext context() {
    const auto session = [](AITarget agent, const char *id) {
        return SessionSummary{.id = id, .target = agent};
    };
    return {.projects = {{.name = "shop",
                          .sessions = {session(claudeCode, "a1"), session(codex, "c1"),
                                       session(claudeCode, "B2"), session(claudeCode, "b3")}},
                         {.name = "garden"}},
            .installed = {claude, claudeCode, codex, chatgpt}};
}

/// "codex · shop · a1", or the question.
QString told(const Route &route) {
    if (const auto *clarify = std::get_if<ClarifyRoute>(&route))
        return clarify->question;
    const auto &delegate = std::get<DelegateRoute>(route);
    QStringList parts{enumName(delegate.agent)};
    // Project and session are optional, so a part that is missing shortens the string: "claude"
    // alone means neither was set.
    if (delegate.project)
        parts += delegate.project->name;
    if (delegate.resumeSessionID)
        parts += *delegate.resumeSessionID;
    return parts.join(" · ");
}

} // namespace

TEST(DecisionValidator, SendsRequestsWhereTheyCanGo) {
    // These words tell of work on code and may go to a coding agent, whereas "what's a fjord?"
    // goes there only if a new session was asked for.
    const char fix[] = "fix the build";
    const char notFound[] = "I can't find the project “moon”. Which project?";
    const struct {
        // The fields are agent, project and session as the brain wrote them. Case and outer blanks
        // don't matter: "CHATGPT", " moon " and " Continue " are understood.
        deed::Delegate decision;
        RouteHints hints;
        // A session is found by how its ID begins: "b" fits B2 and b3, and the first, B2, wins.
        // "zz" fits none, so the latest, a1, is resumed. In garden "continue" finds nothing and a
        // new session begins. A wish for a new session beats one for the latest.
        const char *route;
    } cases[] = {
        // What the user said counts more than what a brain decides.
        {{"claude", "garden"},
         {.agent = codex, .project = "shop", .utterance = fix},
         "codex · shop"},
        {{"codex", "shop"}, {.utterance = fix}, "codex · shop"},
        // A chat application can't work in a project.
        {{"CHATGPT", "shop"}, {.utterance = fix}, "claudeCode · shop"},
        {{"ChatGPT", "moon"}, {.utterance = fix}, "chatgpt"},
        {{"none"}, {.utterance = fix}, "claude"},
        // For one that isn't installed another one for code steps in.
        {{"gemini", "shop"}, {.utterance = fix}, "claudeCode · shop"},
        {{},
         {.agent = gemini, .project = "shop", .utterance = "a blue title"},
         "claudeCode · shop"},
        {{}, {.utterance = "what's a fjord?"}, "claude"},
        // No coding agent gets a general question.
        {{"codex", "shop"}, {.utterance = "what's a fjord?"}, "claude"},
        {{"codex", "shop"}, {.newSession = true, .utterance = "what's a fjord?"}, "codex · shop"},
        // Projects
        {{}, {.agent = codex, .project = "moon", .utterance = fix}, notFound},
        {{"codex", " moon "}, {.utterance = fix}, notFound},
        {{}, {.agent = codex, .utterance = fix}, "Which project?"},
        // Sessions
        {{},
         {.agent = claudeCode, .project = "shop", .resumeLatest = true},
         "claudeCode · shop · a1"},
        {{}, {.agent = gemini, .project = "shop", .resumeLatest = true}, "claudeCode · shop · a1"},
        {{},
         {.agent = claudeCode, .project = "shop", .newSession = true, .resumeLatest = true},
         "claudeCode · shop"},
        {{"codex", "shop", " Continue "}, {.utterance = fix}, "codex · shop · c1"},
        {{"claudeCode", "shop", "b"}, {.utterance = fix}, "claudeCode · shop · B2"},
        {{"claudeCode", "shop", "zz"}, {.utterance = fix}, "claudeCode · shop · a1"},
        {{"claudeCode", "garden", "continue"}, {.utterance = fix}, "claudeCode · garden"},
    };
    for (const auto &[decision, hints, route] : cases)
        EXPECT_EQ(told(DecisionValidator::validate(decision, hints, context())), route);
}

TEST(DecisionValidator, FallsBackToWhatIsThere) {
    ValidationContext onlyCodex = context();
    onlyCodex.installed = {codex};
    // The project in focus fills the gap when neither the decision nor the hints name one.
    onlyCodex.focusProject = "garden";
    EXPECT_EQ(told(DecisionValidator::validate({}, {.utterance = "fix the build"}, onlyCodex)),
              "codex · garden");
    EXPECT_EQ(told(DecisionValidator::validate({}, {.utterance = "what's a fjord?"}, onlyCodex)),
              "Is this a job for a coding agent? Say “Claude Code, …” and the project.");
    // A chat application that the user has named is replaced by nobody.
    for (const auto &[decision, hints] : {std::pair{deed::Delegate(), RouteHints{.agent = chatgpt}},
                                          {{"ChatGPT"}, {.utterance = "fix the build"}}})
        EXPECT_EQ(told(DecisionValidator::validate(decision, hints, onlyCodex)), "chatgpt");
    // A focus that isn't among the projects counts as none, and with two projects left the user
    // must choose.
    onlyCodex.focusProject = "moon";
    EXPECT_EQ(told(DecisionValidator::validate({}, {.utterance = "fix the build"}, onlyCodex)),
              "Which project?");
    // Only shop remains, so it is taken without a question. As the user named the agent, the words
    // needn't sound like code.
    onlyCodex.projects = onlyCodex.projects.first(1);
    for (const char *words : {"fix the build", "the menu is too small"})
        EXPECT_EQ(
            told(DecisionValidator::validate({}, {.agent = codex, .utterance = words}, onlyCodex)),
            "codex · shop")
            << words;
}

TEST(DecisionValidator, NoChatApplicationGetsWorkInAProject) {
    ValidationContext onlyChat = context();
    onlyChat.installed = {claude};
    const RouteHints work{.agent = gemini, .project = "shop", .utterance = "a blue title"};
    // With no coding agent to step in, the user's choice stays, although a chat application is
    // installed.
    EXPECT_EQ(told(DecisionValidator::validate({}, work, onlyChat)), "gemini · shop")
        << "which isn't installed, as the user hears";
    // Here the brain, not the user, chose gemini, and no project is involved, so the installed
    // application takes over.
    EXPECT_EQ(told(DecisionValidator::validate({"gemini"}, {.utterance = "a story"}, onlyChat)),
              "claude");
}

TEST(DecisionValidator, ConfirmsInItsOwnWords) {
    ValidationContext italian = context();
    italian.language = Language::italian;
    // The decision is empty, so the task can only come from the user's utterance and the spoken
    // sentence from the validator, in the language of the context.
    const Route route = DecisionValidator::validate(
        {}, {.agent = codex, .project = "shop", .utterance = "sistema il login"}, italian);
    const auto &delegate = std::get<DelegateRoute>(route);
    EXPECT_EQ(delegate.speech, "Lo chiedo a Codex su shop.");
    EXPECT_EQ(delegate.task, "sistema il login");
}
