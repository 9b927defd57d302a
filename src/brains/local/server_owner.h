#pragma once

#include <QSet>

/// Whose program listens on a port of this computer. Any user may take a port on which nobody
/// listens, and would then read what is sent there.
namespace vebo::ServerOwner {

/// The users who listen there, by a table of the kernel such as /proc/net/tcp.
QSet<uint> listeners(const QByteArray &table, quint16 port);

/// Whether nobody listens there but the user, root or the model server's own user.
bool isTrusted(quint16 port);

} // namespace vebo::ServerOwner
