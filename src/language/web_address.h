#pragma once

#include <QStringList>
#include <QUrl>

/// Addresses in what people say. One that others have made up may carry secrets
/// to them in any of its parts.
namespace vebo::WebAddress {

/// As they were written, such as "example.org/plato".
QStringList in(const QString &text);

/// As a question shows it: with all that tells where it leads, and nothing that
/// looks like more.
QString shown(const QUrl &address);

/// Whether it is the front page of a domain: by that alone nobody learns anything.
bool isSite(const QUrl &address);

/// Whether the user has written or spoken just this address, and no other page of its site.
bool isNamed(const QUrl &address, const QString &said);

} // namespace vebo::WebAddress
