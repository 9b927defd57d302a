/*
 * Finds out from the kernel's TCP tables who listens on a port, and accepts only root, the current
 * user and the server's own account.
 */
#include "brains/local/server_owner.h"

#include <algorithm>

#include <pwd.h>
#include <unistd.h>

#include "base/content_of.h"

namespace vebo::ServerOwner {

static bool isServersOwnUser(uint user) {
    // A user number without an account gives null.
    const passwd *entry = getpwuid(user);
    return entry && qstrcmp(entry->pw_name, "ollama") == 0;
}

QSet<uint> listeners(const QByteArray &table, quint16 port) {
    enum Column { local = 1, state = 3, user = 7 };
    // The table writes ports as four hex digits: 11434 becomes ":2CAA" and 80 becomes ":0050".
    const QByteArray wanted = ':' + QByteArray::number(port, 16).rightJustified(4, '0').toUpper();
    QSet<uint> users;
    for (const QByteArray &line : table.split('\n')) {
        const QByteArrayList columns = line.simplified().split(' ');
        // "0A" is the listening state. value() gives an empty column for short lines, so those
        // never match.
        if (columns.value(local).endsWith(wanted) && columns.value(state) == "0A")
            users.insert(columns.value(user).toUInt());
    }
    return users;
}

bool isTrusted(quint16 port) {
    QSet<uint> users;
    for (const char *table : {"/proc/net/tcp", "/proc/net/tcp6"})
        users += listeners(contentOf(table), port);
    // With no listeners this is true, which lets ensureServer() start a server on a free port.
    return std::ranges::all_of(
        users, [](uint user) { return user == 0 || user == getuid() || isServersOwnUser(user); });
}

} // namespace vebo::ServerOwner
