#include "assistant/assistant.h"

#include <QDesktopServices>

#include "agents/providers/desktop_chat/desktop_chat_provider.h"
#include "language/web_address.h"
#include "model/notch/notch.h"
#include "skills/desktop/app_commands.h"

namespace vebo {

static constexpr const char *linkSchemes[] = {"http", "https", "mailto", "shown-http",
                                              "shown-https"};

Assistant::Assistant(Clock &clock, AppModel &model, PetSignals &pet, Outside outside)
    : services_{clock, model, pet, std::move(outside)} {
    model.addActions(this);
    for (const char *scheme : linkSchemes)
        QDesktopServices::setUrlHandler(scheme, this, "openLink");
    startup_.run();
}

Assistant::~Assistant() {
    for (const char *scheme : linkSchemes)
        QDesktopServices::unsetUrlHandler(scheme);
}

void Assistant::handleUtterance(const QString &text) {
    conversation_.rules.handle(text, WordsFrom::keyboard,
                               services_.model.notch().pastedInReply() +
                                   PastedParts::quotedIn(text));
}

void Assistant::talk() {
    conversation_.listening.talk();
}

void Assistant::talkOn(const QString &beginning) {
    conversation_.rules.begin(beginning);
    talk();
}

void Assistant::skipReply() {
    conversation_.stop.skipReply();
}

void Assistant::stopConversation() {
    conversation_.stop.stopConversation();
}

void Assistant::closeBand() {
    services_.matters.endQuestion(); // it may be what the band shows
    services_.announcer.closeBand();
}

void Assistant::toggleDetails() {
    services_.stealth.toggleDetails();
}

void Assistant::cancelTimer(int id) {
    services_.timers.cancel(id);
}

void Assistant::openFile(const QString &path) {
    tasks_.start(openLater(path));
}

Task<> Assistant::openLater(QString path) {
    services_.model.notch().collapse();
    co_await services_.files.open(std::move(path));
}

void Assistant::openLink(const QUrl &address) {
    tasks_.start(openLater(address));
}

Task<> Assistant::openLater(QUrl address) {
    const bool isShown = address.scheme().startsWith(shownWhole);
    if (isShown)
        address.setScheme(address.scheme().sliced(shownWhole.size()));
    const History::Entry *question = services_.history.newest({History::Kind::question});
    co_await conversation_.deeds.perform(
        deed::OpenURL{address},
        {.isByBrain = true,
         .mayBeMisled = true,
         .hints = {.utterance = question ? question->about : QString(),
                   .pasted = services_.turn.pasted,
                   .agreed = isShown ? WebAddress::in(address.toString()) : QStringList(),
                   .turn = services_.turn.turn}});
}

void Assistant::copyResult() {
    services_.result.copy();
}

void Assistant::insertResult() {
    tasks_.start(services_.result.insert());
}

void Assistant::focusJob(int id) {
    services_.agents.focusJob(id);
}

void Assistant::focusProject(const QString &name) {
    conversation_.agentIntents.focusProject(name);
}

void Assistant::stopShownRun() {
    services_.agents.stopper().stopShown();
}

bool Assistant::openChatApp() {
    const JobPointer job = services_.agents.board().focused();
    const auto app =
        job ? DesktopChatProvider::app(job->agent, services_.apps.entries()) : std::nullopt;
    if (app)
        tasks_.start(AppCommands::open(services_.desktop, *app));
    return app.has_value();
}

void Assistant::answer(const QString &requestID, const PermissionReply &reply) {
    services_.approvals.answer(requestID, reply);
}

void Assistant::chooseOption(const QString &requestID, int option) {
    services_.approvals.changeDraft(requestID,
                                    [option](QuestionDraft &draft) { draft.choose(option); });
}

void Assistant::submitChoices(const QString &requestID) {
    services_.approvals.changeDraft(requestID, &QuestionDraft::submit);
}

void Assistant::answerQuestion(const QString &requestID, const QString &text) {
    services_.approvals.changeDraft(requestID,
                                    [&text](QuestionDraft &draft) { draft.answer(text); });
}

void Assistant::calibrateVoice() {
    services_.training.calibrate();
}

void Assistant::forgetVoice() {
    services_.training.forget();
}

bool Assistant::isGranted(PermissionKind kind) const {
    return services_.permissions.isGranted(kind);
}

void Assistant::grant(PermissionKind kind) {
    tasks_.start(services_.permissions.request(kind));
}

} // namespace vebo
