/*
 * Keeps the agents' requests in a queue and gives one at a time a turn, in which it is announced,
 * shown as a card and answered. ask() queues a request, goOnSoon() posts goOn(), and that chooses
 * the next one for put(), which begins the turn. Spoken words enter through take(), which settles
 * the request they are for, and takeWords() then acts on their meaning. Answers by word and by
 * hand both end in answer(), which delivers them through the asker. An entry leaves the queue when
 * its run's permission clears or changes, not when the answer is given: forgetWhatIsGone() removes
 * it, ends its turn and moves on.
 */
#include "agents/approvals/approvals.h"

#include <algorithm>

#include "agents/approvals/asking_voice.h"
#include "agents/approvals/request_lines.h"
#include "agents/approvals/worded_answer.h"
#include "base/case_table.h"
#include "base/characters.h"
#include "base/enum_names.h"
#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "language/agent_names.h"
#include "language/agreement.h"
#include "language/words.h"
#include "model/notch/notch.h"
#include "model/skill_io.h"
#include "model/state/voice_state.h"

namespace vebo {

namespace {

using Kind = PermissionReply::Kind;

// The pause after a turn has fallen silent or the user has worked on a card by hand; the longer
// one below follows giveWay().
constexpr milliseconds timeForARequest = 6s;
constexpr milliseconds timeForAnotherQuestion = 20s;

/// What a toast says of a reply, and its symbol.
constexpr CaseTable<Kind, std::pair<Text, const char *>> toasts({
    {Kind::answers, {{"Risposta inviata", "Answer sent"}, "text.bubble.fill"}},
    {Kind::allow, {{"Consentito", "Allowed"}, "checkmark"}},
    {Kind::allowAlways, {{"Consentito sempre", "Always allowed"}, "checkmark.seal.fill"}},
    {Kind::deny, {{"Negato", "Denied"}, "hand.raised.fill"}},
});

// Zero as long as the run has no draft, so a request with questions starts at its first.
int questionIndex(const Asker &asker) {
    return asker.run->draft() ? asker.run->draft()->index : 0;
}

/// "Answer sent: SQLite; English, German"
QString sentLine(const QuestionDraft &draft) {
    // Limits the answers alone; the words before them come on top. The loop follows the questions,
    // because the answers are keyed by question id and have no order of their own to rely on.
    constexpr qsizetype longest = 120;
    QStringList answers;
    for (const AgentQuestion &question : draft.questions)
        answers += draft.answers[question.id].join(", ");
    return localized(toasts[Kind::answers].first) + ": " +
           shortened(visible(answers.join("; ")), longest);
}

} // namespace

Approvals::Approvals(SkillIO &io, AskingVoice &voice)
    : io_(io)
    , model_(io.model())
    , voice_(voice) {
    // goOn() gives up when the notch or the voice stands in the way, so each change of look has to
    // bring it back.
    connect(&model_.notch(), &Notch::lookChanged, this, &Approvals::goOnSoon);
    // While no turn is on, a user who starts to listen or type ends the pause. goOn() runs later
    // from the event queue and so finds the timer already cleared.
    connect(&model_.notch(), &Notch::lookChanged, this, [this] {
        const bool answers = model_.voice().isListening() || model_.notch().takesTyping();
        if (answers && !turn_) // what Vebo has asked instead
            timeToAnswer_.reset();
    });
}

// Who waits

void Approvals::ask(Asker asker) {
    // A request that already waits is not queued twice, and a run without one is ignored.
    if (!asker.run->permission() || find(asker.run->permission()->id))
        return;
    // A copy, since the run's own permission may be replaced later. forgetWhatIsGone() compares
    // the two ids to notice that.
    asker.request = *asker.run->permission();
    // The same run can ask many times, and the connection outlives its entry in the queue. Without
    // the unique flag, every further request would add another call.
    connect(asker.run.get(), &RunViewModel::permissionChanged, this, &Approvals::forgetWhatIsGone,
            Qt::UniqueConnection);
    waiting_.push_back({asker});
    goOnSoon();
    Q_EMIT arrived(asker);
}

// The pointer leads into waiting_ and holds only until the queue changes. Callers that go on to
// deliver an answer copy the entry first.
const Approvals::Waiting *Approvals::find(const QString &requestID) const {
    const auto found = std::ranges::find_if(
        waiting_, [&](const Asker &asker) { return asker.request.id == requestID; });
    return found == waiting_.end() ? nullptr : &*found;
}

// Runs on a change of any asker's permission and removes the first entry whose run has no request
// or a different one.
void Approvals::forgetWhatIsGone() {
    const auto found = std::ranges::find_if(waiting_, [](const Asker &asker) {
        return !asker.run->permission() || asker.run->permission()->id != asker.request.id;
    });
    if (found == waiting_.end())
        return;
    // Copied before the erase, which invalidates the entry; the id is still needed for the turn
    // and the signal.
    const QString requestID = found->request.id;
    waiting_.erase(found);
    // With the turn gone there is nothing left to wait for, so the pause goes too and the next
    // request can come at once.
    if (turn_ && turn_->requestID() == requestID) {
        endTurn();
        timeToAnswer_.reset();
    }
    goOnSoon();
    Q_EMIT gone(requestID);
}

// Whose turn it is

QString Approvals::question() const {
    // Empty between turns. Within one, a question asked back takes precedence over the
    // announcement.
    const Waiting *const asker = turn_ ? find(turn_->requestID()) : nullptr;
    if (!asker)
        return {};
    const QString back = turn_->askedBack();
    return back.isEmpty()
               ? RequestLines::announcement(asker->name, asker->request, questionIndex(*asker))
               : back;
}

/// Later, so that what the present event has to say comes first.
void Approvals::goOnSoon() {
    // The flag folds several calls into one queued goOn(), which clears it first so that later
    // calls can queue again.
    if (isOpen() && !std::exchange(goesOnSoon_, true))
        QMetaObject::invokeMethod(this, &Approvals::goOn, Qt::QueuedConnection);
}

void Approvals::goOn() {
    goesOnSoon_ = false;
    // Nothing is put during a pause, during an announcement, when the voice may not ask, or while
    // the user types in the notch, unless they have left the reply page.
    if (timeToAnswer_ || (turn_ && turn_->isAnnouncing()) || !voice_.mayAsk() ||
        (model_.notch().takesTyping() && !model_.notch().isReplyPageLeft()))
        return;
    // The request being asked now is marked as having had its turn only in endTurn(), so it must
    // be skipped by its id. A turn that was never put does not count, and its request can be
    // chosen again.
    const QString current = turn_ && turn_->isPut() ? turn_->requestID() : "";
    // Requests that have not been heard come first, in order of arrival. Once all have been, and
    // no turn is on, the oldest is put again.
    const auto next = std::ranges::find_if(
        waiting_, [&](const Waiting &one) { return !one.hadItsTurn && one.request.id != current; });
    if (next != waiting_.end())
        put(*next);
    else if (!turn_ && isOpen()) // no answer passes on to another request unannounced
        put(waiting_.front());
}

// goOnSoon() merely queues goOn(), so the timer is cleared by the time goOn() checks it.
void Approvals::wait(milliseconds time) {
    timeToAnswer_ = model_.clock().after(time, [this] {
        goOnSoon();
        timeToAnswer_.reset();
    });
}

// Ends the former turn first, then sets up the new one and shows its card, but says nothing. The
// caller must let it ask, or pass it the words that were said.
void Approvals::beginTurn(const Asker &asker) {
    endTurn();
    turn_ = std::make_unique<RequestTurn>(model_, voice_, *this, asker);
    connect(turn_.get(), &RequestTurn::fellSilent, this, &Approvals::holdOff);
    showCard(asker);
}

// The run is selected before the page opens, so the jobs page comes up with the right card.
void Approvals::showCard(const Asker &asker) {
    asker.show();
    if (model_.notch().isReplyPageLeft()) // else the card would wait for it
        model_.notch().collapse();
    model_.notch().open(NotchPage::jobs);
}

void Approvals::put(const Asker &asker) {
    beginTurn(asker);
    io_.earcon("Tink");
    turn_->ask(RequestLines::announcement(asker.name, asker.request, questionIndex(asker)),
               SpeechKind::permission);
}

// turn_ is emptied before anything is withdrawn, so whatever that calls back finds no turn. A turn
// cut off before it was put leaves hadItsTurn as it was, and the request comes up again.
void Approvals::endTurn() {
    const std::unique_ptr<RequestTurn> ended = std::move(turn_);
    if (!ended)
        return;
    for (Waiting &one : waiting_)
        if (one.request.id == ended->requestID())
            one.hadItsTurn |= ended->isPut();
    ended->withdraw();
    voice_.withdraw(*this);
}

// Does nothing for a run without a waiting request. If it is already that request's turn, it is
// not announced afresh.
void Approvals::turnTo(const std::shared_ptr<RunViewModel> &run) {
    const auto asker = std::ranges::find(waiting_, run, &Asker::run);
    if (asker == waiting_.end())
        return;
    if (!turn_ || turn_->requestID() != asker->request.id)
        put(*asker);
    turn_->letTheCardSuffice();
}

void Approvals::giveWay() {
    endTurn();
    wait(timeForAnotherQuestion);
    Notch &notch = model_.notch();
    notch.withhold(NotchPage::jobs); // else the card would seem to be what is asked
    if (notch.showsCard() && !notch.takesTyping())
        notch.collapse();
}

void Approvals::holdOff() {
    if (isOpen())
        wait(timeForARequest);
}

// Answers in words

/// "Yes to farm, no to the other"
std::optional<OpenMatter::Reception> Approvals::takeNamed(const UserWords &words) {
    // The project names of the waiting runs let the parser recognise them among the words.
    ParseContext context;
    for (const Waiting &one : waiting_)
        context.projectNames.append(one.run->projectName().value_or(QString()));
    std::optional<Reception> reception;
    for (const NamedAnswer &answer : namedAnswers(words, context)) {
        if (answer.whose == NamedAnswer::Whose::all && waiting_.size() == 1 &&
            waiting_.front().run->currentQuestion())
            return {}; // "yes, all of them" are its options
        // Copies, because an answer delivered in the loop can remove entries from waiting_.
        const std::vector<Waiting> meant = meantBy(answer);
        // A name that fits none or several decides nothing. What earlier parts of the sentence
        // achieved still counts; without any, take() goes on as if no name had been said.
        if (meant.size() != 1 && answer.whose != NamedAnswer::Whose::all)
            return reception;
        for (const Waiting &one : meant)
            reception = takeFor(one, answer.words);
    }
    return reception;
}

// Starts with all that wait and strikes out what doesn't fit, so a part that wasn't named excludes
// nobody. "The other" leaves out the current request only while several wait: in "yes to farm, no
// to the other", once farm is gone, the one left is the other.
std::vector<Approvals::Waiting> Approvals::meantBy(const NamedAnswer &answer) const {
    std::vector<Waiting> meant = waiting_;
    std::erase_if(meant, [&](const Waiting &one) {
        const auto &[agent, project] = answer.names;
        return (answer.whose == NamedAnswer::Whose::other && waiting_.size() > 1 && turn_ &&
                turn_->requestID() == one.request.id) ||
               (project && one.run->projectName() != project) ||
               (agent && one.run->target() != agent &&
                one.run->target() != agentOfProgram(enumName(*agent)));
    });
    return meant;
}

/// Only who has heard a request can have agreed to it.
OpenMatter::Reception Approvals::takeFor(const Waiting &asker, UserWords words) {
    // For the current request the turn itself knows whether it was put; for the rest the mark from
    // an earlier turn tells. A yes to a request not yet heard makes it be announced instead of
    // allowed.
    const bool isNow = turn_ && turn_->requestID() == asker.request.id;
    if (!(isNow ? turn_->isPut() : asker.hadItsTurn)) {
        put(asker);
        return Reception::askedBack;
    }
    if (!isNow)
        beginTurn(asker);
    // The name has settled whom the words are for, so the place they came with no longer matters.
    words.place = UserWords::Place::last;
    return takeWords(asker, words);
}

OpenMatter::Reception Approvals::take(const UserWords &words) {
    if (const auto reception = takeNamed(words))
        return *reception;
    // A bare yes, or a consent for good, that isn't known to be meant for this: it must not decide
    // a request.
    const bool isStray =
        !words.areForThis() &&
        (words.isBareAnswer() || Agreement::agreesForGood(Request(words.text).words()));
    // The entry is copied because answering can erase it. The lookup relies on forgetWhatIsGone()
    // ending a turn together with its entry.
    if (!isStray && turn_ && words.place != UserWords::Place::notPut)
        return takeWords(Asker(*find(turn_->requestID())), words);
    const auto isNamed = [&](const Waiting &one) { // by one of its options
        return one.hadItsTurn && !std::holds_alternative<NoAnswer>(wordedAnswer(*one.run, words));
    };
    // Exactly one request must have such an option; with two, the choice would be a guess.
    if (!isStray && std::ranges::count_if(waiting_, isNamed) == 1) {
        const Asker asker = *std::ranges::find_if(waiting_, isNamed);
        beginTurn(asker);
        return takeWords(asker, words);
    }
    if (isStray && turn_ && !turn_->isAnnouncing()) {
        const Asker asker = *find(turn_->requestID());
        asker.run->setAsksAgain(true);
        put(asker); // so that the user hears what it would have been for
    }
    // The user has said something else, so the pause is cut short and the next request is
    // considered. A stray yes is still reported as asked back.
    if (!turn_) {
        timeToAnswer_.reset();
        goOnSoon();
    }
    return isStray ? Reception::askedBack : Reception::notMine;
}

// Needs a turn that belongs to this asker, since turn_ interprets the words and asks again.
OpenMatter::Reception Approvals::takeWords(const Asker &asker, const UserWords &words) {
    const WordedAnswer meant = turn_->meaningOf(words);
    const auto *reply = std::get_if<PermissionReply>(&meant);
    const auto *draft = std::get_if<QuestionDraft>(&meant);
    const bool isNone = std::holds_alternative<NoAnswer>(meant);
    constexpr int few = 3; // else people talk to each other
    const bool isMumbled = words.areUnaddressed && Request(words.text).words().count() <= few;
    // An unclear hearing still passes for a permission reply that isn't doubtful and that the turn
    // finds to add up.
    const bool isClear = !words.areUnclear() ||
                         (reply && !words.areDoubtful && turn_->addsUp(*reply, words.clarity));
    // Clear words are questioned only if they are doubtful and would decide something. Unclear
    // ones are questioned if they mean anything, or are a mumble: three stray words without a
    // meaning lead to asking again, ten do not.
    const bool isUnsure = isClear ? words.areDoubtful && (reply || draft) : !isNone || isMumbled;
    if (isUnsure) {
        // Words not addressed to Vebo don't make it ask without end. Once the turn may not ask
        // again, a sound is all they get.
        if (words.areUnaddressed && !draft && !turn_->mayAskAgain()) {
            if (!isNone)
                io_.earcon("Tink"); // it listens on
            return Reception::notMine;
        }
        showCard(asker);
        turn_->askAgain(words);
        return Reception::askedBack;
    }
    if (isNone)
        return Reception::notMine;
    if (reply) {
        // answer() already shows a toast for every kind; a refusal is spoken as well.
        if (answer(asker.request.id, *reply) && reply->kind == Kind::deny)
            io_.speak(localized(toasts[Kind::deny].first), SpeechKind::routing);
    } else if (draft) {
        goOnFrom(asker, *draft);
    } else {
        if (const auto *back = std::get_if<AskBack>(&meant)) {
            showCard(asker);
            turn_->ask(*back);
        } else {
            put(asker);
        }
        return Reception::askedBack;
    }
    return Reception::answered;
}

// When the draft moves on, takeDraft() has begun a new turn, which here reads out the next
// question without the agent's name.
void Approvals::goOnFrom(const Asker &asker, const QuestionDraft &draft) {
    if (takeDraft(asker, draft, Announce::yes))
        turn_->ask(RequestLines::question(asker.request, draft.index), SpeechKind::permission);
}

// Only runs with an open question count, and just one may remain. The list holds copies, so the
// asker outlasts its entry if the answer completes the request.
bool Approvals::answer(const rules::NamesAlone &asker, const QString &words) {
    std::vector<Waiting> asking = meantBy({.names = asker});
    std::erase_if(asking, [](const Waiting &one) { return !one.run->currentQuestion(); });
    if (asking.size() != 1)
        return false;
    const auto draft = toldAnswer(*asking.front().run, words);
    if (draft)
        goOnFrom(asking.front(), *draft);
    return draft.has_value();
}

// Empty words of clarity 0 make the turn ask again as after a bad hearing, provided the request
// was heard and may be repeated.
void Approvals::hearNoAnswer() {
    if (turn_ && turn_->isPut() && turn_->mayAskAgain())
        turn_->askAgain({.clarity = 0});
}

// Answers by hand

void Approvals::changeDraft(const QString &requestID, const Change &change) {
    const Waiting *asker = find(requestID);
    if (!asker || !asker->run->draft())
        return;
    // The change works on a copy, and takeDraft() stores it. The pause is set before that, so that
    // forgetWhatIsGone() can clear it when the change completes the current request.
    QuestionDraft draft = *asker->run->draft();
    change(draft);
    holdOff();
    if (takeDraft(Asker(*asker), draft))
        turn_->letTheCardSuffice();
}

/// True when it has moved on to another question, which then has a turn of its own.
bool Approvals::takeDraft(const Asker &asker, const QuestionDraft &draft, Announce announce) {
    // Compared before the draft is stored, because questionIndex() reads the stored one: from
    // index 0 to 1 this is true, and afterwards it would be false.
    const bool movesOn = draft.index != questionIndex(asker);
    asker.run->setDraft(draft);
    if (draft.isComplete()) {
        if (answer(asker.request.id, {Kind::answers, draft.answers}))
            io_.confirm(sentLine(draft), toasts[Kind::answers].second, announce);
        return false;
    }
    if (movesOn) {
        beginTurn(asker);
        // beginTurn() has just marked the entry for the previous question. The new one hasn't been
        // heard, so a named answer must not count for it yet.
        std::ranges::find(waiting_, asker.run, &Asker::run)->hadItsTurn = false;
    }
    return movesOn;
}

bool Approvals::answer(const QString &requestID, PermissionReply reply) {
    const Waiting *const found = find(requestID);
    if (!found)
        return false;
    const Asker asker = *found; // whose wait ends now
    // Without a rule to keep, "always" becomes a plain yes, and the toast below says so too.
    if (reply.kind == Kind::allowAlways && !asker.request.always)
        reply.kind = Kind::allow;
    if (!asker.deliver(asker.request.id, reply))
        return false;
    // Kept so that the user can still change their mind; a refused question has nothing to allow
    // later.
    if (reply.kind == Kind::deny && asker.request.questions.isEmpty())
        refused_.note(asker);
    const auto &[text, symbol] = toasts[reply.kind];
    model_.notch().showToast({localized(text), symbol},
                             reply.kind == Kind::allowAlways ? 3s : 1800ms);
    return true;
}

} // namespace vebo
