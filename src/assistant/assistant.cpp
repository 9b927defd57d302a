/*
 * Carries out what the notch asks for: words go to the conversation's rules, while files, links
 * and chat apps are opened from here. A link comes in through QDesktopServices, is made into a
 * deed, and is then either performed at once or kept behind a yes from the user. Work that has to
 * wait runs as coroutines in tasks_, so the slots return at once.
 */
#include "assistant/assistant.h"

#include <QDesktopServices>

#include "agents/providers/desktop_chat/desktop_chat_provider.h"
#include "assistant/deeds/deed_question.h"
#include "assistant/turns/consent.h"
#include "model/notch/notch.h"
#include "skills/desktop/app_commands.h"

namespace vebo {

// The constructor and the destructor both go through this list, so a scheme added here is
// registered and unregistered alike. The last two mark a link as named; openLater takes the mark
// off before the address is used.
static constexpr const char *linkSchemes[] = {"http", "https", "mailto", "named-http",
                                              "named-https"};

Assistant::Assistant(Clock &clock, AppModel &model, PetSignals &pet, Outside outside)
    : services_{clock, model, pet, std::move(outside)} {
    model.addActions(this);
    for (const char *scheme : linkSchemes)
        QDesktopServices::setUrlHandler(scheme, this, "openLink");
    // Runs last, when the model already knows its actions and links already lead here.
    startup_.run();
}

Assistant::~Assistant() {
    // QDesktopServices keeps a plain pointer to the handler, which would outlive this object if it
    // stayed registered.
    for (const char *scheme : linkSchemes)
        QDesktopServices::unsetUrlHandler(scheme);
}

void Assistant::handleUtterance(const QString &text) {
    conversation_.rules.handle(text, WordsFrom::keyboard,
                               services_.model.notch().pastedInReply() +
                                   PastedParts::quotedIn(text));
}

void Assistant::talkOn(const QString &beginning) {
    // The beginning has to be in place before listening starts, as what is heard continues it.
    conversation_.rules.begin(beginning);
    talk();
}

void Assistant::closeBand() {
    services_.matters.endQuestion(); // it may be what the band shows
    services_.announcer.closeBand();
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
    const bool isNamed = address.scheme().startsWith(trulyNamed);
    // Without its mark, "named-https" is plain "https" again, which the deed and the browser
    // understand.
    if (isNamed)
        address.setScheme(address.scheme().sliced(trulyNamed.size()));
    if (!address.isValid())
        co_return;
    const deed::OpenURL page{address};
    const History::Entry *question = services_.history.newest({History::Kind::question});
    const Consent::Request request{.said = question ? question->about : QString(),
                                   .others = services_.brains.upper.foreignTexts()};
    // Only a named link can skip the question, and not even that one where the rule is secret. A
    // link without the mark is asked about whatever the rule says.
    if (isNamed && Consent::ruleFor(page, request) != Consent::Rule::secret)
        co_return co_await open(page);
    services_.speaker.interrupt(); // the question doesn't wait until all of the answer is read out
    // The page is captured by value, because the yes may come long after this coroutine has ended.
    services_.confirmations.requestYes(questionFor(page, services_.clock.now()),
                                       [this, page] { return open(page); }, {});
}

Task<> Assistant::open(deed::OpenURL page) {
    (void)co_await conversation_.performer.perform(page, {});
}

bool Assistant::openChatApp() {
    const JobPointer job = services_.agents.board().focused();
    const auto app = job ? chatApplication(job->agent, services_.apps.entries()) : std::nullopt;
    if (app)
        tasks_.start(AppCommands::open(services_.desktop, *app));
    // True means that an app was found for the focused job, not that it has opened: the command is
    // still running then.
    return app.has_value();
}

void Assistant::chooseOption(const QString &requestID, int option) {
    services_.approvals.changeDraft(requestID,
                                    [option](QuestionDraft &draft) { draft.choose(option); });
}

void Assistant::answerQuestion(const QString &requestID, const QString &text) {
    services_.approvals.changeDraft(requestID,
                                    [&text](QuestionDraft &draft) { draft.answer(text); });
}

} // namespace vebo
