#include "language/web_address.h"

#include <algorithm>

#include <QRegularExpression>
#include <QUrlQuery>

#include "base/text.h"
#include "language/own_words.h"
#include "language/vocabulary/phrase.h"

namespace vebo::WebAddress {

// clang-format off
/// Sites that everybody knows. Their owners want no harm, and pages of others on them have
/// addresses that nobody says.
static constexpr V::Phrase knownSites[] = {
    "3bmeteo.com", "airbnb.com", "airbnb.it", "amazon.co.uk", "amazon.com", "amazon.it", "ansa.it",
    "archive.org", "arxiv.org", "bbc.co.uk", "bbc.com", "bing.com", "booking.com", "cnn.com", "corriere.it",
    "debian.org", "dropbox.com", "duckduckgo.com", "ebay.co.uk", "ebay.com", "ebay.it", "etsy.com",
    "facebook.com", "gazzetta.it", "github.com", "gitlab.com", "gmail.com", "google.co.uk", "google.com",
    "google.it", "ikea.com", "ilmeteo.it", "ilpost.it", "ilsole24ore.com", "imdb.com", "immobiliare.it",
    "inps.it", "instagram.com", "italotreno.it", "kernel.org", "linkedin.com", "mozilla.org", "netflix.com",
    "nytimes.com", "openstreetmap.org", "outlook.com", "paypal.com", "pinterest.com", "poste.it",
    "primevideo.com", "pypi.org", "python.org", "raiplay.it", "reddit.com", "repubblica.it", "reuters.com",
    "skyscanner.net", "soundcloud.com", "spotify.com", "stackoverflow.com", "subito.it", "theguardian.com",
    "treccani.it", "trenitalia.com", "tripadvisor.com", "tripadvisor.it", "twitch.tv", "vimeo.com",
    "weather.com", "whatsapp.com", "wikipedia.org", "wiktionary.org", "x.com", "yahoo.com", "youtube.com",
};
// clang-format on

/// Without what makes no other page of it.
static QString plain(const QUrl &address) {
    QString text = address.toString(QUrl::RemoveScheme | QUrl::FullyEncoded).sliced(2);
    if (text.startsWith("www."))
        text.remove(0, 4);
    return text.endsWith('/') ? text.chopped(1) : text;
}

/// "news dot example"
static QString asWritten(QString said) {
    static const QRegularExpression dot(R"(\s+(?:dot|punto)\s+(?=\w))",
                                        QRegularExpression::CaseInsensitiveOption);
    return said.replace(dot, ".");
}

QStringList in(const QString &text) {
    static const QRegularExpression address(
        R"(\b(?:[a-z0-9-]+(?:\.[a-z0-9-]+)*\.[a-z]{2,}|\d+(?:\.\d+){3}(?::\d+)?)\b(?:/[^\s<>"”»)]*[^\s<>"”»).,:;!?])?)",
        QRegularExpression::CaseInsensitiveOption);
    return textsOf(address.globalMatch(text), [](const auto &one) { return one.captured(); });
}

bool isOneOf(const QUrl &address, const QStringList &written) {
    return !address.host().isEmpty() && std::ranges::any_of(written, [&](const QString &one) {
        const QUrl url("https://" + one);
        return !url.host().isEmpty() && plain(url) == plain(address);
    });
}

QString shown(const QUrl &address) {
    if (address.host().isEmpty())
        return address.toDisplayString();
    QUrl site; // "xn--…" for letters that only look like those of a known site
    site.setScheme(address.scheme());
    site.setHost(address.host());
    site.setPort(address.port());
    return site.toString(QUrl::FullyEncoded) +
           address.toDisplayString(QUrl::RemoveScheme | QUrl::RemoveAuthority);
}

bool isNamed(const QUrl &address, const QString &said) {
    const QString site = plain(QUrl("https://" + address.host()));
    const OwnWords own(said);
    const bool isWanted = // "reply that example.org is down" isn't about seeing it
        (own.order() || !own.alsoAsk()) &&
        std::ranges::any_of(own.wishes(), [&](const Clause &clause) {
            return asWritten(clause.text).contains(site, Qt::CaseInsensitive);
        });
    return isWanted && isOneOf(address, in(asWritten(said)));
}

bool isOfKnownSite(const QUrl &address, const QString &words, const QString &secrets) {
    static const QRegularExpression onwards(R"(%|//|\.(?!html?\b|php\b)\w)"); // to another site
    constexpr int mostOthers = 3; // "sch/i.html" for any search, "Leonardo_da_Vinci" for Leonardo
    const QString host = '.' + address.host();
    const auto site = std::ranges::find_if(knownSites, [&host](V::Phrase known) {
        return host.endsWith('.' + QString::fromUtf8(known.data(), known.size()));
    });
    if (site == std::end(knownSites) || !address.userInfo().isEmpty() || address.port() >= 0)
        return false;
    QString names,
        told = address.path(QUrl::FullyDecoded) + ' ' + address.fragment(QUrl::FullyDecoded);
    for (const auto &[name, value] : QUrlQuery(address).queryItems(QUrl::FullyDecoded)) {
        names += ' ' + name;
        told += ' ' + QString(value).replace('+', ' ');
    }
    const OwnWords own(words);
    return !(told + names).contains(onwards) && own.cover(host.chopped(site->size())) &&
           own.cover(names, mostOthers, secrets) &&
           (own.cover(told) || (own.tellMostOf(told) && own.cover(told, mostOthers, secrets)));
}

} // namespace vebo::WebAddress
