/*
 * Merges the caller's terms with a fixed list of English ones into a single list of hints. The
 * caller's terms go first, so they are the last to be lost to the limit. Duplicates are found by
 * their lower-case form, while the result keeps the spelling that came first.
 */
#include "language/english_terms.h"

#include <QSet>

namespace vebo::EnglishTerms {

// clang-format off
static constexpr const char *terms[] = {
    "TCP", "UDP", "IP", "HTTP", "HTTPS", "DNS", "API", "REST", "JSON", "SQL", "NoSQL", "URL",
    "Wi-Fi", "Bluetooth", "router", "switch", "firewall", "server", "client", "cloud", "cache",
    "bandwidth", "throughput", "latency", "packet", "socket", "thread", "kernel", "CPU", "GPU",
    "RAM", "SSD", "hardware", "software", "firmware", "framework", "database", "backend",
    "frontend", "deploy", "debug", "bug", "commit", "branch", "merge", "repository", "GitHub",
    "Python", "Java", "JavaScript", "TypeScript", "Swift", "Linux", "machine learning",
    "deep learning", "neural network", "dataset", "training", "AI", "LLM", "prompt", "token",
    "chatbot", "feedback", "deadline", "meeting", "call", "team", "manager", "leader", "business",
    "marketing", "management", "startup", "budget", "report", "performance", "standard", "input",
    "output", "design", "layout", "brainstorming", "know-how", "workshop", "paper", "abstract",
    "slide", "test", "quiz", "essay", "random", "smartphone", "app", "online", "offline", "email",
    "password", "account", "login", "browser", "link", "file", "download", "upload", "privacy",
    "cookie", "social network", "influencer",
};
// clang-format on

QStringList contextualStrings(const QStringList &extra, qsizetype limit) {
    QStringList all = extra;
    for (const char *term : terms)
        all.append(term);
    QStringList result;
    QSet<QString> kept;
    for (const QString &term : all) {
        // Checked before a term is added, so a limit of 0 gives an empty list. Duplicates do not
        // use up the limit, as it counts the result.
        if (result.size() >= limit)
            break;
        // If the caller gives "github", that spelling stays and the "GitHub" of the list is
        // skipped.
        if (const QString key = term.toLower(); !kept.contains(key)) {
            kept.insert(key);
            result.append(term);
        }
    }
    return result;
}

} // namespace vebo::EnglishTerms
