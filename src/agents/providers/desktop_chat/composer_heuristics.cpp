/*
 * Judges fields by their labels and compares a field's content with a prompt, both on normalized
 * text. A label that names another purpose rules a field out before anything speaks for it.
 */
#include "agents/providers/desktop_chat/composer_heuristics.h"

#include <algorithm>

#include "base/characters.h"
#include "language/text_normalizer.h"

namespace vebo::ComposerHeuristics {

namespace {

constexpr const char *otherFields[] = {
    "terminal", "terminale", "search",   "cerca", "find",    "trova",     "filter",
    "filtra",   "rename",    "rinomina", "url",   "address", "indirizzo", "password",
};

constexpr const char *composerPhrases[] = {
    "chiedi qualsiasi cosa",
    "ask anything",
    "message",
    "messaggio",
    "rispondi a",
    "reply to",
    "how can i help",
    "come posso aiutarti",
    "scrivi",
    "chiedi",
    "ask",
    "type a message",
    "send a message",
    "invia un messaggio",
    "write",
    "prompt",
};

} // namespace

std::optional<int> score(bool isMultiLine, const QStringList &labels) {
    const QString text = TextNormalizer::normalize(labels.join(' '));
    const QStringList words = text.split(' ');
    const bool isOther = std::ranges::any_of(otherFields, [&](const char *entry) {
        const QLatin1StringView word(entry);
        return words.contains(word) || text.contains(word + ' ');
    });
    // Labels that normalize to "search messages" give nothing, although "message" is among the
    // phrases.
    if (isOther)
        return std::nullopt;
    const bool isCalledSo = std::ranges::any_of(composerPhrases, [&](const char *phrase) {
        return text.contains(QLatin1StringView(phrase));
    });
    // The results are 1 for several lines, 3 for a phrase and 4 for both. More phrases add
    // nothing, and 0 becomes no score.
    const int score = (isMultiLine ? 1 : 0) + (isCalledSo ? 3 : 0);
    return score ? std::optional(score) : std::nullopt;
}

bool promptLanded(const std::optional<QString> &value, const QString &prompt) {
    // The first 30 characters are enough to recognise it. An empty prompt matches no field, which
    // callers with nothing left over rely on.
    const QString beginning = firstCharacters(TextNormalizer::normalize(prompt), 30);
    return value && !beginning.isEmpty() && TextNormalizer::normalize(*value).contains(beginning);
}

} // namespace vebo::ComposerHeuristics
