/*
 * Passes each utterance down a fixed list of rules until one of them takes it. A rule returns true
 * to end the way; some return false after changing the shared state, so they are steps that each
 * later rule relies on. The request goes along by reference, and its intent is None until the
 * parse rule has filled it in. Questions that are still open come before commands, and the last
 * rule takes whatever is left. Flags that hold for one utterance are cleared as they are read, so
 * the order of the list decides who sees them.
 */
#include "assistant/utterance_rules.h"

#include "assistant/assistant_log.h"
#include "language/text_normalizer.h"

namespace vebo {

/// The first rule that takes the words ends their way.
const UtteranceRules::Rule UtteranceRules::rules[] = {
    {"dictation", &UtteranceRules::dictation},
    {"new request", &UtteranceRules::newRequest},
    {"silence after a question", &UtteranceRules::silenceAfterAQuestion},
    {"reply page", &UtteranceRules::replyPage},
    {"nothing said", &UtteranceRules::nothingSaid},
    {"presence", &UtteranceRules::presence},
    {"held for the guide", &UtteranceRules::heldForTheGuide},
    {"timeline", &UtteranceRules::timeline},
    {"parse", &UtteranceRules::parse},
    {"guide's grant", &UtteranceRules::guideGrant},
    {"guide's follow-up", &UtteranceRules::guideFollowUp},
    {"drawing feedback", &UtteranceRules::drawingFeedback},
    {"pending confirmation", &UtteranceRules::pendingConfirmation},
    {"own player", &UtteranceRules::ownPlayer},
    {"local command", &UtteranceRules::localCommand},
    {"agent's answer", &UtteranceRules::agentAnswer},
    {"resumed session", &UtteranceRules::resumedSession},
    {"any intent", &UtteranceRules::anyIntent},
};

namespace {

// The group holds tasks without a result, so this one drops it. The work is passed by value and
// lives in the coroutine until it is done.
Task<> finish(Task<ToolOutcome> work) {
    co_await work; // a skill shows and says by itself what came of it
}

} // namespace

// Blanks alone become an empty text, which the rules treat as silence. The loop ends with a rule
// that takes it, as the last one returns true for everything.
void UtteranceRules::handle(const QString &text) {
    Request request{text.trimmed()};
    for (const Rule &rule : rules)
        if ((this->*rule.takes)(request))
            return;
}

QStringList UtteranceRules::names() {
    QStringList names;
    for (const Rule &rule : rules)
        names.append(rule.name);
    return names;
}

// It comes first so that a dictated "yes" or "stop" is written rather than obeyed. A dictation
// holds for one utterance, ends on silence too, and doesn't raise the number of the turn.
bool UtteranceRules::dictation(Request &request) {
    if (!at_.turn.dictating)
        return false;
    at_.turn.dictating = false;
    at_.model.setIsDictating(false);
    at_.voice.setLongForm(false);
    at_.model.setTranscript({});
    if (!request.text.isEmpty())
        tasks_.start(finish(at_.text.write(request.text)));
    return true;
}

bool UtteranceRules::newRequest(Request &) {
    at_.voice.setLongForm(false); // of the talk chord
    at_.model.setTranscript({});
    // The number goes up even if nothing was said. Later rules hand it on with their work, so it
    // must be raised before them.
    ++at_.turn.turn;
    return false;
}

bool UtteranceRules::silenceAfterAQuestion(Request &request) {
    // Taken out even when words have come, so that a later silence isn't mistaken for one after
    // this question.
    const auto kind = std::exchange(at_.turn.replyListening, std::nullopt);
    if (!kind || !request.text.isEmpty())
        return false;
    // The later rules don't run after this, so the flag would stay set and the next utterance
    // would go to the guide as held.
    at_.turn.heldForGuide = false;
    if (kind == SpeechKind::clarification) { // perhaps the user would rather type
        // This needs the last spoken line, which the presence rule clears further down.
        at_.model.setReplyPrompt(at_.turn.lastSpoken);
        at_.model.open(NotchPage::reply);
    }
    return true;
}

// It stands after the silence rule, which ends the way when it opens this page; else the page
// would close at once.
bool UtteranceRules::replyPage(Request &) {
    if (at_.model.isExpanded() && at_.model.page() == NotchPage::reply)
        at_.model.collapse();
    return false;
}

// Silence ends here, before the presence rule, so it doesn't count as having heard the user.
bool UtteranceRules::nothingSaid(Request &request) {
    if (!request.text.isEmpty())
        return false;
    if (std::exchange(at_.turn.heldForGuide, false)) // the user drew or pointed without a word
        at_.guide.heldUtterance({}, intent::None());
    return true;
}

bool UtteranceRules::presence(Request &) {
    at_.turn.lastHeardAt = at_.clock.uptime();
    at_.turn.lastSpoken.clear();
    // A band from another source stays, as it isn't about the last request.
    if (at_.model.band() && at_.model.band()->source == StealthBand::Source::vebo)
        at_.speech.closeBand(); // what was written for the last request would hide what comes now
    at_.attention.noteUser();
    return false;
}

bool UtteranceRules::heldForTheGuide(Request &request) {
    // The flag is gone even if the guide declines the words; they then go on as an ordinary
    // request. The parse rule hasn't run yet, so they are parsed here, without a context.
    return std::exchange(at_.turn.heldForGuide, false) &&
           at_.guide.heldUtterance(request.text, IntentParser::parse(request.text));
}

bool UtteranceRules::timeline(Request &) {
    at_.turn.timeline.start(at_.clock.uptime());
    return false;
}

bool UtteranceRules::parse(Request &request) {
    // All rules below read this intent. The context is built afresh for each utterance, after the
    // rules above have changed the state.
    request.intent = IntentParser::parse(request.text, context());
    qCInfo(assistantLog) << "understood as" << intentName(request.intent);
    return false;
}

ParseContext UtteranceRules::context() const {
    // One open question of the three is enough for the parser to expect an answer.
    ParseContext context{.awaitingAnswer = at_.agents.isAwaitingAnswer() ||
                                           at_.turn.pendingConfirmation || at_.guide.isWaiting(),
                         .hasFileResults = at_.files.hasRecentResults()};
    for (const Project &project : at_.model.projects())
        context.projectNames.append(project.name);
    return context;
}

bool UtteranceRules::guideGrant(Request &request) {
    using Grant = ScreenGuide::Grant;
    if (!at_.guide.isWaiting())
        return false;
    // The entries are compared with the normalized text as a whole, so they must be written in
    // that form, as "si" without its accent.
    static const QStringList always{"sempre", "si sempre", "consenti sempre", "always",
                                    "yes always"};
    const Intent &intent = request.intent;
    // Asked before the intent, or a "yes always" that parses as an approval would be granted just
    // once.
    if (always.contains(TextNormalizer::normalize(request.text)))
        at_.guide.answer(Grant::always);
    else if (std::holds_alternative<intent::Approve>(intent) ||
             std::holds_alternative<intent::Confirm>(intent))
        at_.guide.answer(Grant::once);
    else if (std::holds_alternative<intent::Deny>(intent) ||
             std::holds_alternative<intent::Cancel>(intent) ||
             std::holds_alternative<intent::CancelAll>(intent))
        at_.guide.answer(Grant::notNow);
    else
        return false;
    // Other words return false above and leave the guide waiting, so the user can ask something
    // else in between.
    return true;
}

bool UtteranceRules::guideFollowUp(Request &request) {
    return at_.guide.handleFollowUp(request.text);
}

bool UtteranceRules::drawingFeedback(Request &request) {
    return at_.guide.handleDrawingFeedback(request.text, request.intent);
}

// A Confirm is left to the rules below, with the question still pending. For any other intent
// settle() decides whether the words end here.
bool UtteranceRules::pendingConfirmation(Request &request) {
    return at_.turn.pendingConfirmation &&
           !std::holds_alternative<intent::Confirm>(request.intent) &&
           at_.confirmations.settle(request.intent);
}

/// Media keys are for Vebo's own player first; it has no tracks yet.
bool UtteranceRules::ownPlayer(Request &) {
    return false;
}

bool UtteranceRules::localCommand(Request &request) {
    // This must come before the command, which would else start from a level that the user didn't
    // choose.
    if (std::holds_alternative<intent::Volume>(request.intent))
        at_.attention.restoreVolume(); // the user means the volume that they have set
    switch (at_.commands.perform(request.intent)) {
    case LocalOutcome::handled:
        return true;
    case LocalOutcome::notLocal:
        return false;
    case LocalOutcome::notFound: // a brain may know what was meant
        // The brain gets the words as they were said, not the intent, together with the number of
        // this turn.
        at_.turns.think(request.text, {.utterance = request.text, .turn = at_.turn.turn});
        return true;
    }
    // Each outcome returns above. A new LocalOutcome needs its own case, since reaching this line
    // is undefined behaviour.
    Q_UNREACHABLE();
}

bool UtteranceRules::agentAnswer(Request &request) {
    return at_.agents.handleApprovalWords(request.text, request.intent);
}

bool UtteranceRules::resumedSession(Request &request) {
    // The offer is spent by the first utterance that gets this far, even one that isn't a task.
    // Words taken by an earlier rule leave it open.
    const auto resume = std::exchange(at_.turn.pendingResume, std::nullopt);
    const bool isTask = std::holds_alternative<intent::Ask>(request.intent) ||
                        std::holds_alternative<intent::ContinueSession>(request.intent) ||
                        std::holds_alternative<intent::SmallTalk>(request.intent);
    // The limit itself is too late: with until at 60 s, a task at 59 s continues the session and
    // one at 60 s goes to the last rule.
    if (!resume || !isTask || at_.clock.uptime() >= resume->until)
        return false;
    const SessionSummary &session = resume->session;
    at_.agents.continueSession(
        {session.target, {projectLabel(session.cwd), projectFolder(session.cwd)}, session.id},
        request.text);
    return true;
}

// It takes everything, so a rule placed after it would not be reached.
bool UtteranceRules::anyIntent(Request &request) {
    at_.dispatch.handle(request.text, request.intent);
    return true;
}

} // namespace vebo
