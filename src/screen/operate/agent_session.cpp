/*
 * Works towards one goal in turns: it looks at the screen, has a model choose actions, guards and
 * performs them, and writes what came of them into the history that goes with the next request.
 * Next steers it: action goes on within the turn, step begins a new one with a fresh look, and end
 * stops the run once the host has taken it over. Within a turn, think, carryOut, passGuards and
 * perform follow each other and share the gate's look, the guard's trip, the ladder's strikes and
 * goal_.history. Questions to the user are bracketed for the guard, so that answering isn't taken
 * for a takeover.
 */
#include "screen/operate/agent_session.h"

#include "base/characters.h"
#include "base/enum_names.h"
#include "base/one_of.h"
#include "base/visible_text.h"
#include "language/own_words.h"
#include "language/web_address.h"
#include "model/buddy/buddy_controller.h"
#include "model/jobs/risk_classifier.h"
#include "platform/desktop.h"
#include "platform/mouse.h"
#include "platform/terminal_prompt.h"
#include "platform/text_bridge.h"
#include "screen/operate/agent_prompts.h"
#include "screen/operate/agent_risk.h"
#include "screen/operate/driver_turn.h"
#include "screen/operate/file_dialog.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/secret_prompt.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

constexpr int mostSteps = 40;
constexpr milliseconds mostTime = 600s;
// The run ends above this, not at it: it survives two strikes and stops at the third.
constexpr int mostStrikes = 2;

// Nothing when the action has no target, or when the look has no place for it.
std::optional<QPointF> pointOf(const ComputerAction &action, const ScreenLook &look) {
    const auto target = targetOf(action);
    return target ? look.point(*target) : std::nullopt;
}

// Hands the focus over through a Completion, so that the reading can go on in a TaskSlot while the
// screen is observed.
Task<> readFocus(Perception &eyes, Completion<KeyboardFocus> end) {
    end.complete(co_await KeyboardFocus::read(eyes));
}

QString describe(const UserInput &input) {
    return input.kind == UserInput::Kind::move ? QString("move %1 pt").arg(int(input.distance))
                                               : enumName(input.kind);
}

} // namespace

AgentSession::AgentSession(Clock &clock, Perception &eyes, BuddyController &buddy, AgentHost &host,
                           Goal goal, QString traceFolder)
    : clock_(clock)
    , eyes_(eyes)
    , buddy_(buddy)
    , host_(host)
    , goal_(std::move(goal))
    , trace_(std::move(traceFolder))
    , stream_(clock, eyes.desktop)
    , guard_(clock, *eyes.desktop.inputWatch)
    , gate_(clock, eyes, guard_, [&host] { host.freeKeyboard(); })
    , executor_(clock, eyes, stream_, gate_)
    , doubts_(eyes) {}

Task<> AgentSession::run() {
    const milliseconds begin = clock_.uptime();
    trace_.log("begins", "goal: " + goal_.text);
    for (int number = 1; number <= mostSteps; ++number) {
        // The time is looked at between turns only; a turn that has begun is carried through, even
        // past the limit.
        if (clock_.uptime() - begin >= mostTime)
            co_return (void) finish(localized("Ci sto mettendo troppo: mi fermo qui.",
                                              "This is taking too long: I'll stop here."));
        // Only end matters here. When the user lets Vebo carry on, checkTakeover gives step, and
        // the turn that begins now is the fresh look it asks for.
        if (co_await checkTakeover() == Next::end || co_await step(number) == Next::end)
            co_return;
    }
    finish(localized("Ho fatto %1 passi senza finire: mi fermo qui.",
                     "That's %1 steps without finishing: I'll stop here.")
               .arg(mostSteps));
}

Task<AgentSession::Next> AgentSession::step(int number) {
    buddy_.appear();
    co_await gate_.waitForNotch();
    const auto app = eyes_.apps.front();
    // The stream is started at the middle of the front window, or at the mouse when no program is
    // in front.
    stream_.start(app ? app->frontWindow().frame.center() : eyes_.desktop.mouse->position());
    // The focus is read while the screen is observed, and awaited below. The slot lives until the
    // step ends, so the reading can still complete by then.
    const Completion<KeyboardFocus> focused;
    const TaskSlot reading(readFocus(eyes_, focused));
    const Result<LiveObservation> seen =
        co_await Perceiver::observe(clock_, eyes_, stream_, goal_.text);
    if (!seen)
        co_return finish(localized("Non riesco a vedere lo schermo.", "I can't see the screen."));
    trace_.keepPicture(number, seen->jpegBase64);
    // This has to come before all that follows: the doubts, the guards and the descriptions take
    // their picture from gate_.look().
    gate_.show(seen->screen, seen->observation, co_await focused);
    doubts_.see(gate_.look());

    const auto actions = co_await think(number, *seen);
    // An error means that no model could be reached, and ends the run. An empty list means that
    // one has answered illegibly, which the run may survive.
    if (!actions)
        co_return finish(
            !actions.error().message.isEmpty()
                ? actions.error().message
                : localized("Nessun modello per la vista è pronto.", "No vision model is ready."));
    if (actions->isEmpty())
        co_return trouble(DriverLadder::Event::unreadable,
                          localized("(risposta illeggibile)", "(unreadable reply)"));
    // The whole turn is dropped, not just the action that repeats. The note tells the model why
    // nothing has happened.
    if (progress_.record(*actions))
        co_return trouble(
            DriverLadder::Event::repeated,
            localized("(stesso passo di prima: saltato)", "(same step as before: skipped)"));
    const milliseconds begin = clock_.uptime();
    const Next next = co_await carryOut(*actions);
    if (next != Next::end)
        trace_.log(QString("  act %1 ms").arg((clock_.uptime() - begin).count()));
    co_return next;
}

/// No actions when the model's replies can't be read.
Task<Result<QList<ComputerAction>>> AgentSession::think(int number, LiveObservation seen) {
    QString request = AgentPrompts::request(goal_.text, goal_.history, seen.observation);
    QString line = QString("step %1 · look %2 ms (scan %3 · ocr %4) · %5 marks")
                       .arg(number)
                       .arg(seen.time.count())
                       .arg(seen.scanTime.count())
                       .arg(seen.ocrTime.count())
                       .arg(seen.observation.elements.size());
    // The second try sends the same picture. An error ends the run only on the first; on the
    // second it is parsed as an empty reply, so it comes out as an empty list and costs no more
    // than an unreadable one.
    for (const bool isRetry : {false, true}) {
        const milliseconds begin = clock_.uptime();
        const auto reply =
            co_await host_.look(seen.jpegBase64, AgentPrompts::system(), request, ladder_.rung());
        if (!reply && !isRetry)
            co_return std::unexpected(reply.error());
        line += QString(" · think %1 ms").arg((clock_.uptime() - begin).count()) +
                (isRetry ? "" : " · rung " + enumName(ladder_.rung())) + " · by " +
                host_.lookServedBy();
        // The first text holds measurements only; the second adds up to 300 characters of what the
        // model said.
        trace_.log(line, line + " · " + firstCharacters(reply.value_or("nil"), 300));
        if (const auto actions = DriverTurn::parse(reply.value_or("")); !actions.isEmpty())
            co_return actions;
        request += '\n' + AgentPrompts::jsonOnly();
        line = "  retry (unreadable)";
    }
    co_return QList<ComputerAction>();
}

Task<AgentSession::Next> AgentSession::carryOut(QList<ComputerAction> actions) {
    // These three take the turn for themselves. Whatever follows them in the list is dropped
    // without a note.
    if (isOneOf<act::Done, act::Ask, act::Draw>(actions.first()))
        co_return co_await conclude(actions.first());
    for (qsizetype index = 0; index < actions.size(); ++index) {
        // The actions were all planned on one picture, which the first may have outdated. So from
        // the second on, each has to fit what the last one did. If the second of three doesn't, it
        // and the third are noted as undone, and the next turn looks afresh.
        if (index > 0 &&
            (guard_.trip() || !mayFollow(actions[index - 1], lastOutcome_, actions[index]))) {
            leaveUndone(actions.sliced(index));
            break;
        }
        Next next = co_await passGuards(actions[index]);
        if (next == Next::action)
            next = co_await perform(actions[index]);
        // Here action means that the turn may go on. With step or end the rest is noted as undone
        // before leaving.
        if (next != Next::action) {
            leaveUndone(actions.sliced(index + 1));
            co_return next;
        }
    }
    co_return Next::step;
}

Task<AgentSession::Next> AgentSession::conclude(ComputerAction action) {
    if (const auto *done = std::get_if<act::Done>(&action)) {
        const auto doubt = doubts_.about(done->summary, goal_, gate_.look());
        // A first doubt goes to the model, which gets another turn to finish or to think again. If
        // the doubt comes back, the run ends, with the doubt's own sentence for the user where it
        // has one and the model's summary otherwise.
        if (doubt && !doubt->isRepeated) {
            goal_.history.note(doubt->forModel);
            // Without this, the same Done in the next turn would be skipped as a repeat and never
            // reach the doubts again.
            progress_ = {};
            co_return Next::step;
        }
        if (doubt && doubt->forUser)
            co_return finish(*doubt->forUser);
        co_return finish(done->summary.isEmpty() ? localized("Fatto.", "Done.") : done->summary);
    }
    if (const auto *ask = std::get_if<act::Ask>(&action)) {
        trace_.log("asks", "asks: " + ask->question);
        host_.finishAsking(ask->question, goal_.history);
        co_return Next::end;
    }
    // The goal decides whether there is to be a drawing, not the model. A drawing nobody wanted
    // becomes a note, and the run goes on.
    if (!isDrawingGoal(goal_.text)) {
        goal_.history.note(
            localized("disegno non richiesto: saltato", "drawing not asked for: skipped"));
        co_return Next::step;
    }
    // carryOut passes only Done, Ask and Draw, so a Draw is what is left; with any other kind,
    // std::get would throw.
    co_await host_.performDraw(std::get<act::Draw>(action).subject);
    co_return Next::end;
}

Task<AgentSession::Next> AgentSession::passGuards(ComputerAction action) {
    const Next next = co_await checkTakeover();
    // Waiting touches nothing, so it needs neither a permission nor a question.
    if (next != Next::action || std::holds_alternative<act::Wait>(action))
        co_return next;
    if (const auto *program = std::get_if<act::OpenApp>(&action)) {
        if (!co_await isProgramWanted(program->name))
            co_return finish(localized("Ok, mi fermo.", "Okay, stopping."));
        // The question took time in which the user may have begun to work. So once an action has
        // been agreed to, the takeover is checked again before it is performed.
        co_return co_await checkTakeover();
    }
    if (const auto *address = std::get_if<act::OpenURL>(&action)) {
        if (!co_await isAddressWanted(address->url))
            co_return finish(localized("Ok, non lo faccio.", "Okay, I won't."));
        co_return co_await checkTakeover();
    }

    // What is asked shall be about the screen as it is; and an answer takes time, so the executor
    // looks once more.
    if (const Result<> open = co_await gate_.pass(action); !open)
        co_return guard_.trip() ? co_await checkTakeover()
                                : lookAgain(action, open.error().message);
    const auto point = pointOf(action, gate_.look());
    // Permission is for the program under the point, which needn't be the active one: a click may
    // go to a window behind. Keys and text have no point and go to the active program.
    auto app = point ? eyes_.apps.at(*point) : eyes_.apps.active();
    if (!app)
        app = eyes_.apps.front();
    // The desktop gets one empty window, as frontWindow() is asked of whatever stands here.
    const RunningApp acted =
        app.value_or(RunningApp{.name = localized("il desktop", "the desktop"), .windows = {{}}});
    // allowed() may know the answer without asking. Comparing the count before and after tells the
    // guard whether the user was really asked.
    const int questions = host_.questionsAsked();
    guard_.questionBegins();
    const bool isAllowed = co_await host_.allowed(acted);
    guard_.questionEnds(host_.questionsAsked() != questions);
    if (!isAllowed)
        co_return finish(localized("Ok, mi fermo.", "Okay, stopping."));
    // An action that sends no address is given https, so that it passes the test below. An address
    // with the scheme "file" doesn't.
    const QString scheme = address_.sentBy(action).value_or(QUrl("https:")).scheme();
    if (acted.isAnyOf({"WebBrowser"}) && !acted.frontWindow().isDialog &&
        (AgentRisk::opensDeveloperTools(action) || !scheme.startsWith("http")))
        co_return finish(localized("Non apro gli strumenti per sviluppatori né i file nel browser: "
                                   "quello fallo tu.",
                                   "I don't open developer tools or files in a browser: that one's "
                                   "yours."));
    if (!co_await isWanted(action, acted))
        co_return finish(localized("Ok, non lo faccio.", "Okay, I won't."));
    co_return co_await checkTakeover();
}

Task<bool> AgentSession::isWanted(ComputerAction action, RunningApp app) {
    using Consent = AgentHost::Consent;
    KeyboardFocus focus;
    // Only typing and keys depend on the focus; for other actions it stays empty. A terminal has
    // rules of its own and leaves here, before the tests for files and buttons.
    if (isOneOf<act::Type, act::Key>(action)) {
        focus = co_await KeyboardFocus::read(eyes_);
        if (focus.isTerminal)
            co_return co_await isCommandWanted(action, focus);
        const auto address = address_.sentBy(action);
        if (address && app.isAnyOf({"WebBrowser"}) && !co_await isAddressWanted(*address))
            co_return false;
    }
    // The questions follow one another, and the first no ends it. A file at risk is asked about
    // before the general judgement, which may ask again about the same action.
    const auto file = co_await FileDialog::fileAtRisk(eyes_, action, gate_.look(), app, wishes());
    if (file && !co_await agrees(*file, Consent::confirm))
        co_return false;
    const auto risk = AgentRisk::ofAction(action, {gate_.look(), app, focus, wishes()});
    co_return !risk ||
        co_await agrees(risk->what,
                        risk->need == PressRisk::Need::yes ? Consent::yes : Consent::confirm);
}

Task<bool> AgentSession::agrees(QString deed, AgentHost::Consent consent) {
    const QString question =
        localized("Sto per fare: %1. Di' «%2» o «no».", "About to: %1. Say “%2” or “no”.");
    const QString word = consent == AgentHost::Consent::yes ? localized("sì", "yes")
                                                            : localized("confermo", "confirm");
    // No answer is an empty optional, which isn't equal to true: silence counts as no.
    const bool isAgreed = co_await ask(question.arg(deed, word), consent) == true;
    if (isAgreed)
        agreed_ += deed;
    co_return isAgreed;
}

/// In a terminal, a line with Return is a command.
Task<bool> AgentSession::isCommandWanted(ComputerAction action, KeyboardFocus focus) {
    auto command = command_.sentBy(action);
    if (!co_await SecretPrompt::check(eyes_, focus, {}))
        co_return true; // a password isn't read out, and the executor won't type it
    // The action doesn't finish a line, so nothing runs yet. A single key may still matter to a
    // program that reads it at once.
    if (!command)
        co_return co_await isKeyWanted(action, focus);
    // The user has to hear what will really run. For pasting that is the clipboard, not the key;
    // for a bare Return it is the line that already stands at the prompt.
    if (TerminalCommand::pastes(action))
        command = co_await eyes_.desktop.text->clipboardText();
    else if (command->trimmed().isEmpty())
        command = co_await SecretPrompt::terminalLine(eyes_, focus);
    if (!command)
        co_return true; // there is nothing to paste
    const bool isRisky = RiskClassifier::assess(*command).has_value();
    const QString question =
        localized("Sto per eseguire questo comando nel terminale: %1 — Di' «%2» o «no».",
                  "About to run this command in the terminal: %1 — Say “%2” or “no”.");
    co_return co_await ask(
        question.arg(visible(command->trimmed()),
                     isRisky ? localized("confermo", "confirm") : localized("sì", "yes")),
        isRisky ? AgentHost::Consent::confirm : AgentHost::Consent::yes) == true;
}

/// What doesn't wait for Return may answer a question, such as "Run it? 1. Yes 2. No".
Task<bool> AgentSession::isKeyWanted(ComputerAction action, KeyboardFocus focus) {
    const auto *key = std::get_if<act::Key>(&action);
    const QString text = key ? KeyCombo::symbol(key->keys) : std::get<act::Type>(action).text;
    // Qt numbers the keys that write a character below Key_Escape. So Y and Shift+Y write, while
    // Ctrl+C and the arrows don't. Only Type and Key come here, which std::get relies on.
    const bool writes = !key || (key->keys.key() < Qt::Key_Escape &&
                                 !(key->keys.keyboardModifiers() & ~Qt::ShiftModifier));
    // The program is looked into last, and only when the key writes something that the user's own
    // words don't hold.
    if (!writes || OwnWords(wishes()).hold(text) ||
        !co_await takesSingleKeys(focus.app->frontWindow().processID))
        co_return true;
    co_return co_await agrees(forUser(action, gate_.look()), AgentHost::Consent::yes);
}

/// Some programs do their work as soon as they start.
Task<bool> AgentSession::isProgramWanted(QString name) {
    const auto entry = eyes_.apps.installed(name);
    // A name that fits no installed program starts nothing, so there is nothing to ask. A program
    // that the user has named is wanted already.
    if (!entry || OwnWords(goal_.said).name(entry->name))
        co_return true;
    const RunningApp program = RunningApps::started(*entry);
    // What runs already isn't started by this, and work in it is guarded by passGuards, action by
    // action.
    if (eyes_.apps.withID(program.id))
        co_return true;
    const int questions = host_.questionsAsked();
    guard_.questionBegins();
    const bool isAllowed = co_await host_.allowed(program);
    guard_.questionEnds(host_.questionsAsked() != questions);
    co_return isAllowed;
}

Task<bool> AgentSession::isAddressWanted(QUrl address) {
    // A host the user has agreed to is added to what they said, so that the test finds it there
    // and further pages of it needn't be asked about.
    const bool isKnown = openedHosts_.contains(address.host());
    if (!WebAddress::isForeign(address, isKnown ? goal_.said + ' ' + address.host() : goal_.said))
        co_return true;
    const auto answer = co_await ask(
        localized("Sto per aprire %1. Di' «sì» o «no».", "About to open %1. Say “yes” or “no”.")
            .arg(address.toDisplayString()));
    if (answer == true)
        openedHosts_ += address.host();
    co_return answer == true;
}

/// The user may go to the notch with the answer, which is no takeover.
Task<std::optional<bool>> AgentSession::ask(QString question, AgentHost::Consent consent) {
    guard_.questionBegins();
    const auto answer = co_await host_.ask(question, consent);
    // Always true, unlike around allowed(): here the user was asked in any case.
    guard_.questionEnds(true);
    co_return answer;
}

Task<AgentSession::Next> AgentSession::perform(ComputerAction action) {
    // Taken before the action, as the executor looks once more and the target may then lie
    // elsewhere or be gone.
    const auto point = pointOf(action, gate_.look());
    if (point)
        buddy_.tap(*point);
    lastOutcome_ = co_await executor_.perform(action);
    const QString text = describe(action, gate_.look());
    trace_.log("  " + text.section(' ', 0, 0) + " → " + enumName(lastOutcome_.kind),
               "  " + text + " → " + lastOutcome_.describe());
    // The user's hand got in the way, so the failure costs no strike. The new turn begins with
    // checkTakeover, which asks them.
    if (guard_.trip() && lastOutcome_.kind == StepOutcome::Kind::failed) {
        goal_.history.add(text, lastOutcome_);
        co_return Next::step;
    }
    // This has to stay above the notes below: an outdated action wasn't done, and the command and
    // address being typed are followed by what was.
    if (lastOutcome_.kind == StepOutcome::Kind::outdated)
        co_return lookAgain(action, lastOutcome_.reason);
    outdatedInARow_ = 0;
    command_.note(action);
    address_.note(action);
    goal_.history.add(text, lastOutcome_);
    doubts_.note(action, lastOutcome_, gate_.look(), goal_.history);
    if (point)
        buddy_.addMark(goal_.history.size(), {.point = *point,
                                              .label = gate_.look().label(*targetOf(action)),
                                              .action = StepAction::click});
    if (lastOutcome_.kind == StepOutcome::Kind::blocked)
        co_return finish(localized("Non scrivo nei campi password: quello fallo tu.",
                                   "I don't type into password fields: that one's yours."));
    const bool hasWorked = lastOutcome_.kind == StepOutcome::Kind::changed;
    // Success is recorded as well, since the ladder judges by both. Unless there are too many
    // strikes, trouble gives step, which becomes action here: even after a miss, carryOut lets
    // mayFollow decide about the rest of the turn.
    const Next next = trouble(hasWorked ? DriverLadder::Event::success : DriverLadder::Event::miss);
    co_return next == Next::end ? next : Next::action;
}

/// That the screen has changed is nobody's failure, unless it never rests.
AgentSession::Next AgentSession::lookAgain(const ComputerAction &action, const QString &reason) {
    constexpr int mostChanges = 2;
    trace_.log("  the screen has changed");
    progress_ = {}; // the same may rightly be wanted again
    const StepOutcome outcome{StepOutcome::Kind::outdated, reason};
    goal_.history.add(describe(action, gate_.look()), outcome);
    doubts_.note(action, outcome, gate_.look(), goal_.history);
    // The first two changes in a row are free; from the third on, each counts as a miss. perform
    // sets the count back as soon as an action gets through.
    return ++outdatedInARow_ > mostChanges ? trouble(DriverLadder::Event::miss) : Next::step;
}

/// The model takes for done what it doesn't hear of.
void AgentSession::leaveUndone(const QList<ComputerAction> &actions) {
    // Noted like an action that came too late, but without a strike and without adding to
    // outdatedInARow_.
    const StepOutcome outcome{StepOutcome::Kind::outdated,
                              localized("guarda prima lo schermo", "look at the screen first")};
    for (const ComputerAction &action : actions) {
        goal_.history.add(describe(action, gate_.look()), outcome);
        doubts_.note(action, outcome, gate_.look(), goal_.history);
    }
}

Task<AgentSession::Next> AgentSession::checkTakeover() {
    if (!guard_.trip())
        co_return Next::action;
    trace_.log("takeover (" + describe(*guard_.trip()) + ") → asked");
    // Has to come before the question, which would otherwise take the keyboard from the user in
    // the middle of their work.
    host_.leaveKeyboard();
    const auto answer =
        co_await ask(localized("Hai usato mouse o tastiera: continuo io? Di' «sì» o «no».",
                               "You used the mouse or keyboard: shall I carry on? Say “yes” or "
                               "“no”."));
    trace_.log(QString("  takeover answer: ") + (!answer ? "none" : *answer ? "yes" : "no"));
    if (answer != true)
        co_return finish(localized("Ok, continui tu.", "Okay, it's yours."));
    // Without this the trip would stay, and the next check would ask the same again.
    guard_.rearm();
    progress_ = {}; // what was planned before may rightly be planned again
    // Not action: the user may have changed the screen, so what was planned on the old picture is
    // dropped for a fresh look.
    co_return Next::step;
}

AgentSession::Next AgentSession::trouble(DriverLadder::Event event, const QString &note) {
    // Successes come through here too, with no note. The ladder may change the rung on either, and
    // the history tells the next model of it.
    const DriverLadder::Move move = ladder_.record(event);
    if (move == DriverLadder::Move::up) {
        goal_.history.note(
            localized("(passo a un modello più forte)", "(switching to a stronger model)"));
        trace_.log("  ↑ rung paid");
    } else if (move == DriverLadder::Move::down) {
        goal_.history.note(localized("(torno ai modelli gratuiti)", "(back to the free models)"));
        trace_.log("  ↓ rung free");
    }
    // Checked before the note is written, which only a further turn would read.
    if (ladder_.strikes() > mostStrikes)
        return finish(localized("Non riesco ad andare avanti: mi fermo.",
                                "I can't get any further: stopping."));
    if (!note.isEmpty())
        goal_.history.note(note);
    return Next::step;
}

// The caller has to pass the end on: if the loop went on, the run would act after the host was
// told that it is over.
AgentSession::Next AgentSession::finish(const QString &sentence) {
    trace_.log("finish", "finish: " + sentence);
    host_.finishAgent(sentence);
    return Next::end;
}

} // namespace vebo
