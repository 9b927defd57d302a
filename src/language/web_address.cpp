#include "language/web_address.h"

#include <algorithm>

#include <QRegularExpression>

#include "base/text.h"

namespace vebo::WebAddress {

/// Without what makes no other page of it.
static QString plain(const QUrl &address) {
    QString text = address.toString(QUrl::RemoveScheme | QUrl::FullyEncoded).sliced(2);
    if (text.startsWith("www."))
        text.remove(0, 4);
    return text.endsWith('/') ? text.chopped(1) : text;
}

/// "news dot example"
static QString asWritten(QString said) {
    // The lookahead leaves the first letter of the next word in place.
    static const QRegularExpression dot(R"(\s+(?:dot|punto)\s+(?=\w))",
                                        QRegularExpression::CaseInsensitiveOption);
    return said.replace(dot, ".");
}

QStringList in(const QString &text) {
    // A path can't end in punctuation, so "example.org/plato." yields "example.org/plato".
    static const QRegularExpression address(
        R"(\b(?:[a-z0-9-]+(?:\.[a-z0-9-]+)*\.[a-z]{2,}|\d+(?:\.\d+){3})(?::\d+)?\b(?:[/?#][^\s<>"”»)]*[^\s<>"”»).,:;!?])?)",
        QRegularExpression::CaseInsensitiveOption);
    return textsOf(address.globalMatch(text), [](const auto &one) { return one.captured(); });
}

QString shown(const QUrl &address) {
    if (address.host().isEmpty())
        return address.toDisplayString();
    QUrl site; // "xn--…" for letters that only look like those of a known site
    site.setScheme(address.scheme());
    site.setHost(address.host());
    site.setPort(address.port());
    return site.toString(QUrl::FullyEncoded) +
           address.toDisplayString(QUrl::RemoveScheme | QUrl::RemoveAuthority |
                                   QUrl::EncodeSpaces); // else it could go on as a sentence
}

bool isSite(const QUrl &address) {
    // One dot admits "example.org" but not "news.example.org"; a port below 0 means that none is
    // given.
    return plain(address).count('.') == 1 && !plain(address).contains('/') && !address.hasQuery() &&
           !address.hasFragment() && address.userInfo().isEmpty() && address.port() < 0;
}

bool isNamed(const QUrl &address, const QString &said) {
    return !address.host().isEmpty() &&
           std::ranges::any_of(in(asWritten(said)), [&](const QString &one) {
               // QUrl needs a scheme to see a host here; plain() drops it again, so "http"
               // addresses match too.
               const QUrl url("https://" + one);
               return !url.host().isEmpty() && plain(url) == plain(address);
           });
}

} // namespace vebo::WebAddress
