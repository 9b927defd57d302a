#pragma once

#include <QQuickItem>

#include "base/observable.h"
#include "model/jobs/session_actions.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "ui/kit/view_model.h"
#include "ui/sessions/conversation_rows.h"

namespace vebo {

/// The texts and buttons around the entries of a past session.
struct ConversationContent {
    Q_GADGET
    VEBO_SHOWN(QString, agent)
    VEBO_SHOWN(QString, project)
    VEBO_SHOWN(QDateTime, updatedAt)
    VEBO_SHOWN(bool, isLoading)
    VEBO_SHOWN(QString, status)  ///< that it is being read, or that there is nothing in it
    VEBO_SHOWN(QString, earlier) ///< on the chip for the entries above; empty when all are shown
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
    Q_INVOKABLE void continueByVoice() { ask(&SessionActions::continueConversationByVoice); }
    Q_INVOKABLE void openTerminal() { ask(&SessionActions::openConversationInTerminal); }
    Q_INVOKABLE void startTyping() { model().notch().setComposing(true); }
    Q_INVOKABLE void stopTyping() { model().notch().setComposing(false); }
    Q_INVOKABLE void send(const QString &typed);

private:
    ModelParts parts() const override { return {&model().jobs()}; }
    void refresh() override;

    ConversationContent content_;
    ConversationRows entries_;
    SessionSummary session_;
    bool showsAll_ = false;
};

} // namespace vebo
