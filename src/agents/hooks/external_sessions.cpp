/*
 * Follows the Claude Code sessions in terminals through their hook events and puts their
 * permission requests to the user. handle() finds or makes the session, and then either updates
 * its run or holds the request with its hook left open. Each session queues its requests and
 * presents only the first one. A held request leaves through resolve(), whether by the user's
 * reply, a timeout, an interruption or later events; that answers the hook, presents the next
 * request and updates the board. The board and the look for interruptions follow from the list of
 * sessions, so a change to it must be followed by updateBoard().
 */
#include "agents/hooks/external_sessions.h"

#include <algorithm>

#include "agents/approvals/approvals.h"
#include "agents/hooks/hook_connection.h"
#include "agents/jobs/job_board.h"
#include "agents/providers/claude/claude_sessions.h"
#include "base/characters.h"
#include "base/text.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/skill_io.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

using Kind = HookEvent::Kind;
using Status = RunViewModel::Status;

// No hard limit: sessions that hold a request are spared, so the list can grow past it.
constexpr size_t keptSessions = 8;

/// How long the request is held open; always less than the hook waits.
milliseconds holdTime(const PermissionRequest &request) {
    return request.plan || !request.questions.isEmpty() ? 55s : 45s;
}

} // namespace

// Waiting comes first, since a session at work that needs an answer must show that it does.
// asksThere stands for a request that was left to the terminal.
JobState ExternalSessions::Session::state() const {
    if (run->permission() || asksThere)
        return JobState::waiting;
    if (isAtWork())
        return JobState::running;
    return run->status() == Status::failed ? JobState::failed : JobState::done;
}

ExternalSessions::ExternalSessions(SkillIO &io, Approvals &approvals, JobBoard &board,
                                   PetSignals &pet)
    : io_(io)
    , approvals_(approvals)
    , board_(board)
    , pet_(pet) {}

void ExternalSessions::handle(const HookEvent &event, HookConnection &hook) {
    // Nothing has to be decided for these, so the agent isn't kept waiting. The hook of a
    // permission request gets its answer in resolve().
    if (event.kind != Kind::permissionRequest)
        hook.answer();
    Session &session = sessionFor(event);
    session.lastActivity = io_.model().clock().uptime();
    session.transcript = event.transcript;
    if (event.kind == Kind::permissionRequest)
        hold(event.request, hook, session);
    else
        take(event, session);
    // The session may be gone by now, as the end of a session removes it, so the reference must
    // not be used here.
    updateBoard();
}

size_t ExternalSessions::heldRequests() const {
    size_t count = 0;
    for (const Session &session : sessions_)
        count += session.pending.size();
    return count;
}

void ExternalSessions::forgetAll() {
    // The hooks are answered before the sessions go, as the queues that know them go with the
    // sessions.
    for (Session &session : sessions_)
        releaseAll(session);
    sessions_.clear();
    updateBoard();
}

// The sessions

ExternalSessions::Session &ExternalSessions::sessionFor(const HookEvent &event) {
    const auto known = std::ranges::find(sessions_, event.sessionID, &Session::id);
    if (known != sessions_.end())
        return *known;
    // Makes room before adding, so the new session can't be the one that is dropped.
    prune();
    const Project project = projectAt(event.cwd);
    const auto run = std::make_shared<RunViewModel>(
        AITarget::claudeCode, localized("Sessione nel terminale", "Terminal session"),
        project.name);
    // Nothing is known of its work yet. A prompt from the user sets it running.
    run->setStatus(Status::done);
    run->setUnseen(false);
    connect(run.get(), &RunViewModel::happened, &pet_, &PetSignals::send);
    // The chip IDs count down, so each session gets its own and none is used again.
    return sessions_.emplace_back(Session{event.sessionID, nextChip_--, run, project.path});
}

/// Makes room for one more. A terminal that is killed doesn't tell.
void ExternalSessions::prune() {
    const milliseconds now = io_.model().clock().uptime();
    // A session with a held request must stay, as its timer refers to it and its hook still needs
    // an answer.
    const auto isIdle = [](const Session &session) { return session.pending.empty(); };
    sessions_.remove_if(
        [&](const Session &one) { return isIdle(one) && now - one.lastActivity > 1h; });
    // Finds the idle session that was added first, which need not be the one that has been quiet
    // the longest.
    const auto oldest = std::ranges::find_if(sessions_, isIdle);
    if (sessions_.size() >= keptSessions && oldest != sessions_.end())
        sessions_.erase(oldest);
}

/// The innermost one, as a repository may hold several.
Project ExternalSessions::projectAt(const QString &folder) const {
    // Stands when the folder is in none of the known projects.
    Project found{projectLabel(folder), projectFolder(folder)};
    qsizetype longest = 0;
    // The slash at the end of both paths keeps "/src/application" out of "/src/app", yet lets a
    // folder match itself. For "/src/app/ui", the project "/src/app" wins over "/src" by its
    // longer path.
    for (const Project &project : io_.model().jobs().projects())
        if ((folder + '/').startsWith(project.path + '/') && project.path.size() > longest) {
            found = {project.name, project.path};
            longest = project.path.size();
        }
    return found;
}

void ExternalSessions::updateBoard() {
    QList<JobBoard::Terminal> terminals;
    for (const Session &session : sessions_)
        terminals.append({session.chipID, session.run, session.state(), session.folder});
    board_.setTerminals(terminals);
    // The transcripts are looked at only while a session is at work. A timer that already runs is
    // left alone, else frequent events would put the look off again and again.
    if (std::ranges::none_of(sessions_, &Session::isAtWork))
        nextLook_.reset();
    else if (!nextLook_)
        nextLook_ = io_.model().clock().after(5s, [this] { lookForInterruptions(); });
}

void ExternalSessions::lookForInterruptions() {
    // Cleared first, so that updateBoard() below can set the timer for the next look.
    nextLook_.reset();
    // An interruption may come without any event, so the transcript has to show it. Sessions with
    // a request are skipped; for them the closing of the hook tells it.
    for (Session &session : sessions_)
        if (session.isAtWork() && !session.run->permission() &&
            ClaudeSessions::endsInterrupted(session.transcript)) {
            session.asksThere = false;
            session.run->noteInterruption();
        }
    updateBoard();
}

// Their events

/// A hook whose request was answered in the terminal stays open: only what the agent does next
/// shows that nobody waits for it.
void ExternalSessions::take(const HookEvent &event, Session &session) {
    RunViewModel &run = *session.run;
    // Any event but a notification shows that the agent has moved on, so the terminal no longer
    // waits for an answer.
    session.asksThere = session.asksThere && event.kind == Kind::notification;
    switch (event.kind) {
    case Kind::postToolUse:
    case Kind::postToolUseFailure:
        return releaseUsed(event.request, session);
    case Kind::stop:
    case Kind::stopFailure:
        // The turn is over, so no request of it can still be waiting. They are released before the
        // result is told.
        releaseAll(session);
        return finish(event, session);
    case Kind::notification:
        if (!event.message.isEmpty())
            run.apply(ai::Note{event.message});
        return;
    case Kind::sessionStart:
        return run.apply(ai::Started{event.sessionID});
    case Kind::sessionEnd:
        releaseAll(session);
        // Compares with the ID in the event, as the session's own is destroyed on the way. Neither
        // the session nor its run may be used through these references afterwards.
        sessions_.remove_if([&](const Session &one) { return one.id == event.sessionID; });
        return;
    case Kind::userPromptSubmit:
        // A new prompt means that the user is back at the terminal, and requests from before it
        // are void.
        releaseAll(session);
        run.setStatus(Status::running);
        if (!event.message.isEmpty())
            run.apply(ai::Note{"› " + firstCharacters(event.message, 200)});
        return;
    case Kind::permissionRequest:
    case Kind::other:
        return;
    }
}

void ExternalSessions::finish(const HookEvent &event, Session &session) {
    RunViewModel &run = *session.run;
    const bool hasFailed = event.kind == Kind::stopFailure;
    if (!event.message.isEmpty())
        run.apply(hasFailed ? AIEvent(ai::Note{event.message}) : ai::Text{event.message});
    // The status is set even if the user wants no announcements, since the board shows it too.
    run.setStatus(hasFailed ? Status::failed : Status::done);
    if (!Settings::shared().announceExternal())
        return;
    const QString line =
        (hasFailed ? localized("Claude Code ha avuto un problema su %1.",
                               "Claude Code hit a problem in %1.")
                   : localized("Claude Code ha finito su %1.", "Claude Code is done in %1."))
            .arg(*run.projectName());
    // Both functions hold copies, as the session may be gone by the time they are called.
    io_.tellResult(
        [line] { return line; },
        [this, project = Project{*run.projectName(), session.folder}] { board_.mention(project); });
}

// Their requests

void ExternalSessions::hold(const PermissionRequest &request, HookConnection &hook,
                            Session &session) {
    // Holds the ID and not the request, so a call after the request was resolved finds nothing and
    // does no harm.
    const auto release = [this, id = request.id] { resolve(id, std::nullopt); };
    const auto leaveToTerminal = [this, release, &session] {
        // Both marks are set before the release, because resolve() updates the board, which reads
        // asksThere. The release also erases the entry that owns this timer, so it comes last.
        session.asksThere = true;
        leftToTerminalAt_ = lastWords();
        release();
    };
    // The agent ends its hook when the user interrupts it, and then reports no end of the turn.
    connect(&hook, &HookConnection::abandoned, this, [release, run = session.run] {
        run->noteInterruption();
        release();
    });
    // The time runs from the arrival, also for a request that still waits behind another one.
    session.pending.push_back(
        {request, &hook, io_.model().clock().after(holdTime(request), leaveToTerminal)});
    // A later request stays in the queue until resolve() has removed those before it.
    if (session.pending.size() == 1)
        presentFirst(session);
}

// Catches a yes or no that comes too late, just after the request was left to the terminal. It
// counts only if nothing was said in between, which the number of the last entry shows. The mark
// is cleared when it is compared, so the hint is given once; words that fail the earlier checks
// leave it in place.
OpenMatter::Reception ExternalSessions::take(const UserWords &words) {
    const auto session = std::ranges::find_if(sessions_, &Session::asksThere);
    if (session == sessions_.end() || !words.isBareAnswer() || words.areUnaddressed ||
        std::exchange(leftToTerminalAt_, std::nullopt) != lastWords())
        return Reception::notMine;
    io_.speak(localized("Claude Code su %1 aspetta nel terminale: rispondi lì.",
                        "Claude Code in %1 waits in the terminal: answer it there.")
                  .arg(*session->run->projectName()),
              SpeechKind::answer);
    return Reception::answered;
}

/// The last thing that was said, by the user or by Vebo.
int ExternalSessions::lastWords() const {
    using enum History::Kind;
    const History::Entry *const last = io_.history().newest({request, question, news, speech});
    // An empty history gives 0, so a request left before anything was said can still be matched.
    return last ? last->number : 0;
}

/// Without a reply the terminal is left to ask by itself.
bool ExternalSessions::resolve(const QString &requestID,
                               const std::optional<PermissionReply> &reply) {
    for (Session &session : sessions_) {
        const auto held = std::ranges::find_if(
            session.pending, [&](const Pending &one) { return one.request.id == requestID; });
        if (held == session.pending.end())
            continue;
        // Must be known before the erase, which invalidates the iterator.
        const bool wasFirst = held == session.pending.begin();
        // The hook may be gone already. It is answered before the erase, since the decision is
        // built from the held request.
        if (held->hook)
            held->hook->answer(reply ? HookProtocol::permissionDecision(*reply, held->request)
                                     : QByteArray());
        session.pending.erase(held);
        // Removing a later one must not put the first to the user a second time.
        if (wasFirst)
            presentFirst(session);
        updateBoard();
        return true;
    }
    // Tells the caller that nobody waits for this request any more.
    return false;
}

/// The events name no request, and the input may have grown by the user's answers.
void ExternalSessions::releaseUsed(const PermissionRequest &use, const Session &session) {
    // A plan is matched by its tool alone, anything else by its summary too. Only the first match
    // is released, as one event stands for one use.
    const auto held = std::ranges::find_if(session.pending, [&](const Pending &one) {
        return one.request.toolName == use.toolName &&
               (one.request.plan || one.request.summary == use.summary);
    });
    // The ID is copied, since resolve() erases the request that holds the original.
    if (held != session.pending.end())
        resolve(QString(held->request.id), std::nullopt);
}

void ExternalSessions::releaseAll(Session &session) {
    // Each call erases one entry, so the loop ends. The last one is also the first of the queue,
    // and its removal clears the run's request.
    while (!session.pending.empty()) // from the end, so that none of them is put to the user
        resolve(QString(session.pending.back().request.id), std::nullopt);
}

void ExternalSessions::presentFirst(Session &session) {
    AppModel &model = io_.model();
    if (session.pending.empty()) {
        // The notch has opened by itself, above the terminal in which the user works.
        if (model.notch().showsCard() && model.jobs().run() == session.run)
            model.notch().scheduleCollapse(2s);
        // An empty request takes the card's content away once nothing is left to ask.
        return session.run->setPermission({});
    }
    // The run must hold the request before it is asked, as the user's words are read against the
    // run.
    session.run->setPermission(session.pending.front().request);
    // The functions capture the chip, the project's name and this object, but not the session,
    // which may be removed while they are still kept. A refusal can't be taken back, as its hook
    // has been answered, so allowLater only sends the user to the terminal.
    approvals_.ask(
        {.run = session.run,
         .name = localized("Claude Code nel terminale (%1)", "Claude Code in the terminal (%1)")
                     .arg(*session.run->projectName()),
         .show = [this, chip = session.chipID] { board_.focus(chip); },
         .deliver = [this](const QString &requestID,
                           const PermissionReply &reply) { return resolve(requestID, reply); },
         .allowLater =
             [this, project = *session.run->projectName()](const PermissionRequest &) {
                 io_.speak(localized("Claude Code su %1 ha già avuto il tuo no: diglielo nel "
                                     "terminale.",
                                     "Claude Code in %1 has got your no already: tell it in the "
                                     "terminal.")
                               .arg(project),
                           SpeechKind::answer);
             }});
}

} // namespace vebo
