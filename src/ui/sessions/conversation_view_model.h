#pragma once

#include <QAbstractListModel>
#include <QQuickItem>
#include <QSet>

#include "base/observable.h"
#include "model/jobs/session_actions.h"
#include "model/jobs/session_summary.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// The entries of a past session, from the last one back: so the view begins at its end, and
/// earlier entries are added without moving what one reads.
class ConversationRows : public QAbstractListModel {
    Q_OBJECT

public:
    /// Shows so many of them. Those that were there before stay as they are.
    void show(const QList<SessionEntry> &entries, qsizetype count);

    int rowCount(const QModelIndex & = {}) const override { return int(count_); }
    QVariant data(const QModelIndex &index, int role) const override;
    QHash<int, QByteArray> roleNames() const override;

    /// Shows an entry whole or in short.
    Q_INVOKABLE void toggle(int row);

private:
    const SessionEntry &entry(int row) const { return entries_[entries_.size() - 1 - row]; }

    QList<SessionEntry> entries_;
    qsizetype count_ = 0;
    QSet<int> open_; ///< the rows that are shown whole
};

/// "3 tools · Read, Edit"
QString toolsSummary(const QList<SessionEntry::Tool> &tools);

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

/// The page on which one reads a past session and goes on with it.
class ConversationViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(bool isEmpty READ isEmpty NOTIFY changed) ///< no conversation is open
    Q_PROPERTY(vebo::ConversationContent content READ content NOTIFY changed)
    Q_PROPERTY(QAbstractItemModel *entries READ entries CONSTANT)

public:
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
