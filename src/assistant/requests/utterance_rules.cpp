/*
 * Takes what the user said or typed through a fixed table of rules until one of them returns true.
 * The early rules mostly return false and prepare the way: they raise the turn number, quiet a
 * ringing timer and fill in the intent, which the later ones read. So the parse has to stand
 * before the rules that look at the intent, and the last rule hands whatever is left to the
 * dispatch. Between two calls the state sits in the shared services, in the beginning that
 * leaning_ keeps and in the question that wasMeant_ asks.
 */
#include "assistant/requests/utterance_rules.h"

#include "agents/projects/project_registry.h"
#include "assistant/requests/follow_up.h"
#include "assistant/requests/intent_dispatch.h"
#include "assistant/requests/stop_control.h"
#include "assistant/services.h"
#include "base/log.h"
#include "base/one_of.h"
#include "base/purpose.h"
#include "language/agreement.h"
#include "language/leaning_words.h"
#include "language/several_wishes.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/overheard.h"
#include "model/notch/notch.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"
#include "skills/desktop/folder_commands.h"
#include "skills/timers/timer_names.h"

namespace vebo {

/// The first rule that takes the words ends their way.
const UtteranceRules::Rule UtteranceRules::rules[] = {
    &UtteranceRules::lockedScreen, &UtteranceRules::dictation,   &UtteranceRules::newRequest,
    &UtteranceRules::replyPage,    &UtteranceRules::nothingSaid, &UtteranceRules::presence,
    &UtteranceRules::timeline,     &UtteranceRules::parse,       &UtteranceRules::enough,
    &UtteranceRules::openMatter,   &UtteranceRules::chanceCall,  &UtteranceRules::heldForTheGuide,
    &UtteranceRules::takenBack,    &UtteranceRules::leaning,     &UtteranceRules::several,
    &UtteranceRules::anyIntent,
};

// The deeds and turns are only passed on to leaning_. The services, the dispatch and the follow-up
// are kept as references and have to outlive this object.
UtteranceRules::UtteranceRules(Services &services, DeedPerformer &deeds, BrainTurns &turns,
                               IntentDispatch &dispatch, FollowUp &followUp)
    : services_(services)
    , dispatch_(dispatch)
    , followUp_(followUp)
    , leaning_(services, deeds, turns, dispatch)
    , wasMeant_(services.io) {}

void UtteranceRules::handle(const QString &text, WordsFrom source, const QStringList &pasted) {
    const Purpose none(0); // until one of the rules begins a request
    const QString beginning = leaning_.takeBeginning();
    const bool goesOn = !beginning.isEmpty() && !text.trimmed().isEmpty() &&
                        isOneOf<intent::Ask>(IntentParser::parse(text, context()));
    // The member `said` is built from `text` by its default, so the joined text has to be complete
    // here.
    Request request{goesOn ? beginning + ' ' + text.trimmed() : text.trimmed(), source, pasted};
    for (const Rule rule : rules)
        if ((this->*rule)(request))
            return;
}

// Looks at the word first and then at what is open, and changes nothing, so it can be asked before
// the word is handled.
bool UtteranceRules::isMeant(const QString &word) const {
    const Intent intent = IntentParser::parse(word, context());
    const vebo::Request said(word);
    // A word can be small talk and also one of V::enough. It is then no greeting, and has to pass
    // one of the checks below.
    const bool isGreeting = isOneOf<intent::SmallTalk>(intent) && !said.words().isOneOf(V::enough);
    if (isGreeting || !isOneOf<intent::None, intent::Ask, intent::SmallTalk>(intent))
        return true;
    // The turn hasn't been raised yet at this point, so the mark is compared with the next one.
    // With turn 7 and cutOffFor 8 this holds; once newRequest has made the turn 8, parse compares
    // the two directly.
    if (services_.turn.cutOffFor == services_.turn.turn + 1 && hasHeardEnough(said.words()))
        return true;
    // Where nothing has been said yet, there is nothing to ask back about.
    const bool mayAskBack = !services_.history.lastSpeech().isEmpty() &&
                            said.words().isOneOf(V::Overheard::strongStarters);
    // With one of these open, the word itself no longer counts: whatever it is, it may be the
    // answer.
    return mayAskBack || services_.matters.isAnyOpen() || services_.approvals.isOpen() ||
           services_.guide.awaitsHeldWords() || services_.model.everyday().alarmRinging();
}

bool UtteranceRules::lockedScreen(Request &) {
    // While the screen is locked the words end here: no turn begins, no timer is quieted and no
    // open question is answered.
    return services_.turn.isLocked;
}

bool UtteranceRules::dictation(Request &request) {
    if (!services_.turn.dictating)
        return false;
    // The flag falls before the text is looked at, so a dictation takes one utterance, even an
    // empty one, and the next is a request again. No new turn is counted for it, as this rule
    // stands before newRequest.
    services_.turn.dictating = false;
    services_.model.voice().setIsDictating(false);
    services_.voice.setLongForm(false);
    services_.model.voice().setTranscript({});
    if (!request.text.isEmpty())
        tasks_.start(services_.text.dictate(request.text));
    return true;
}

bool UtteranceRules::newRequest(Request &request) {
    // Typing ends the listening only when that was for an answer; other listening goes on.
    if (request.source == WordsFrom::keyboard && services_.voice.isListening() &&
        services_.voice.listensForAnAnswer())
        services_.voice.cancel();       // the user has answered by hand
    services_.voice.setLongForm(false); // of the talk chord
    services_.guide.holdEnded();        // the words may end while that is still held
    services_.model.notch().setLeavesKeyboard(false);
    services_.model.voice().setTranscript({});
    // The parse compares cutOffFor with this number, so it has to be raised before that rule.
    ++services_.turn.turn;
    services_.turn.pasted = request.pasted;
    return false;
}

bool UtteranceRules::replyPage(Request &request) {
    // Empty words leave the reply page as it is.
    if (!request.text.isEmpty() && services_.model.notch().isOn(NotchPage::reply))
        services_.model.notch().collapse();
    return false;
}

bool UtteranceRules::nothingSaid(Request &request) {
    // Nothing empty gets past this rule, so the ones after it can count on some text. An empty
    // utterance also can't quiet a timer, since presence comes later.
    if (!request.text.isEmpty())
        return false;
    if (services_.guide.awaitsHeldWords()) { // the user drew or pointed without a word
        // Here the guide's answer doesn't matter: the silence is used up either way.
        services_.guide.heldUtterance({}, intent::None());
    } else if (request.source == WordsFrom::microphone && services_.voice.wasUnaddressed() &&
               services_.voice.clarity() < 1) { // a sound in which there was no word
        followUp_.listenOn();
    } else if (services_.matters.takeSilence()) {
        followUp_.letType();
    } else if (services_.approvals.isOpen() && services_.voice.wasUnaddressed()) {
        services_.voice.listenOn(); // who was asked uncalled for may take longer
    }
    return true;
}

bool UtteranceRules::presence(Request &) {
    // A ringing timer is quieted before the meaning of the words is known. Whether one was ringing
    // is kept for the turn, because the rule enough needs it to tell "got it" to a timer from "got
    // it" to something else.
    services_.turn.hasSilenced = services_.timers.silence();
    services_.announcer.makeRoom();
    services_.microphone.noteUser();
    services_.agents.records().noteUser();
    return false;
}

bool UtteranceRules::timeline(Request &) {
    // The time is taken only for utterances with words, as the empty ones have ended before.
    services_.turn.timeline.start(services_.clock.uptime());
    return false;
}

/// "Run the tests", "forget the lunch tomorrow": no program and no fact is called so.
bool UtteranceRules::namesUnknown(const Intent &intent) const {
    // Only a Forget asks the memory; what is no program's name is for the dispatch to say.
    const auto *fact = std::get_if<intent::Forget>(&intent);
    return dispatch_.namesUnknownProgram(intent) || (fact && !services_.memory.knows(*fact));
}

bool UtteranceRules::parse(Request &request) {
    request.intent = meaningOf(request);
    // An order about something unknown becomes a question with the full text. This comes before
    // the check below, so that a word of V::enough can still turn it into a Dismiss.
    if (namesUnknown(request.intent))
        request.intent = intent::Ask{.prompt = request.text};
    const TurnState &turn = services_.turn;
    // Vebo is speaking, or was cut off by these very words. A Cancel or CancelAll stays what it is
    // even then, as it asks for more than silence.
    const bool isTold = services_.speaker.isSpeaking() || turn.cutOffFor == turn.turn;
    if (isTold && !isOneOf<intent::Cancel, intent::CancelAll>(request.intent) &&
        hasHeardEnough(request.said.words()))
        request.intent = intent::Dismiss{}; // "silence" is for Vebo then, not for the computer
    // The log gets the name of the intent and not the user's words.
    qCInfo(assistantLog) << "understood as" << intentName(request.intent);
    return false;
}

/// What was pasted may be what an order is about, and never an order itself.
Intent UtteranceRules::meaningOf(const Request &request) const {
    // One word without a space, so that a long quotation takes a single place in the sentence when
    // it is parsed.
    static const QString standIn = "quotedtext";
    Intent whole = IntentParser::parse(request.text, context());
    QString own = request.text;
    for (const QString &part : request.pasted)
        if (part.simplified().contains(' ')) // else it is a name or an address
            own.replace(part.trimmed(), standIn);
    if (own == request.text)
        return whole;
    Intent meant = IntentParser::parse(own, context());
    auto *const question = std::get_if<intent::Ask>(&meant);
    const bool isAboutIt = // and not about what is in front: "answer this mail: …"
        isOneOf<intent::DraftReply, intent::Selection, intent::Summarize>(whole);
    // The same kind of intent both ways shows that the order lies in the user's own words, so the
    // reading with the full text is kept. If the kinds differ, or the own words are an Ask, the
    // result is an Ask.
    if (!question && meant.index() == whole.index() && !isAboutIt)
        return whole;
    const bool isForAgent = question && question->agent;
    intent::Ask ask = isForAgent ? *question : intent::Ask{.prompt = request.text};
    for (const QString &part : request.pasted)
        if (const qsizetype place = ask.prompt.indexOf(standIn); place >= 0)
            ask.prompt.replace(place, standIn.size(), part.trimmed());
    return ask;
}

/// "Turn it off", "got it": with a ringing timer that is all, and nothing else is answered by it.
bool UtteranceRules::enough(Request &request) {
    // Without a timer quieted in this turn the rule never takes the words. A CancelTimer with a
    // label, or about several timers, goes on to the dispatch, since it may mean others than the
    // one that rang.
    const auto *timer = std::get_if<intent::CancelTimer>(&request.intent);
    return services_.turn.hasSilenced &&
           (!request.said.words().skip(V::enough) ||
            isOneOf<intent::Cancel, intent::Dismiss>(request.intent) ||
            (timer && !timer->label && !TimerNames::areSeveralIn(request.text)));
}

ParseContext UtteranceRules::context() const {
    // Put together anew for each parse, as projects, programs and the last answer change between
    // requests. The functions in it hold `this`, so it mustn't be kept longer than this object.
    ParseContext context{
        .projectNames = ProjectRegistry::names(services_.model.jobs().projects()),
        .folders = FolderCommands::byName(),
        .hasFileResults = services_.history.newest({History::Kind::files}, 5min) != nullptr,
        .isMusic = [this](const QString &name) { return services_.music.names().hasMusic(name); }};
    // The last answer counts as the talk only while a question is the newest entry of the history.
    if (services_.history.isNewest(History::Kind::question))
        context.talk = services_.model.voice().lastAnswer();
    // With an empty list of programs the function stays unset; otherwise it would answer no to
    // every name.
    if (!services_.apps.entries().isEmpty())
        context.isProgram = [this](const QString &name) {
            return services_.apps.find(name).has_value();
        };
    return context;
}

/// Whether somebody else may have said it, or a film.
bool UtteranceRules::isDoubtful(const Request &request, const Intent &answer) const {
    // Typed words and a Deny are never in doubt, whoever is near the microphone.
    if (request.source != WordsFrom::microphone || isOneOf<intent::Deny>(answer))
        return false;
    const bool agrees = isOneOf<intent::Approve>(answer);
    const bool isMuchAtStake = isOneOf<intent::Confirm>(answer) ||
                               Agreement::agreesForGood(request.said.words()) ||
                               (agrees && services_.confirmations.isOpen());
    // Before the training no voice can be told from another. Then only a weighty answer is
    // doubted, and only while players can be heard.
    if (!services_.training.isCalibrated())
        return isMuchAtStake && services_.microphone.hearsPlayers();
    const VoiceVerdict speaker = services_.voice.lastSpeaker(); // one word may not tell
    // A voice known to be another's is always doubted. An unknown one is doubted for a plain "yes"
    // or where much is at stake, and may still give other answers.
    return speaker == VoiceVerdict::other || (agrees && speaker == VoiceVerdict::unknown) ||
           (isMuchAtStake && speaker != VoiceVerdict::you);
}

/// "Sure, and set a timer": the answer, and then what else is wanted.
bool UtteranceRules::answerAndMore(const Request &request) {
    // "Sure, and also set a timer" gives "Sure" and "set a timer". The first part can't contain a
    // comma and reaches as far as it can: "yes and a and b" splits into "yes and a" and "b".
    static const QRegularExpression joint(R"(^([^,]+),?\s+(?:and|e)\s+(?:also\s+|anche\s+)?(.+)$)",
                                          QRegularExpression::CaseInsensitiveOption);
    const QRegularExpressionMatch parts = joint.match(request.text);
    if (!services_.approvals.isOpen() || !parts.hasMatch())
        return false;
    // Only the first part is read as an answer; the second is read like any new request.
    ParseContext context = this->context();
    context.awaitingAnswer = true;
    const Intent answer = IntentParser::parse(parts.captured(1), context);
    const Intent rest = IntentParser::parse(parts.captured(2), this->context());
    // Unless the second part is a clear order, the sentence stays whole and goes to the open
    // matter as it is.
    if (!isOneOf<intent::Approve, intent::Deny>(answer) ||
        isOneOf<intent::None, intent::Ask, intent::SmallTalk, intent::Cancel>(rest))
        return false;
    // Each part goes through all the rules as a turn of its own, the answer first, so that it
    // meets the approval while that is still open.
    handle(parts.captured(1), request.source);
    handle(parts.captured(2), request.source);
    return true;
}

bool UtteranceRules::openMatter(Request &request) {
    if (answerAndMore(request))
        return true;
    ParseContext context = this->context();
    context.awaitingAnswer = true;
    const bool isUnaddressed =
        request.source == WordsFrom::microphone && services_.voice.wasUnaddressed();
    // The same text is read again, this time as an answer. The open matters get both readings,
    // because "stop" or a name can mean one thing as an order and another as a reply.
    const Intent answer = IntentParser::parse(request.text, context);
    const bool isAnswer = services_.matters.take(
        {.text = request.text,
         .intent = request.intent,
         .answer = answer,
         .areUnaddressed = isUnaddressed,
         .areDoubtful = (services_.approvals.isOpen() || services_.matters.hasQuestion()) &&
                        isDoubtful(request, answer),
         .clarity = request.source == WordsFrom::microphone &&
                            (isUnaddressed || Agreement::mayAllow(request.said.words()))
                        ? services_.voice.clarity()
                        : 1},
        request.source);
    // A late answer to a confirmation is looked for only if no open matter has taken the words.
    const bool isTaken = isAnswer || services_.confirmations.hearLate(answer);
    if (isTaken)
        services_.guide.forgetHold();
    return isTaken;
}

/// What people say to each other leaves the computer only when one of them wants that.
bool UtteranceRules::chanceCall(Request &request) {
    // Words with a clear order pass without a question, and answers to open matters have already
    // been taken by the rule before.
    if (request.source != WordsFrom::microphone || !services_.voice.wasCalledInTalk() ||
        !isOneOf<intent::None, intent::Ask, intent::SmallTalk>(request.intent))
        return false;
    wasMeant_.ask(localized("Dicevi a me?", "Did you mean me?"),
                  [this, text = request.text, intent = request.intent](const UserWords &words) {
                      if (!words.areForThis() || !words.isBareAnswer() || !words.mayDecide())
                          return OpenMatter::Reception::notMine;
                      // A no drops the words. Another bare answer sends them straight to the
                      // dispatch, past the remaining rules.
                      if (!isOneOf<intent::Deny>(words.answer))
                          dispatch_.handle(text, intent);
                      return OpenMatter::Reception::answered;
                  });
    return true;
}

bool UtteranceRules::heldForTheGuide(Request &request) {
    // The guide may turn the words down, and then they go on to the next rule.
    return services_.guide.awaitsHeldWords() &&
           services_.guide.heldUtterance(request.text, request.intent);
}

/// "No, wait", while Vebo works on the screen or has last put an agent to work
bool UtteranceRules::takenBack(Request &request) {
    const Words &said = request.said.words();
    // Something must be there to take back, and the words must refuse, hold on or wave off. A "no"
    // to an open question doesn't come this far, since openMatter stands before.
    if (!(services_.guide.isHandAtWork() || services_.history.isNewest(History::Kind::job)) ||
        !(Agreement::refuses(said) || said.isOneOf(V::holdOn) ||
          wantedBack(said) == BackWish::waveOff))
        return false;
    // Sent as a Cancel whatever the parse has made of the words.
    dispatch_.handle(request.text, intent::Cancel{});
    return true;
}

bool UtteranceRules::leaning(Request &request) {
    services_.typingPlace.note(); // no answer: that may come from elsewhere
    // A pasted "report.pdf" is a mere name and doesn't count; "see you at nine" does.
    const bool hasText = std::ranges::any_of(
        request.pasted, [](const QString &part) { return part.simplified().contains(' '); });
    return !hasText && leaning_.take(request.said, request.intent); // else it is about that
}

bool UtteranceRules::several(Request &request) {
    // Pasted text may have an "and" of its own, at which the request mustn't be split.
    if (!request.pasted.isEmpty())
        return false;
    const QList<KnownWish> wishes = severalWishes(request.text, request.intent, context());
    // One unknown name turns the full sentence into a single question, so that no half of it is
    // carried out alone.
    if (std::ranges::any_of(wishes,
                            [this](const KnownWish &wish) { return namesUnknown(wish.intent); })) {
        request.intent = intent::Ask{.prompt = request.text};
        return false;
    }
    if (!wishes.isEmpty())
        dispatch_.handle(request.text, wishes);
    // No wishes means that it is a single one, which the last rule carries out.
    return !wishes.isEmpty();
}

bool UtteranceRules::anyIntent(Request &request) {
    // Takes everything, so the loop over the rules always ends with the words handled.
    dispatch_.handle(request.text, request.intent);
    return true;
}

} // namespace vebo
