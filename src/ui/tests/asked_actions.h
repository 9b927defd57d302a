/*
 * Records requests from the views instead of carrying them out, so a test can compare what was
 * asked, and in which order, with a list of phrases. Nearly every method appends one phrase to
 * `asked`, made of a fixed wording and the arguments that matter. No state changes, so whatever
 * should follow from a request has to be set up by the test.
 */
#pragma once

#include <QStringList>

#include "base/enum_names.h"
#include "model/jobs/session_actions.h"
#include "model/notch_actions.h"

namespace vebo {

/// Remembers what the views asked for.
class AskedActions : public NotchActions, public SessionActions {
public:
    void talk() override { asked += "talk"; }
    void talkOn(const QString &beginning) override { asked += "talk on " + beginning; }
    void handleUtterance(const QString &text) override { asked += "say " + text; }
    void skipReply() override { asked += "skip"; }
    void stopConversation() override { asked += "stop conversation"; }
    void cancelTimer(int id) override { asked += "cancel timer " + QString::number(id); }
    void focusJob(int id) override { asked += "show job " + QString::number(id); }
    void focusProject(const QString &name) override { asked += "focus " + name; }
    // Files and links share this wording and differ only in what follows it; `openChatApp` leaves
    // the bare word.
    void openFile(const QString &path) override { asked += "open " + path; }
    void openLink(const QUrl &address) override { asked += "open " + address.toString(); }
    void copyResult() override { asked += "copy result"; }
    void insertResult() override { asked += "insert result"; }
    void stopShownRun() override { asked += "stop"; }
    void answer(const QString &requestID, const PermissionReply &reply) override {
        // Keeps the kind of the reply and the request it belongs to; nothing else in the reply is
        // noted.
        asked += enumName(reply.kind) + " " + requestID;
    }
    void chooseOption(const QString &requestID, int option) override {
        // The option is noted as the number the view passed, without shifting it.
        asked += "choose " + requestID + " " + QString::number(option);
    }
    void submitChoices(const QString &requestID) override { asked += "submit " + requestID; }
    void answerQuestion(const QString &requestID, const QString &text) override {
        asked += "write " + requestID + " " + text;
    }
    bool openChatApp() override {
        asked += "open";
        // The view is told that the app opened, so this class can't show what happens after a
        // failure.
        return true;
    }
    void closeBand() override { asked += "close band"; }
    void toggleDetails() override { asked += "details"; }
    void calibrateVoice() override { asked += "calibrate voice"; }
    void forgetVoice() override { asked += "forget voice"; }
    // No permission is ever granted, and asking for one leaves no trace in `asked`. A view
    // therefore keeps showing them all as missing.
    bool isGranted(PermissionKind) const override { return false; }
    void grant(PermissionKind) override {}

    void openHistory(const std::optional<QString> &project) override {
        // No project stands for the history of all of them.
        asked += "history of " + project.value_or("all");
    }
    void openConversation(const SessionSummary &session) override {
        // Only the id is noted, so two summaries with the same id look alike here.
        asked += "conversation " + session.id;
    }
    void continueConversation(const QString &task) override { asked += "continue: " + task; }
    void continueConversationByVoice() override { asked += "continue by voice"; }
    void openConversationInTerminal() override { asked += "terminal"; }

    // Public, so that tests can read it directly.
    QStringList asked;
};

} // namespace vebo
