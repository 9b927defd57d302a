#pragma once

#include "assistant/conversation.h"
#include "assistant/services.h"
#include "assistant/startup.h"
#include "model/notch_actions.h"

namespace vebo {

/// Carries out what the user asks for. It only forwards: the classes beside it do the work, and
/// UtteranceRules is where the words go first.
class Assistant : public NotchActions {
    Q_OBJECT

public:
    Assistant(Clock &clock, AppModel &model, PetSignals &pet)
        : Assistant(clock, model, pet, Outside::ofSystem(clock)) {}
    Assistant(Clock &clock, AppModel &model, PetSignals &pet, Outside outside);
    ~Assistant() override;

    void handleUtterance(const QString &text) override;
    void talk() override;
    void talkOn(const QString &beginning) override;
    void skipReply() override;
    void stopConversation() override;
    void closeBand() override;
    void toggleDetails() override;

    void cancelTimer(int id) override;
    void openFile(const QString &path) override;
    void openLink(const QUrl &address) override;
    void copyResult() override;
    void insertResult() override;

    void focusJob(int id) override;
    void focusProject(const QString &name) override;
    void stopShownRun() override;
    bool openChatApp() override;
    void answer(const QString &requestID, const PermissionReply &reply) override;
    void chooseOption(const QString &requestID, int option) override;
    void submitChoices(const QString &requestID) override;
    void answerQuestion(const QString &requestID, const QString &text) override;

    void calibrateVoice() override;
    void forgetVoice() override;
    bool isGranted(PermissionKind kind) const override;
    void grant(PermissionKind kind) override;

    /// For tests and developers.
    Services &services() { return services_; }
    Conversation &conversation() { return conversation_; }

private:
    Task<> openLater(QString path);
    Task<> openLater(QUrl address);

    Services services_;
    Conversation conversation_{services_};
    Startup startup_{services_, conversation_};
    TaskGroup tasks_;
};

} // namespace vebo
