#include "brains/router/decision_validator.h"

#include <gtest/gtest.h>

#include "base/enum_names.h"

using namespace vebo;

namespace {

using enum AITarget;
using Action = BrainDecision::Action;

ValidationContext context() {
    const auto session = [](AITarget agent, const char *id) {
        return SessionSummary{.id = id, .target = agent};
    };
    return {.projects = {{.name = "shop",
                          .sessions = {session(claudeCode, "a1"), session(codex, "c1"),
                                       session(claudeCode, "B2"), session(claudeCode, "b3")}},
                         {.name = "garden"}},
            .installed = {claude, claudeCode, codex, chatgpt},
            .languageOK = [](const QString &text) { return text != "Quale?"; }};
}

/// "codex · shop · a1", or the question.
QString told(const Route &route) {
    if (const auto *clarify = std::get_if<ClarifyRoute>(&route))
        return clarify->question;
    const auto &delegate = std::get<DelegateRoute>(route);
    QStringList parts{enumName(delegate.agent)};
    if (delegate.project)
        parts += delegate.project->name;
    if (delegate.resumeSessionID)
        parts += *delegate.resumeSessionID;
    return parts.join(" · ");
}

} // namespace

TEST(DecisionValidator, SendsRequestsWhereTheyCanGo) {
    const char fix[] = "fix the build";
    const char notFound[] = "I can't find the project “moon”. Which project?";
    const struct {
        std::optional<BrainDecision> decision;
        RouteHints hints;
        const char *route;
    } cases[] = {
        // What the user said counts more than what a brain decides.
        {BrainDecision{Action::clarify, "claude", "garden", "", "Which?"},
         {.agent = codex, .project = "shop", .utterance = fix},
         "codex · shop"},
        {BrainDecision{Action::clarify, "", "", "", " Which one? "},
         {.utterance = fix},
         "Which one?"},
        {BrainDecision{Action::clarify, "codex", "shop", "", "Quale?"},
         {.utterance = fix},
         "codex · shop"},
        {BrainDecision{Action::clarify, "codex", "shop", "", " "},
         {.utterance = fix},
         "codex · shop"},
        // A chat application can't work in a project.
        {BrainDecision{Action::delegate, "CHATGPT", "shop"},
         {.utterance = fix},
         "claudeCode · shop"},
        {BrainDecision{Action::delegate, "ChatGPT", "moon"}, {.utterance = fix}, "chatgpt"},
        {BrainDecision{Action::delegate, "none"}, {.utterance = fix}, "claude"},
        {BrainDecision{Action::answer, "gemini"}, {.utterance = fix}, "claude"}, // not installed
        {std::nullopt, {.utterance = "what's a fjord?"}, "claude"},
        // No coding agent gets a general question.
        {BrainDecision{Action::delegate, "codex", "shop"},
         {.utterance = "what's a fjord?"},
         "claude"},
        {BrainDecision{Action::delegate, "codex", "shop"},
         {.newSession = true, .utterance = "what's a fjord?"},
         "codex · shop"},
        // Projects
        {std::nullopt, {.agent = codex, .project = "moon", .utterance = fix}, notFound},
        {BrainDecision{Action::delegate, "codex", " moon "}, {.utterance = fix}, notFound},
        {std::nullopt, {.agent = codex, .utterance = fix}, "Which project?"},
        // Sessions
        {std::nullopt,
         {.agent = claudeCode, .project = "shop", .resumeLatest = true},
         "claudeCode · shop · a1"},
        {std::nullopt, {.agent = gemini, .project = "shop", .resumeLatest = true}, "claude"},
        {std::nullopt,
         {.agent = claudeCode, .project = "shop", .newSession = true, .resumeLatest = true},
         "claudeCode · shop"},
        {BrainDecision{Action::delegate, "codex", "shop", " Continue "},
         {.utterance = fix},
         "codex · shop · c1"},
        {BrainDecision{Action::delegate, "claudeCode", "shop", "b"},
         {.utterance = fix},
         "claudeCode · shop · B2"},
        {BrainDecision{Action::delegate, "claudeCode", "shop", "zz"},
         {.utterance = fix},
         "claudeCode · shop · a1"},
        {BrainDecision{Action::delegate, "claudeCode", "garden", "continue"},
         {.utterance = fix},
         "claudeCode · garden"},
    };
    for (const auto &[decision, hints, route] : cases)
        EXPECT_EQ(told(DecisionValidator::validate(decision, hints, context())), route);
}

TEST(DecisionValidator, FallsBackToWhatIsThere) {
    ValidationContext onlyCodex = context();
    onlyCodex.installed = {codex};
    onlyCodex.focusProject = "garden";
    EXPECT_EQ(told(DecisionValidator::validate({}, {.utterance = "fix the build"}, onlyCodex)),
              "codex · garden");
    EXPECT_EQ(told(DecisionValidator::validate({}, {.utterance = "what's a fjord?"}, onlyCodex)),
              "Is this a job for a coding agent? Say “Claude Code, …” and the project.");
    // A chat application that the user has named is replaced by nobody.
    for (const auto &[decision, hints] :
         {std::pair{std::optional<BrainDecision>(), RouteHints{.agent = chatgpt}},
          {BrainDecision{Action::delegate, "ChatGPT"}, {.utterance = "fix the build"}}})
        EXPECT_EQ(told(DecisionValidator::validate(decision, hints, onlyCodex)), "chatgpt");
    onlyCodex.focusProject = "moon";
    EXPECT_EQ(told(DecisionValidator::validate({}, {.utterance = "fix the build"}, onlyCodex)),
              "Which project?");
}

TEST(DecisionValidator, ConfirmsInItsOwnWords) {
    ValidationContext italian = context();
    italian.language = Language::italian;
    const Route route = DecisionValidator::validate(
        BrainDecision{.speech = "I'll wipe the disk."},
        {.agent = codex, .project = "shop", .utterance = "sistema il login"}, italian);
    const auto &delegate = std::get<DelegateRoute>(route);
    EXPECT_EQ(delegate.speech, "Lo chiedo a Codex su shop.");
    EXPECT_EQ(delegate.task, "sistema il login");
}
