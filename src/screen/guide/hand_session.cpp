/*
 * Works the computer towards a goal in turns, with workFor as the way in. A turn of run observes
 * the screen, has a model choose the next actions through think and look, and gives them to
 * carryOut, which takes them one by one through passGuards and perform. Next carries the decision
 * back up: action goes on with the batch, step looks at the screen again, end stops the run. What
 * was done, left undone or doubted is written to the goal's history, which goes to the model with
 * the next request.
 */
#include "screen/guide/hand_session.h"

#include "base/characters.h"
#include "base/enum_names.h"
#include "base/one_of.h"
#include "base/visible_text.h"
#include "model/buddy/buddy_controller.h"
#include "platform/desktop.h"
#include "platform/desktop_limits.h"
#include "platform/mouse.h"
#include "screen/draw/draw_me.h"
#include "screen/guide/hand_consent.h"
#include "screen/guide/sight.h"
#include "screen/operate/driver_ladder.h"
#include "screen/operate/driver_turn.h"
#include "screen/operate/executor.h"
#include "screen/operate/hand_doubts.h"
#include "screen/operate/hand_progress.h"
#include "screen/operate/hand_prompts.h"
#include "screen/operate/hand_trace.h"
#include "screen/operate/input_guard.h"
#include "screen/perceive/perceiver.h"
#include "screen/perceive/perception.h"
#include "screen/perceive/screen_stream.h"

namespace vebo {

namespace {

// Counts turns, not actions: one turn may carry out up to four actions from a single look.
constexpr int mostSteps = 40;
constexpr milliseconds mostTime = 600s;
// Two strikes are still borne; record ends the run at the third, since it compares with more than.
constexpr int mostStrikes = 2;
constexpr qsizetype mostActions = 4; ///< without a new look
constexpr int mostChanges = 2;       ///< in a row, of the screen

std::optional<QPointF> pointOf(const ComputerAction &action, const ScreenLook &look) {
    const auto target = targetOf(action);
    return target ? look.point(*target) : std::nullopt;
}

QString describe(const UserInput &input) {
    return input.kind == UserInput::Kind::move ? QString("move %1 pt").arg(int(input.distance))
                                               : enumName(input.kind);
}

/// Works the computer until a goal is reached: looks, asks a model for the next actions, takes them
/// past the guards, carries them out, and looks again.
class HandSession {
public:
    HandSession(GuideTools &tools, DrawMe &drawing, AskUser ask, Goal goal, QString traceFolder)
        : tools_(tools)
        , clock_(tools.clock)
        , eyes_(tools.eyes)
        , buddy_(tools.buddy)
        , drawing_(drawing)
        , ask_(std::move(ask))
        , goal_(std::move(goal))
        , trace_(std::move(traceFolder))
        , stream_(clock_, eyes_.desktop)
        , guard_(clock_, *eyes_.desktop.inputWatch)
        , gate_(clock_, eyes_, guard_, [&tools] { tools.voice.freeKeyboard(); })
        , consent_(tools, guard_, gate_, goal_, typed_)
        , executor_(clock_, eyes_, stream_, gate_)
        , doubts_(eyes_, tools.brain) {}

    Task<> run() {
        const milliseconds begin = clock_.uptime();
        trace_.log("begins", "goal: " + goal_.text);
        for (int number = 1; number <= mostSteps; ++number) {
            // The time is checked between turns, so a turn that begins just before the 600 s may
            // still run past them.
            if (clock_.uptime() - begin >= mostTime)
                co_return (void) finish(localized("Ci sto mettendo troppo: mi fermo qui.",
                                                  "This is taking too long: I'll stop here."));
            // After a yes checkTakeover gives step and not end, so the turn goes ahead here; it
            // begins with a new look anyway.
            if (co_await checkTakeover() == Next::end || co_await step(number) == Next::end)
                co_return;
        }
        finish(localized("Ho fatto %1 passi senza finire: mi fermo qui.",
                         "That's %1 steps without finishing: I'll stop here.")
                   .arg(mostSteps));
    }

private:
    /// How the run goes on.
    enum class Next { action, step, end };

    Task<Next> step(int number) {
        buddy_.appear();
        co_await gate_.waitForNotch();
        const auto app = eyes_.apps.front();
        stream_.start(app ? app->frontWindow().frame.center() : eyes_.desktop.mouse->position());
        const Completion<KeyboardFocus> focused;
        // The focus is read while the screen is being observed, so the two waits overlap; the
        // result is awaited where the gate needs both.
        const TaskSlot reading(complete(focused, KeyboardFocus::read(eyes_)));
        const Result<LiveObservation> seen =
            co_await Perceiver::observe(clock_, eyes_, stream_, goal_.text);
        if (!seen)
            co_return finish(
                localized("Non riesco a vedere lo schermo.", "I can't see the screen."));
        trace_.keepPicture(number, seen->jpegBase64);
        // From here on gate_.look() is the picture the model gets. Its targets are turned into
        // points and labels by this look, so it has to be set before the actions are judged.
        gate_.show(seen->screen, seen->observation, co_await focused);

        const auto actions = co_await think(number, *seen);
        if (!actions)
            co_return finish(!actions.error().message.isEmpty()
                                 ? actions.error().message
                                 : localized("Nessun modello per la vista è pronto.",
                                             "No vision model is ready."));
        if (actions->isEmpty())
            co_return record(DriverLadder::Event::unreadable,
                             localized("(risposta illeggibile)", "(unreadable reply)"));
        // lastOutcome_ is still that of the turn before. A plan that comes back is skipped and
        // counted on the ladder instead of being carried out once more.
        if (progress_.record(*actions, lastOutcome_.kind == StepOutcome::Kind::changed))
            co_return record(
                DriverLadder::Event::repeated,
                localized("(stesso passo di prima: saltato)", "(same step as before: skipped)"));
        const milliseconds begin = clock_.uptime();
        const Next next = co_await carryOut(*actions);
        if (next != Next::end)
            trace_.log(QString("  act %1 ms").arg((clock_.uptime() - begin).count()));
        co_return next;
    }

    /// No actions when the model's replies can't be read.
    Task<Result<QList<ComputerAction>>> think(int number, LiveObservation seen) {
        // The history is part of the request, so notes made by the other methods have their effect
        // here, one turn later.
        QString request = HandPrompts::request(goal_.text, goal_.history, seen.observation);
        QString line = QString("step %1 · look %2 ms (scan %3 · ocr %4) · %5 marks")
                           .arg(number)
                           .arg(seen.time.count())
                           .arg(seen.scanTime.count())
                           .arg(seen.ocrTime.count())
                           .arg(seen.observation.elements.size());
        // Two tries. The first may fail, give no actions or leave a part unclear, and the request
        // is then sent again with a reminder added. The second is taken as it comes: a failure is
        // returned, and actions that could be read are used even if another part is unclear, which
        // goes into the history.
        for (const bool isRetry : {false, true}) {
            const milliseconds begin = clock_.uptime();
            const auto reply = co_await look(seen.jpegBase64, request);
            if (!reply && !isRetry)
                co_return std::unexpected(reply.error());
            line += QString(" · think %1 ms").arg((clock_.uptime() - begin).count()) +
                    (isRetry ? "" : " · rung " + enumName(ladder_.rung())) + " · by " +
                    tools_.vision.servedBy();
            trace_.log(line, line + " · " + firstCharacters(reply.value_or("nil"), 300));
            const DriverTurn::Turn turn = DriverTurn::parse(reply.value_or(""));
            if (!turn.actions.isEmpty() && (turn.unclear.isEmpty() || isRetry)) {
                if (!turn.unclear.isEmpty())
                    goal_.history.note(localized("non fatto, perché non capito: ",
                                                 "not done, since not understood: ") +
                                       turn.unclear);
                co_return turn.actions;
            }
            request += '\n' + HandPrompts::onceMore(turn.unclear);
            line = "  retry (unreadable)";
        }
        // An empty list isn't an error: step counts it as an unreadable reply and may go on, while
        // an error ends the run.
        co_return QList<ComputerAction>();
    }

    /// The reply of a model that sees the picture. A failure may have its sentence for the user.
    Task<Result<QString>> look(QString jpegBase64, QString request) {
        constexpr milliseconds quick = 12s;
        const bool isPaid = ladder_.rung() == DriverLadder::Rung::paid;
        BrainQuestion question{.image = jpegBase64,
                               .system = HandPrompts::system(),
                               .request = request,
                               .maxTokens = 600,
                               .bestFirst = isPaid,
                               .mayBeginLate = isModelSlow_};
        // On the paid rung the question keeps the timeout it came with. On the free one it gets 12
        // s, or 60 s once a model has proved slow.
        if (!isPaid)
            question.timeout = isModelSlow_ ? 60s : quick;
        const milliseconds begin = clock_.uptime();
        const auto reply = co_await tools_.vision.look(question);
        // A failure after 3 s has another cause than the time limit, so waiting longer wouldn't
        // help and it is returned. One that took the full 12 s is worth a longer try.
        if (reply || question.timeout != quick || clock_.uptime() - begin < quick)
            co_return reply;
        // Has to be set before the call below, which then asks with 60 s and so doesn't come back
        // to this point. It stays set for the session, and later free questions begin with the
        // long limit.
        isModelSlow_ = true;
        tools_.voice.say(localized("Il modello ci mette più del solito: aspetto ancora un po'.",
                                   "The model takes longer than usual: I'll give it more time."));
        co_return co_await look(jpegBase64, request);
    }

    Task<Next> carryOut(QList<ComputerAction> actions) {
        // These three don't operate a program, so they go round the guards that passGuards sets
        // up. Only the first action of a reply is looked at for this.
        if (isOneOf<act::Done, act::Ask, act::Draw>(actions.first()))
            co_return co_await conclude(actions.first());
        for (qsizetype index = 0; index < actions.size(); ++index) {
            // Of six actions the first four can run from one look, and the last two are noted as
            // undone. The batch also breaks off when the guard has tripped or when the last
            // outcome doesn't let the next action follow. Breaking off isn't a failure: the turn
            // ends with step.
            if (index == mostActions ||
                (index > 0 &&
                 (guard_.trip() || !mayFollow(actions[index - 1], lastOutcome_, actions[index])))) {
                leaveUndone(actions.sliced(index));
                break;
            }
            Next next = co_await passGuards(actions[index]);
            if (next == Next::action)
                next = co_await perform(actions[index]);
            if (next != Next::action) {
                leaveUndone(actions.sliced(index + 1));
                co_return next;
            }
        }
        co_return Next::step;
    }

    Task<Next> conclude(ComputerAction action) {
        if (const auto *done = std::get_if<act::Done>(&action)) {
            // The model's word isn't enough: a new picture is taken and the doubts are weighed
            // against it. If no picture can be had, they get an empty string.
            const auto sight = co_await Sight::ofPicture( // without the model's marks
                eyes_, {}, gate_.look().display.center());
            const auto doubt = co_await doubts_.about(done->summary, goal_, gate_.look(),
                                                      sight ? sight->jpeg : QString());
            // A first doubt goes to the model through the history, and the work goes on. A
            // repeated one ends the run with the sentence for the user, so the two can't go round
            // in circles.
            if (doubt && !doubt->isRepeated) {
                goal_.history.note(doubt->forModel);
                // The steps that led here may have to be taken again, and would otherwise be
                // skipped as repeated.
                progress_ = {};
                co_return Next::step;
            }
            if (doubt)
                co_return finish(doubt->forUser);
            co_return finish(done->summary.isEmpty() ? localized("Fatto.", "Done.")
                                                     : done->summary);
        }
        if (const auto *ask = std::get_if<act::Ask>(&action)) {
            trace_.log("asks", "asks: " + ask->question);
            // The run ends with the question. The goal goes along with its history, so what was
            // done so far isn't lost to whoever gets the answer.
            ask_(ask->question, goal_);
            buddy_.finish(1500ms);
            buddy_.clearMarks(1500ms);
            co_return Next::end;
        }
        // A model may offer a drawing nobody wanted. That is noted for it and costs a turn, but
        // neither a strike nor the run.
        if (!isDrawingGoal(goal_.text)) {
            goal_.history.note(
                localized("disegno non richiesto: saltato", "drawing not asked for: skipped"));
            co_return Next::step;
        }
        co_await drawing_.draw(std::get<act::Draw>(action).subject);
        co_return Next::end;
    }

    Task<Next> passGuards(ComputerAction action) {
        // The order matters: takeover, gate, approach, consent, whether it is still the same, and
        // takeover again. Waiting touches nothing, so it needs the first check alone.
        const Next next = co_await checkTakeover();
        if (next != Next::action || std::holds_alternative<act::Wait>(action))
            co_return next;
        // What is asked shall be about the screen as it is; and an answer takes time, so the
        // executor looks once more.
        if (!isOneOf<act::OpenApp, act::OpenURL>(action))
            if (const Result<> open = co_await gate_.pass(action); !open)
                co_return guard_.trip() ? co_await checkTakeover()
                                        : lookAgain(action, open.error().message);
        co_await executor_.approach(action);
        // Done before consent, because a question may stand for a while and the texts may change
        // under it.
        co_await gate_.rememberTexts();
        const int questions = tools_.question.askedCount();
        if (const auto refusal = co_await consent_.refusal(action))
            co_return finish(*refusal);
        // An answer takes time. What never rests, such as a clock, isn't waited for.
        const bool wasAsked = tools_.question.askedCount() != questions;
        // Skipped when the action before was already outdated, or a screen that keeps moving would
        // hold up the work for good.
        if (wasAsked && outdatedInARow_ == 0)
            if (const Result<> same = co_await gate_.isForTheSame(action); !same)
                co_return lookAgain(action, same.error().message);
        // The first time that the step has become another one, the turn ends and the screen is
        // looked at again. If that follows on an outdated action, the new step is put to consent
        // instead, at most twice, and the last consent then stands.
        for (int change = 0; change < mostChanges && !co_await consent_.isForTheSame(action);
             ++change) {
            if (outdatedInARow_ == 0)
                co_return lookAgain(action,
                                    localized("lo schermo è cambiato", "the screen has changed"));
            if (const auto refusal = co_await consent_.refusal(action))
                co_return finish(*refusal);
        }
        // Consent may have waited for the user, who may have used the mouse or keyboard meanwhile;
        // this is the last look at the guard before the action.
        co_return co_await checkTakeover();
    }

    Task<Next> perform(ComputerAction action) {
        const auto point = pointOf(action, gate_.look());
        if (point)
            buddy_.tap(*point);
        // Remembered before the action, so that takerOfLetters can tell whether another window has
        // come to the front since. isLineNew is likewise read before typed_ learns of this action.
        const auto window = eyes_.desktop.windows->active();
        lastOutcome_ = co_await executor_.perform(action, typed_.isLineNew());
        const QString text = describe(action, gate_.look());
        trace_.log("  " + text.section(' ', 0, 0) + " → " + enumName(lastOutcome_.kind),
                   "  " + text + " → " + lastOutcome_.describe());
        // A failure during a takeover is no fault of the model, so it earns no strike. The
        // question to the user comes when the next turn begins.
        if (guard_.trip() && lastOutcome_.kind == StepOutcome::Kind::failed) {
            goal_.history.add(text, lastOutcome_);
            co_return Next::step;
        }
        // Leaves before the history is written below, since lookAgain writes its own entry.
        if (lastOutcome_.kind == StepOutcome::Kind::outdated)
            co_return lookAgain(action, lastOutcome_.reason);
        // The action met the screen it was meant for, so the row of outdated ones is broken. No
        // other place sets this back to zero.
        outdatedInARow_ = 0;
        // Kept so that the user can be told where to undo things; waiting and scrolling leave
        // nothing to undo.
        if (const auto app = eyes_.apps.active();
            app && !isOneOf<act::Wait, act::Scroll>(action) && lastOutcome_.hasActed())
            tools_.noteStep(*app);
        if (!isOneOf<act::Wait>(action)) { // which uses up no yes
            if (lastOutcome_.kind != StepOutcome::Kind::failed)
                consent_.note();
            typed_.note(action); // be it only a part
            if (consent_.hasEndedLine())
                typed_.endLine();
        }
        goal_.history.add(text, lastOutcome_);
        doubts_.note(action, lastOutcome_, gate_.look(), goal_.history);
        // A point means that the action has a target, so targetOf can be dereferenced here.
        if (point)
            buddy_.addMark(goal_.history.size(), {.point = *point,
                                                  .label = gate_.look().label(*targetOf(action)),
                                                  .action = StepAction::click});
        if (lastOutcome_.kind == StepOutcome::Kind::blocked)
            co_return finish(localized("Non scrivo nei campi password: quello fallo tu.",
                                       "I don't type into password fields: that one's yours."));
        if (const auto taker = takerOfLetters(action, window))
            co_return co_await askToGoOn(
                localized("«%1» ha preso la tastiera mentre scrivevo, e forse qualche lettera: "
                          "continuo io? Di' «sì» o «no».",
                          "“%1” took the keyboard while I was typing, and maybe a few letters: "
                          "shall I carry on? Say “yes” or “no”.")
                    .arg(quotable(taker->title())));
        // Anything but a changed screen is a miss on the ladder, yet the batch isn't stopped by it
        // unless the strikes run out. Whether the next action may follow is decided in carryOut.
        const bool hasWorked = lastOutcome_.kind == StepOutcome::Kind::changed;
        const Next next =
            record(hasWorked ? DriverLadder::Event::success : DriverLadder::Event::miss);
        co_return next == Next::end ? next : Next::action;
    }

    /// What has taken the keyboard from this window while Vebo typed there
    std::optional<RunningApp> takerOfLetters(const ComputerAction &action,
                                             const std::optional<AppWindow> &window) const {
        const auto *type = std::get_if<act::Type>(&action);
        const auto taker = eyes_.apps.active();
        // Both windows must be known and differ. If the guard has tripped, the user switched
        // themselves, and checkTakeover has its own question for that.
        if (!type || !window || !taker || taker->frontWindow().id == window->id || guard_.trip())
            return std::nullopt;
        // Typing "report" shouldn't bring up another window, so one that appears may have caught
        // letters. Typing "report" with a Return may open one on purpose, unless the typing
        // failed.
        const bool isWanted = // Return and Tab may open one
            lastOutcome_.kind != StepOutcome::Kind::failed &&
            (type->text.contains('\n') || type->text.contains('\t'));
        return isWanted ? std::nullopt : taker;
    }

    /// That the screen has changed is nobody's failure, unless it never rests.
    Next lookAgain(const ComputerAction &action, const QString &reason) {
        trace_.log("  the screen has changed");
        progress_ = {}; // the same may rightly be wanted again
        const StepOutcome outcome{StepOutcome::Kind::outdated, reason};
        goal_.history.add(describe(action, gate_.look()), outcome);
        if (!targetOf(action)) // a dialog that has closed by itself needs no click any more
            doubts_.note(action, outcome, gate_.look(), goal_.history);
        // The first and second outdated action in a row cost nothing but a new look. The third is
        // a miss, and so is each one after it until an action gets through.
        return ++outdatedInARow_ > mostChanges ? record(DriverLadder::Event::miss) : Next::step;
    }

    /// The model takes for done what it doesn't hear of.
    void leaveUndone(const QList<ComputerAction> &actions) {
        const StepOutcome outcome{StepOutcome::Kind::outdated,
                                  localized("guarda prima lo schermo", "look at the screen first")};
        for (const ComputerAction &action : actions) {
            goal_.history.add(describe(action, gate_.look()), outcome);
            doubts_.note(action, outcome, gate_.look(), goal_.history);
        }
    }

    // Gives action when nobody has interfered, and otherwise step or end. Even after a yes the
    // planned action isn't taken, because the user may have changed what it was meant for.
    Task<Next> checkTakeover() {
        if (!guard_.trip())
            co_return Next::action;
        trace_.log("takeover (" + describe(*guard_.trip()) + ") → asked");
        co_return co_await askToGoOn(
            localized("Hai usato mouse o tastiera: continuo io? Di' «sì» o «no».",
                      "You used the mouse or keyboard: shall I carry on? Say “yes” or "
                      "“no”."));
    }

    Task<Next> askToGoOn(QString question) {
        tools_.voice.leaveKeyboard();
        const auto answer = co_await consent_.ask(question);
        trace_.log(QString("  takeover answer: ") + (!answer ? "none" : *answer ? "yes" : "no"));
        // No answer counts as a no: without a clear yes the computer is left to the user.
        if (answer != true)
            co_return finish(localized("Ok, continui tu.", "Okay, it's yours."));
        // Without this the input that was just asked about would still count as a takeover, and
        // the same question would come again at the next check.
        guard_.rearm();
        typed_.endLine(); // to which the user may have added
        progress_ = {};   // what was planned before may rightly be planned again
        co_return Next::step;
    }

    /// Ends the run when things have gone wrong too often.
    Next record(DriverLadder::Event event, const QString &note = {}) {
        // The ladder decides which rung answers from now on; look reads it with the next question.
        // A change of rung is noted in the history, before the caller's own note.
        const DriverLadder::Move move = ladder_.record(event);
        if (move == DriverLadder::Move::up) {
            goal_.history.note(
                localized("(passo a un modello più forte)", "(switching to a stronger model)"));
            trace_.log("  ↑ rung paid");
        } else if (move == DriverLadder::Move::down) {
            goal_.history.note(
                localized("(torno ai modelli gratuiti)", "(back to the free models)"));
            trace_.log("  ↓ rung free");
        }
        // Checked after the event is counted, so the event that brings the third strike ends the
        // run at once and its note is dropped.
        if (ladder_.strikes() > mostStrikes)
            return finish(localized("Non riesco ad andare avanti: mi fermo.",
                                    "I can't get any further: stopping."));
        if (!note.isEmpty())
            goal_.history.note(note);
        return Next::step;
    }

    // Returns end so that a caller can speak the last sentence and stop the run in one statement.
    Next finish(const QString &sentence) {
        trace_.log("finish", "finish: " + sentence);
        tools_.finish(sentence);
        return Next::end;
    }

    // Members are built in this order, and the later ones are given the earlier: the gate needs
    // the guard, consent needs guard, gate, goal and typed text, the executor needs stream and
    // gate. Moving one up would hand out something not yet built.
    GuideTools &tools_;
    Clock &clock_;
    Perception &eyes_;
    BuddyController &buddy_;
    DrawMe &drawing_;
    AskUser ask_;
    Goal goal_;
    HandTrace trace_;
    ScreenStream stream_;
    InputGuard guard_;
    ActionGate gate_;
    TypedText typed_; ///< for this goal
    HandConsent consent_;
    Executor executor_;
    DriverLadder ladder_;
    HandProgress progress_;
    HandDoubts doubts_;
    StepOutcome lastOutcome_;
    int outdatedInARow_ = 0;
    bool isModelSlow_ = false;
};

} // namespace

Task<> workFor(Goal goal, GuideTools &tools, DrawMe &drawing, AskUser ask, QString traceFolder) {
    // Asked before anything is shown or started, so a desktop that can't be operated gives just
    // its sentence.
    if (const auto able = DesktopLimits::require(DesktopLimits::Ability::operate); !able)
        co_return tools.finish(able.error().message);
    // A notice and not a spoken line: it keeps its 3 s on the notch even if the session speaks
    // meanwhile, so the way to stop stays readable.
    tools.voice.notice(
        {localized("Ci penso io: %1 · Esc per fermarmi", "On it: %1 · Esc to stop me")
             .arg(goal.text),
         "cursorarrow.click.2"});
    HandSession session(tools, drawing, ask, goal, traceFolder);
    co_await session.run();
}

} // namespace vebo
