#include "brains/online/key_recognition.h"

#include <QRegularExpression>

#include "base/characters.h"
#include "brains/online/provider_credential.h"
#include "model/providers/provider_catalog.h"

namespace vebo::ProviderCatalog {

bool isKeyless(const QString &provider) {
    const ProviderEntry *known = entry(provider);
    return known && known->setup == SetupEase::keyless;
}

bool looksLikeKey(const QString &text, const ProviderEntry &entry) {
    const QString key = text.trimmed();
    if (key.isEmpty() || characterCount(key) > 399)
        return false;
    if (entry.needsAccount)
        if (const auto halves = ProviderCredential::split(key))
            return looksLikeKey(halves->token, entry);
    if (entry.keyPattern)
        return QRegularExpression(QRegularExpression::anchoredPattern(*entry.keyPattern))
            .match(key)
            .hasMatch();
    return characterCount(key) >= 20 && !key.contains(' ');
}

bool beginsLikeKey(const QString &text, const ProviderEntry &entry) {
    constexpr qsizetype beginning = 4; // "gsk_"
    return !entry.keyPattern ||
           QRegularExpression(QRegularExpression::anchoredPattern(*entry.keyPattern))
               .match(text.left(beginning), 0, QRegularExpression::PartialPreferCompleteMatch)
               .hasPartialMatch();
}

const ProviderEntry *providerOfKey(const QString &text) {
    static const std::pair<const char *, const char *> beginnings[] = {
        {"AIza", "gemini"},       {"AQ.", "gemini"},        {"gsk_", "groq"},
        {"sk-or-", "openrouter"}, {"vck_", "vercel"},       {"cfut_", "cloudflare"},
        {"cfat_", "cloudflare"},  {"rqsty-sk-", "requesty"}};
    for (const auto &[beginning, id] : beginnings)
        if (const ProviderEntry *known = entry(id);
            known && text.trimmed().startsWith(beginning) && looksLikeKey(text, *known))
            return known;
    return nullptr;
}

bool isForAnother(const QString &text, const ProviderEntry &provider) {
    if (const ProviderEntry *known = providerOfKey(text))
        return known->id != provider.id;
    static const QRegularExpression others(
        R"(^\s*(gh[a-z]_|github_|sk-ant-|sk-proj-|glpat-|hf_|xox|AKIA|ASIA|eyJ|ya29\.|npm_|pypi-|)"
        R"(dop_|shpat_|SG\.|[rs]k_(live|test)_|-----BEGIN))");
    return text.contains(others);
}

bool isTokenLike(const QString &text) {
    static const QRegularExpression token(
        R"(\A(?=.*\p{N})(?=.*\p{L})(?!.*://)[\p{L}\p{M}\p{N}._:/+=-]+\z)");
    const QString trimmed = text.trimmed();
    const qsizetype length = characterCount(trimmed);
    return length >= 16 && length <= 400 && token.match(trimmed).hasMatch();
}

std::optional<ProviderEntry> setupCandidate(const QString &text, const ProviderEntry &current,
                                            const QList<ProviderEntry> &queue) {
    const QString trimmed = text.trimmed();
    if (const ProviderEntry *known = providerOfKey(trimmed))
        if (std::ranges::find(queue, known->id, &ProviderEntry::id) != queue.end())
            return *known;
    if (current.needsAccount) {
        const auto halves = ProviderCredential::split(trimmed);
        if ((halves && isTokenLike(halves->token)) || AccountTokenPair::isAccountID(trimmed))
            return current;
    }
    return isTokenLike(trimmed) ? std::optional(current) : std::nullopt;
}

} // namespace vebo::ProviderCatalog
