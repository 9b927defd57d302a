/*
 * Turns a request that begins with a verb of opening, quitting, switching or hiding into that
 * deed. appCommand() picks the verb, and command() strips it and the articles to get the app's
 * name. For opening and switching, the rest is first tried as a web address, which hostName()
 * joins and isWebAddress() checks.
 */
#include <algorithm>

#include "language/rules/rules.h"
#include "language/vocabulary/files.h"

namespace vebo::rules {
namespace {

/// "esempio.com" from that or from "esempio punto com"; empty when two names stand side by side.
std::string hostName(const Words &words) {
    std::string host;
    bool isAfterName = false;
    for (int i = 0; i < words.count(); ++i) {
        const bool isDot = isOneOf(words[i], V::dotWords);
        // "esempio punto com" gives "esempio", "." and "com", while "esempio com" lacks the dot
        // and gives nothing, which isWebAddress() then refuses.
        if (!isDot && isAfterName)
            return {};
        host.append(isDot ? "." : words[i]);
        isAfterName = !isDot;
    }
    return host;
}

/// Names of plain letters, digits and hyphens with one dot between them, the last one well known.
bool isWebAddress(std::string_view host) {
    // The limit for a host name in DNS.
    constexpr size_t longest = 253;
    const size_t lastDot = host.rfind('.');
    return host.size() <= longest && lastDot != std::string_view::npos &&
           isOneOf(host.substr(lastDot + 1), V::topLevelDomains) && !host.starts_with('.') &&
           !host.contains("..") && std::ranges::all_of(host, [](char character) {
               // With no slash, colon or @ let through, the URL made from this holds a host and no
               // path, port or user.
               return (character >= 'a' && character <= 'z') ||
                      (character >= '0' && character <= '9') || character == '-' ||
                      character == '.';
           });
}

Match openWebAddress(const Words &words) {
    const std::string host = hostName(words);
    if (!isWebAddress(host))
        return std::nullopt;
    const QUrl url(QStringLiteral("https://") + QString::fromStdString(host));
    return url.isValid() ? Match(intent::OpenURL{url}) : std::nullopt;
}

template <typename Case>
Match command(const Words &core, int verb, bool mayBeWebAddress) {
    const Words app = core.from(verb).skip(V::articles);
    if (!app || app.isOneOf(V::notApps))
        return std::nullopt;
    if (mayBeWebAddress)
        if (Match address = openWebAddress(app.skip(V::siteWords)))
            return address;
    return Case{app.normalized()};
}

} // namespace

Match appCommand(const Words &core, const ParseContext & /*context*/) {
    // The first list with a matching verb decides: if command() then finds nothing, the later
    // verbs aren't tried.
    if (const int verb = core.prefix(V::openVerbs))
        return command<intent::OpenApp>(core, verb, true);
    if (const int verb = core.prefix(V::quitVerbs))
        return command<intent::QuitApp>(core, verb, false);
    if (const int verb = core.prefix(V::switchVerbs))
        return command<intent::SwitchToApp>(core, verb, true);
    if (const int verb = core.prefix(V::hideVerbs))
        return command<intent::HideApp>(core, verb, false);
    return std::nullopt;
}

} // namespace vebo::rules
