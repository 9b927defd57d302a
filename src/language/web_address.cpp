#include "language/web_address.h"

#include <algorithm>

#include <QRegularExpression>
#include <QUrlQuery>

#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/phrase.h"

namespace vebo::WebAddress {

namespace {

// clang-format off
/// Sites that everybody knows. Their owners want no harm, and pages of others on them have
/// addresses that nobody says.
constexpr V::Phrase knownSites[] = {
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
QString plain(const QUrl &address) {
    QString text = address.toString(QUrl::RemoveScheme | QUrl::FullyEncoded).sliced(2);
    if (text.startsWith("www."))
        text.remove(0, 4);
    return text.endsWith('/') ? text.chopped(1) : text;
}

/// "news dot example"
QString asWritten(QString said) {
    static const QRegularExpression dot(R"(\s+(?:dot|punto)\s+(?=\w))",
                                        QRegularExpression::CaseInsensitiveOption);
    return said.replace(dot, ".");
}

bool isOfWantedSite(const QUrl &address, const QString &said, bool mayBeMisled) {
    const OwnWords own(said);
    const QString host = '.' + address.host();
    QString site;
    for (const V::Phrase known : knownSites)
        if (const QString name = QString::fromUtf8(known.data(), known.size());
            host.endsWith('.' + name))
            site = name;
    if (site.isEmpty() && !mayBeMisled && !own.onlyAsk() && own.cover(host.section('.', -2, -2)))
        site = host.section('.', -2); // "the website of the city library"
    if (site.isEmpty() || !address.userInfo().isEmpty() || address.port() >= 0)
        return false;
    static const QRegularExpression onwards(R"(%|//|\.(?!html?\b|php\b)\w)"); // to another site
    const QString path = address.path(QUrl::FullyDecoded);
    QString within = address.fragment(QUrl::FullyDecoded);
    for (const auto &[name, value] : QUrlQuery(address).queryItems(QUrl::FullyDecoded))
        within += ' ' + QString(value).replace('+', ' ');
    const QString all = path + ' ' + within;
    const bool isMostlyOwn = // "Leonardo_da_Vinci" for Leonardo
        own.tellMostOf(all) && own.tellNumbersOf(all);
    constexpr int ofSite = 3; // "sch/i.html" for any search
    return !all.contains(onwards) && own.cover(host.chopped(site.size())) &&
           (isMostlyOwn || (own.cover(within) && own.cover(path, mayBeMisled ? 0 : ofSite)));
}

} // namespace

QStringList in(const QString &text) {
    static const QRegularExpression address(
        R"(\b(?:[a-z0-9-]+(?:\.[a-z0-9-]+)*\.[a-z]{2,}|\d+(?:\.\d+){3}(?::\d+)?)\b(?:/[^\s<>"”»)]*[^\s<>"”»).,:;!?])?)",
        QRegularExpression::CaseInsensitiveOption);
    QStringList addresses;
    for (const auto &match : address.globalMatch(text))
        addresses += match.captured();
    return addresses;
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

bool isFrontPageOf(const QUrl &address, const QString &words) {
    static const QRegularExpression site(
        R"(^(?:www\.)?([\w-]+)\.(?:com|org|net|it|eu|co\.uk|org\.uk|gov|edu)$)");
    const auto match = site.match(address.host());
    const QStringList letters = match.captured(1).remove('-').split("", Qt::SkipEmptyParts);
    const QRegularExpression name("\\b" + letters.join(" ?") + "\\b"); // "the British Museum"
    return match.hasMatch() && TextNormalizer::normalize(words).contains(name) &&
           plain(address) == plain(QUrl("https://" + address.host()));
}

bool isOfKnownSite(const QUrl &address, const QString &words) {
    return isOfWantedSite(address, words, true);
}

bool isForeign(const QUrl &address, const QString &said, bool mayBeMisled) {
    const QString site = plain(QUrl("https://" + address.host()));
    const OwnWords own(said);
    const bool isWanted = // "reply that example.org is down" isn't about seeing it
        (own.order() || !own.alsoAsk()) &&
        std::ranges::any_of(own.wishes(), [&](const Clause &clause) {
            return asWritten(clause.text).contains(site, Qt::CaseInsensitive);
        });
    const bool isNamed = isWanted && isOneOf(address, in(asWritten(said)));
    return !isNamed && !isOfWantedSite(address, said, mayBeMisled);
}

} // namespace vebo::WebAddress
