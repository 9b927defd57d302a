/*
 * Ties the notch's actions to the parts that do them. Most actions are a single call into Services
 * or Conversation; those that return a Task are started in tasks_, which keeps them running after
 * the slot has returned. The longer ones are in the source file. Conversation and Startup work on
 * the same Services object, so what one changes there the others see.
 */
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
    // The outside world is a parameter of the other constructor, so a different one can be put in
    // place of the system's.
    Assistant(Clock &clock, AppModel &model, PetSignals &pet)
        : Assistant(clock, model, pet, Outside::ofSystem(clock)) {}
    Assistant(Clock &clock, AppModel &model, PetSignals &pet, Outside outside);
    ~Assistant() override;

    void handleUtterance(const QString &text) override;
    void talk() override { conversation_.listening.talk(); }
    void talkOn(const QString &beginning) override;
    void skipReply() override { conversation_.stop.skipReply(); }
    void stopConversation() override { conversation_.stop.stopConversation(); }
    void closeBand() override;
    void toggleDetails() override { services_.stealth.toggleDetails(); }

    void cancelTimer(int id) override { services_.timers.cancel(id); }
    void openFile(const QString &path) override;
    void openLink(const QUrl &address) override;
    void copyResult() override { services_.result.copy(); }
    void insertResult() override { tasks_.start(services_.result.insert()); }

    void focusJob(int id) override { services_.agents.focusJob(id); }
    void focusProject(const QString &name) override {
        conversation_.agentIntents.focusProject(name);
    }
    void stopShownRun() override { services_.agents.stopper().stopShown(); }
    bool openChatApp() override;
    void answer(const QString &requestID, const PermissionReply &reply) override {
        services_.approvals.answer(requestID, reply);
    }
    void chooseOption(const QString &requestID, int option) override;
    void submitChoices(const QString &requestID) override {
        // The submission is a change to the draft like a choice or a typed answer, so all three go
        // through changeDraft with the same request ID.
        services_.approvals.changeDraft(requestID, &QuestionDraft::submit);
    }
    void answerQuestion(const QString &requestID, const QString &text) override;

    void calibrateVoice() override { services_.training.calibrate(); }
    void forgetVoice() override { services_.training.forget(); }
    bool isGranted(PermissionKind kind) const override {
        return services_.permissions.isGranted(kind);
    }
    void grant(PermissionKind kind) override { tasks_.start(services_.permissions.request(kind)); }

    /// For tests and developers.
    Services &services() { return services_; }
    Conversation &conversation() { return conversation_; }

private:
    Task<> openLater(QString path);
    Task<> openLater(QUrl address);
    Task<> open(deed::OpenURL page);

    // The order of these members matters. Conversation and Startup take references to what stands
    // above them, so that has to be built first. Destruction goes the other way: tasks_ goes
    // first, while the services its coroutines use still exist.
    Services services_;
    Conversation conversation_{services_};
    Startup startup_{services_, conversation_};
    TaskGroup tasks_;
};

} // namespace vebo
