#include "brains/router/decision_validator.h"

#include <QMap>

#include "language/text_normalizer.h"

namespace vebo::DecisionValidator {

std::optional<AITarget> agent(const QString &name) {
    static const QMap<QString, AITarget> agents{
        {"claudecode", AITarget::claudeCode}, {"codex", AITarget::codex},
        {"claude", AITarget::claude},         {"chatgpt", AITarget::chatgpt},
        {"gpt", AITarget::chatgpt},           {"gemini", AITarget::gemini},
        {"geminicli", AITarget::gemini},
    };
    const auto found = agents.find(TextNormalizer::compact(name));
    return found == agents.end() ? std::nullopt : std::optional(*found);
}

} // namespace vebo::DecisionValidator
