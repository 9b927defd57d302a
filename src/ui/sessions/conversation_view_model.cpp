/*
 * Shows a past session from its newest entry back, and at first only in part. refresh() takes the
 * open conversation, hands its entries and the number to show to the row model, and works out the
 * texts around them. Row 0 is the last entry, so showing more history adds rows at the end and
 * leaves the existing row numbers valid. showAll() lifts the limit until another session is
 * opened.
 */
#include "ui/sessions/conversation_view_model.h"

#include "base/enum_names.h"
#include "base/text.h"
#include "ui/kit/colors.h"
#include "ui/kit/type.h"
#include "ui/markdown/flow_paragraph.h"
#include "ui/runs/transcript_rows.h"

namespace vebo {

namespace {

enum Role { kind = Qt::UserRole, text, paragraphs, summary, tools, isOpen };

constexpr qsizetype recent = 120; ///< entries that are shown at first

QVariantList linesOf(const QList<SessionEntry::Tool> &tools) {
    QVariantList lines;
    for (const SessionEntry::Tool &tool : tools)
        lines += QVariantMap{{"symbol", toolSymbol(tool.name)},
                             {"name", tool.name},
                             {"detail", toolDetail(tool.detail)}};
    return lines;
}

// Loading is asked first, as a conversation that is still being read may have no entries yet.
QString statusOf(const OpenConversation &conversation) {
    if (conversation.loading)
        return localized("Leggo la conversazione…", "Reading the conversation…");
    if (conversation.entries.isEmpty())
        return localized("Questa sessione non ha messaggi da mostrare.",
                         "This session has no messages to show.");
    return {};
}

ConversationContent contentOf(const OpenConversation &conversation, qsizetype hidden) {
    const SessionSummary &session = conversation.session;
    return {
        .agent = agentEntry(session.target).symbol,
        .project = projectLabel(session.cwd),
        .updatedAt = session.updatedAt,
        .isLoading = conversation.loading,
        .status = statusOf(conversation),
        .earlier = hidden > 0 ? QString::number(hidden) +
                                    localized(" messaggi precedenti", " earlier messages")
                              : QString(),
    };
}

} // namespace

// Repeated tools count in the number but are named once, and at most four names follow: Read,
// Edit, Read gives "3 tools · Read, Edit".
QString toolsSummary(const QList<SessionEntry::Tool> &tools) {
    QStringList names;
    for (const SessionEntry::Tool &tool : tools)
        if (!names.contains(tool.name))
            names += tool.name;
    const QString count = tools.size() == 1
                              ? localized("1 strumento", "1 tool")
                              : localized("%1 strumenti", "%1 tools").arg(tools.size());
    return count + " · " + names.mid(0, 4).join(", ");
}

void ConversationRows::show(const QList<SessionEntry> &entries, qsizetype count) {
    // entries_ shares its data with the list it was copied from, so an equal address means the
    // same entries and spares comparing them.
    const bool isSameList = entries.constData() == entries_.constData();
    // The rows shown so far are the last count_ entries. Only if these are unchanged can the new
    // list be taken as a continuation, with more entries above.
    const bool goesOn =
        count >= count_ &&
        (isSameList || std::equal(entries_.end() - count_, entries_.end(), entries.end() - count_));
    if (!goesOn) {
        beginResetModel();
        count_ = 0;
        // These are row numbers, which after a reset would point at other entries.
        open_.clear();
        endResetModel();
    }
    entries_ = entries;
    if (count == count_)
        return;
    // Going from 120 to 300 inserts rows 120 to 299.
    beginInsertRows({}, int(count_), int(count) - 1);
    count_ = count;
    endInsertRows();
}

void ConversationRows::toggle(int row) {
    if (!open_.remove(row))
        open_.insert(row);
    Q_EMIT dataChanged(index(row), index(row), {isOpen});
}

QHash<int, QByteArray> ConversationRows::roleNames() const {
    return {{kind, "kind"},       {text, "text"},   {paragraphs, "paragraphs"},
            {summary, "summary"}, {tools, "tools"}, {isOpen, "isOpen"}};
}

QVariant ConversationRows::data(const QModelIndex &index, int role) const {
    const SessionEntry &entry = this->entry(index.row());
    switch (role) {
    case kind:
        return enumName(entry.kind);
    case text:
        return entry.text;
    case paragraphs:
        // Line separators keep the entry one paragraph while still breaking its lines.
        return QVariant::fromValue(
            FlowParagraphs{{.text = QString(entry.text).replace('\n', QChar::LineSeparator),
                            .font = Type::font(13),
                            .color = Colors::white(0.95)}});
    case summary:
        return toolsSummary(entry.tools);
    case tools:
        return linesOf(entry.tools);
    case isOpen:
        return open_.contains(index.row());
    default:
        return {};
    }
}

void ConversationViewModel::refresh() {
    if (isEmpty())
        return;
    const OpenConversation &conversation = *model().jobs().conversation();
    if (session_ != conversation.session) {
        session_ = conversation.session;
        showsAll_ = false;
    }
    const qsizetype count = conversation.entries.size();
    // Of 300 entries 120 are shown at first; the other 180 are the number on the chip.
    const qsizetype shown = showsAll_ ? count : std::min(count, recent);
    entries_.show(conversation.entries, shown);
    content_ = contentOf(conversation, count - shown);
}

void ConversationViewModel::showAll() {
    showsAll_ = true;
    refresh();
    // refresh() emits nothing itself, so a direct call has to announce the new content.
    Q_EMIT changed();
}

void ConversationViewModel::sort(QQuickItem *row) {
    const auto place = [](const QQuickItem *item) { return item->property("index"); };
    const QVariant own = place(row);
    // Siblings without an index are passed over. With rows 2, 1, 0 in place, a new row 3 goes
    // before 2, the first with a smaller index; a row that finds none stays where it is.
    for (QQuickItem *item : row->parentItem()->childItems())
        if (place(item).isValid() && place(item).toInt() < own.toInt())
            return row->stackBefore(item); // it comes later in the conversation
}

void ConversationViewModel::send(const QString &typed) {
    const QString text = typed.trimmed();
    if (text.isEmpty())
        return;
    stopTyping();
    ask(&SessionActions::continueConversation, text);
}

} // namespace vebo
