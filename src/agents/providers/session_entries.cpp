/*
 * Gathers a transcript's entries in order and merges neighbours: successive answers become one
 * entry, and so do successive tools.
 */
#include "agents/providers/session_entries.h"

#include "agents/providers/session_lines.h"

namespace vebo {

using Kind = SessionEntry::Kind;

void SessionEntries::addUser(const QString &text) {
    const QString trimmed = text.trimmed();
    // What an agent wrote in the user's place is dropped, and so doesn't part the entries around
    // it.
    if (!trimmed.isEmpty() && !SessionLines::isNote(trimmed) &&
        !trimmed.startsWith("# AGENTS.md") && !trimmed.startsWith("Caveat: "))
        list_ += {.kind = Kind::user, .text = trimmed};
}

void SessionEntries::addAssistant(const QString &text) {
    const QString trimmed = text.trimmed();
    if (trimmed.isEmpty())
        return;
    if (endsWith(Kind::assistant))
        list_.last().text += "\n\n" + trimmed;
    else
        list_ += {.kind = Kind::assistant, .text = trimmed};
}

void SessionEntries::addTool(const SessionEntry::Tool &tool) {
    // The entry must be there first, as last() needs a list that isn't empty.
    if (!endsWith(Kind::tools))
        list_ += {.kind = Kind::tools};
    list_.last().tools += tool;
}

bool SessionEntries::endsWith(Kind kind) const {
    return !list_.isEmpty() && list_.last().kind == kind;
}

} // namespace vebo
