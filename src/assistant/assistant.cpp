#include "assistant/assistant.h"

namespace vebo {

Assistant::Assistant(Clock &clock, AppModel &model, PetSignals &pet, Outside outside)
    : at_(clock, model, pet, *this, std::move(outside)) {
    model.setActions(this);
    startup_.run();
}

void Assistant::handleUtterance(const QString &text) {
    at_.turn.replyListening.reset();
    at_.rules.handle(text);
}

void Assistant::talk() {
    at_.listening.talk();
}

void Assistant::skipReply() {
    at_.stop.skipReply();
}

void Assistant::stopConversation() {
    at_.stop.stopConversation();
}

void Assistant::closeBand() {
    at_.speech.closeBand();
}

void Assistant::toggleDetails() {}

bool Assistant::canDo(HomeOffer offer) const {
    return offer == HomeOffer::weather || offer == HomeOffer::jobs;
}

void Assistant::cancelTimer(int id) {
    at_.timers.cancel(id);
}

void Assistant::openFile(const QString &path) {
    tasks_.start(openLater(path));
}

Task<> Assistant::openLater(QString path) {
    at_.model.collapse();
    co_await at_.files.open(std::move(path));
}

void Assistant::copyResult() {
    at_.result.copy();
}

void Assistant::insertResult() {
    tasks_.start(at_.result.insert());
}

void Assistant::focusJob(int id) {
    at_.agents.focusJob(id);
}

void Assistant::focusProject(const QString &name) {
    at_.model.setFocusProject(name);
}

void Assistant::openHistory(const QString &) {}

void Assistant::stopShownRun() {
    at_.agents.cancelFocusedJob();
}

bool Assistant::openChatApp() {
    return false;
}

void Assistant::answer(const QString &requestID, const PermissionReply &reply) {
    at_.agents.approvals().answer(requestID, reply);
}

void Assistant::chooseOption(const QString &requestID, int option) {
    at_.agents.approvals().changeDraft(requestID,
                                       [option](QuestionDraft &draft) { draft.choose(option); });
}

void Assistant::submitChoices(const QString &requestID) {
    at_.agents.approvals().changeDraft(requestID, &QuestionDraft::submit);
}

void Assistant::answerQuestion(const QString &requestID, const QString &text) {
    at_.agents.approvals().changeDraft(requestID,
                                       [&text](QuestionDraft &draft) { draft.answer(text); });
}

void Assistant::calibrateVoice() {
    at_.voices.calibrate();
}

void Assistant::forgetVoice() {
    at_.voices.forget();
}

bool Assistant::isGranted(PermissionKind kind) const {
    return at_.permissions.isGranted(kind);
}

void Assistant::grant(PermissionKind kind) {
    tasks_.start([](Permissions &permissions, PermissionKind kind) -> Task<> {
        co_await permissions.request(kind);
    }(at_.permissions, kind));
}

void Assistant::speak(const QString &text, SpeechKind kind, std::function<void()> then) {
    at_.speech.speak(text, kind, std::move(then));
}

void Assistant::earcon(const QString &name) {
    at_.speech.earcon(name);
}

void Assistant::toggleListening() {
    at_.voice.toggleCommand();
}

} // namespace vebo
