#include "ui/sessions/conversation_view_model.h"

#include "base/text.h"

namespace vebo {

namespace {

constexpr qsizetype recent = 120;

QString statusOf(const OpenConversation &conversation) {
    if (conversation.loading)
        return localized("Leggo la conversazione…", "Reading the conversation…");
    if (conversation.entries.isEmpty())
        return localized("Questa sessione non ha messaggi da mostrare.",
                         "This session has no messages to show.");
    return {};
}

} // namespace

ConversationContent conversationContent(const OpenConversation &conversation, qsizetype hidden) {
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

void ConversationViewModel::refresh() {
    if (isEmpty())
        return;
    const OpenConversation &conversation = *model().jobs().conversation();
    if (session_ != conversation.session) {
        session_ = conversation.session;
        showsAll_ = false;
    }
    const qsizetype count = conversation.entries.size();
    const qsizetype shown = showsAll_ ? count : std::min(count, recent);
    entries_.show(conversation.entries, shown);
    content_ = conversationContent(conversation, count - shown);
}

void ConversationViewModel::showAll() {
    showsAll_ = true;
    refresh();
    Q_EMIT changed();
}

void ConversationViewModel::sort(QQuickItem *row) {
    const auto place = [](const QQuickItem *item) { return item->property("index"); };
    const QVariant own = place(row);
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
