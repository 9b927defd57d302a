#pragma once

#include <QStringList>
#include <QUrl>

/// Addresses in what people say. One that others have made up may carry secrets
/// to them in any of its parts.
namespace vebo::WebAddress {

/// As they were written, such as "example.org/plato".
QStringList in(const QString &text);

/// Whether it is one of these addresses, and no other page of its site.
bool isOneOf(const QUrl &address, const QStringList &written);

/// As a question shows it: with all that tells where it leads, and nothing that
/// looks like more.
QString shown(const QUrl &address);

/// Whether it tells nothing but the name of a site, and that whole name is in these words.
bool isFrontPageOf(const QUrl &address, const QString &words);

/// Whether it is a page of a site that everybody knows, and tells it nothing but these words.
bool isOfKnownSite(const QUrl &address, const QString &words);

/// Whether the user has neither named it nor wants the front page or a search of a site that
/// everybody knows. `mayBeMisled`: whoever has found the address, by what others have written. Else
/// a site that is called as the user says will do.
bool isForeign(const QUrl &address, const QString &said, bool mayBeMisled = true);

} // namespace vebo::WebAddress
