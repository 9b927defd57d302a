#pragma once

#include <QQuickItem>

#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "ui/kit/view_model.h"
#include "ui/sessions/conversation_rows.h"

namespace vebo {

/// The texts and buttons around the entries of a past session.
struct ConversationContent {
    Q_GADGET
    Q_PROPERTY(QString agent MEMBER agent)
    Q_PROPERTY(QString project MEMBER project)
    Q_PROPERTY(QDateTime updatedAt MEMBER updatedAt)
    Q_PROPERTY(bool isLoading MEMBER isLoading)
    Q_PROPERTY(QString status MEMBER status)
    Q_PROPERTY(QString earlier MEMBER earlier)
    Q_PROPERTY(QString byVoice MEMBER byVoice)
    Q_PROPERTY(QString type MEMBER type)
    Q_PROPERTY(QString terminal MEMBER terminal)
    Q_PROPERTY(QString placeholder MEMBER placeholder)
    Q_PROPERTY(QString send MEMBER send)
    Q_PROPERTY(QString close MEMBER close)

public:
    QString agent;
    QString project;
    QDateTime updatedAt;
    bool isLoading = false;
    QString status;  ///< that it is being read, or that there is nothing in it
    QString earlier; ///< on the chip for the entries above; empty when all are shown
    QString byVoice, type, terminal, placeholder, send, close;
};

ConversationContent conversationContent(const OpenConversation &conversation, qsizetype hidden);

/// The page on which one reads a past session and goes on with it.
class ConversationViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isEmpty READ isEmpty NOTIFY changed) ///< no conversation is open
    Q_PROPERTY(vebo::ConversationContent content READ content NOTIFY changed)
    Q_PROPERTY(QAbstractItemModel *entries READ entries CONSTANT)

public:
    using ViewModel::ViewModel;

    bool isEmpty() const { return !model().jobs().conversation(); }
    const ConversationContent &content() const { return content_; }
    QAbstractItemModel *entries() { return &entries_; }

    Q_INVOKABLE void showAll();
    /// Puts a new row among its siblings where screen readers expect it: they read from the first
    /// item on, whichever was made first.
    Q_INVOKABLE static void sort(QQuickItem *row);
    Q_INVOKABLE void continueByVoice();
    Q_INVOKABLE void openTerminal();
    Q_INVOKABLE void startTyping() { model().notch().setComposing(true); }
    Q_INVOKABLE void stopTyping() { model().notch().setComposing(false); }
    Q_INVOKABLE void send(const QString &typed);

private:
    ModelParts parts() const override;
    void refresh() override;

    ConversationContent content_;
    ConversationRows entries_;
    SessionSummary session_;
    bool showsAll_ = false;
};

} // namespace vebo
