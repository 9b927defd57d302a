/*
 * Answers questions about what coding agents did earlier and lets the user go on with one of their
 * sessions. Requests come in as intents through handle() or as calls from the history pages. Both
 * end in the jobs model, which holds the chosen history project and the open conversation, and in
 * the notch that shows them. open() puts an unfinished conversation into the model first, then
 * read() fills it from disk in two steps through show(). Going on with a session hands a route
 * with its id to the AgentRouter, or a command to a terminal.
 */
#include "assistant/requests/past_sessions.h"

#include <algorithm>

#include <QFileInfo>

#include "agents/projects/project_registry.h"
#include "agents/sessions/session_store.h"
#include "assistant/jobs/agent_router.h"
#include "assistant/requests/agent_intents.h"
#include "assistant/services.h"
#include "base/characters.h"
#include "base/worker.h"
#include "language/relative_time.h"
#include "language/spoken_text.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

namespace vebo {

// An id counts only together with its agent: equal ids under two targets are two sessions.
static bool isSame(const SessionSummary &one, const SessionSummary &other) {
    return one.id == other.id && one.target == other.target;
}

/// The project that an agent worked on.
static Project projectOf(const SessionSummary &session, const QList<Project> &projects) {
    const QString path = projectFolder(session.cwd);
    const auto known = std::ranges::find(projects, path, &Project::path);
    // A folder that is no known project still gives a usable one, made up of this session alone,
    // so continueSession() needs no case for it.
    return known != projects.end()
               ? *known
               : Project{projectLabel(session.cwd), path, {session}, session.updatedAt};
}

// Begins with a space because it is appended to the status report. The texts go into one arg()
// call, which replaces all places in a single pass, so a "%1" inside a session's title stays as it
// is.
static QString lastSessionLine(const SessionSummary &session, const QDateTime &now) {
    const QString title = session.title.isEmpty() ? QString() : ": " + session.title;
    return localized(" L'ultima sessione, con %1, è di %2%3.",
                     " The last session, with %1, was %2%3.")
        .arg(displayName(session.target),
             relativeTime(session.updatedAt, now, userLanguage(), TimeUnits::whole), title);
}

/// The last text that the agent wrote.
template <typename List, typename Kind>
static QString lastText(const List &entries, Kind kind) {
    // Searches from the end, so the first match is the newest. The kind is a parameter because
    // stored sessions and live runs have entry types of their own.
    const auto last = std::find_if(entries.rbegin(), entries.rend(),
                                   [kind](const auto &entry) { return entry.kind == kind; });
    // Empty stands for "wrote nothing": readRun() then falls back to a stored session, and
    // speakAnswer() says that there are no answers.
    return last == entries.rend() ? QString() : last->text;
}

PastSessions::PastSessions(Services &services, AgentIntents &agentIntents, AgentRouter &router)
    : services_(services)
    , agentIntents_(agentIntents)
    , router_(router) {
    services_.model.addActions(this);
}

void PastSessions::handle(const intent::ProjectStatus &question) {
    const auto project = agentIntents_.findProject(question.project);
    if (!project)
        return;
    QString text = services_.agents.reports().status(*project);
    // Takes the first session for the last one, so it relies on the list being newest first;
    // lastSession() compares the times instead.
    if (!project->sessions.isEmpty())
        text += lastSessionLine(project->sessions.first(), services_.clock.now());
    // A later "show the history" without a name opens on this project, since that request takes up
    // historyProject().
    services_.model.jobs().setHistoryProject(project->path);
    services_.model.notch().showToast({text, "scope"}, 6s);
    services_.announcer.speak(text, SpeechKind::status);
}

void PastSessions::handle(const intent::ShowHistory &request) {
    // Without a name the project chosen before stays, or none if there was none. With a name that
    // findProject() can't resolve, no page opens.
    if (!request.project)
        openHistory(services_.model.jobs().historyProject());
    else if (const auto project = agentIntents_.findProject(*request.project))
        openHistory(project->path);
}

void PastSessions::openHistory(const std::optional<QString> &project) {
    services_.model.jobs().setHistoryProject(project);
    services_.model.notch().open(NotchPage::history);
    // The page is opened on the projects already known, and the refresh is asked for afterwards.
    services_.agents.refreshProjects();
}

void PastSessions::handle(const intent::OpenLastSession &request) {
    if (const auto session = lastSession(request.project))
        openConversation(*session);
}

/// Says so when there is none.
std::optional<SessionSummary> PastSessions::lastSession(const std::optional<QString> &name) {
    const QList<Project> &projects = services_.model.jobs().projects();
    std::optional<Project> project;
    // A name that isn't found ends here, without the sentence about missing sessions. Without a
    // name the project in focus is searched, and if none has that name, all of them are.
    if (name) {
        project = agentIntents_.findProject(*name);
        if (!project)
            return {};
    } else if (const auto focus = std::ranges::find(projects, services_.model.jobs().focusProject(),
                                                    &Project::name);
               focus != projects.end()) {
        project = *focus;
    }
    // The loop runs over a temporary list in both cases, so the result is kept as a copy and not
    // as a pointer. On equal times the session found first stays: of 10:00, 12:00 and 12:00 the
    // second is taken.
    std::optional<SessionSummary> last;
    for (const Project &one : project ? QList{*project} : projects)
        for (const SessionSummary &session : one.sessions)
            if (!last || session.updatedAt > last->updatedAt)
                last = session;
    if (!last)
        services_.announcer.speak(
            localized("Non ci sono sessioni", "There are no sessions") +
                (project ? localized(" su ", " in ") + project->name : QString()) + '.',
            SpeechKind::answer);
    return last;
}

void PastSessions::openConversation(const SessionSummary &session) {
    open(session, Aloud::no);
}

// The conversation must be in the model before read() starts, because show() changes the one it
// finds there. Until a text arrives, the page has the title, or the project's label if the session
// has none, and the loading mark.
void PastSessions::open(const SessionSummary &session, Aloud aloud) {
    AppModel &model = services_.model;
    model.jobs().setConversation(OpenConversation{
        .session = session,
        .title = session.title.isEmpty() ? projectLabel(session.cwd) : session.title,
        .loading = true});
    model.notch().setComposing(false);
    // A history project that is already chosen is kept. Otherwise the one that holds this session
    // is set, so that the history around the conversation fits it.
    if (!model.jobs().historyProject())
        for (const Project &project : model.jobs().projects())
            if (std::ranges::any_of(project.sessions, std::bind_front(isSame, session)))
                model.jobs().setHistoryProject(project.path);
    model.notch().open(NotchPage::conversation);
    reading_.start(read(session, aloud));
}

/// The end, with which one begins to read, is there before the rest.
Task<> PastSessions::read(SessionSummary session, Aloud aloud) {
    auto transcript = co_await inThread([session] { return SessionStore::readEnd(session); });
    // A short session is whole at once and is read a single time. For a longer one the end is
    // shown, still marked as loading, and the second read replaces it.
    if (transcript && !transcript->isWhole) {
        show(*transcript);
        transcript = co_await inThread([session] { return SessionStore::read(session); });
    }
    // A failed read shows a default transcript, and nothing is spoken then. Speech waits until
    // here, so that it comes once and from the last read, not from the end shown in between.
    show(transcript.value_or(SessionTranscript()));
    if (transcript && aloud == Aloud::yes)
        speakAnswer(lastText(transcript->entries, SessionEntry::Kind::assistant), session.target,
                    NotchPage::conversation);
}

// Needs a conversation in the model, as it is dereferenced unchecked; open() sees to that. A
// transcript without a title leaves the one that open() has set.
void PastSessions::show(const SessionTranscript &transcript) {
    OpenConversation conversation = *services_.model.jobs().conversation();
    conversation.title = transcript.title.value_or(conversation.title);
    conversation.entries = transcript.entries;
    conversation.loading = !transcript.isWhole;
    services_.model.jobs().setConversation(conversation);
}

void PastSessions::handle(const intent::ReadLastAnswer &request) {
    if (readRun(request.project))
        return;
    if (const auto session = lastSession(request.project))
        open(*session, Aloud::yes);
}

/// The run on show, unless another project is meant.
bool PastSessions::readRun(const std::optional<QString> &project) {
    const std::shared_ptr<RunViewModel> run = services_.model.jobs().run();
    const auto named =
        project ? ProjectRegistry::find(*project, services_.model.jobs().projects()) : std::nullopt;
    // Without a name any run will do. With one, the name must belong to a known project and be the
    // run's own, so a run without a project never matches a name.
    if (!run || (project && (!named || named->name != run->projectName())))
        return false;
    const QString text = lastText(run->transcript().items, ReplyTranscript::Item::Kind::text);
    // A run that has written no text yet doesn't count, and the caller looks for a stored session.
    if (text.isEmpty())
        return false;
    speakAnswer(text, run->target(), NotchPage::jobs);
    return true;
}

/// What isn't spoken can be read on the page.
void PastSessions::speakAnswer(const QString &text, AITarget agent, NotchPage page) {
    Announcer &announcer = services_.announcer;
    if (text.isEmpty())
        return announcer.speak(
            localized("In quella sessione non ci sono risposte.", "That session has no answers."),
            SpeechKind::answer);
    // Cleaned before it is cut, so that the 700 characters are spent on what is spoken. Of 900
    // plain letters, 700 are spoken and the hint follows; 650 are spoken whole.
    const QString clean = SpokenText::clean(text);
    QString spoken = firstCharacters(clean, 700);
    // Must be settled before the hint is added, which makes the text longer again.
    const bool isCut = spoken.size() < clean.size();
    if (isCut)
        spoken += localized("… Il resto è sullo schermo.", "… The rest is on screen.");
    // The page opens when part of the answer would be missed: the rest of a long one, or all of it
    // while Vebo doesn't speak aloud.
    if (isCut || !announcer.speaksAloud())
        services_.model.notch().open(page);
    if (announcer.speaksAloud())
        announcer.speak(displayName(agent) + localized(" ha detto: ", " said: ") + spoken,
                        SpeechKind::answer);
}

void PastSessions::continueSession(const SessionSummary &session, const QString &task) {
    const Project project = projectOf(session, services_.model.jobs().projects());
    services_.model.notch().setComposing(false);
    router_.follow(DelegateRoute{.agent = session.target,
                                 .project = project,
                                 .resumeSessionID = session.id,
                                 .task = task,
                                 .speech = localized("Continuo la sessione su %1.",
                                                     "Continuing the session in %1.")
                                               .arg(project.name)},
                   {.agent = session.target, .utterance = task, .turn = services_.turn.turn},
                   Announce::yes);
}

void PastSessions::continueConversation(const QString &task) {
    if (!services_.model.jobs().conversation())
        return;
    // Counted up before continueSession(), which passes the turn on with the request; otherwise
    // the job would carry the number of the turn before.
    ++services_.turn.turn;
    continueSession(services_.model.jobs().conversation()->session, task);
}

void PastSessions::continueConversationByVoice() {
    if (!services_.model.jobs().conversation())
        return;
    // The session is bound as a copy now, so the task goes to the conversation that was open at
    // the question, even if another is on show when the user answers.
    agentIntents_.askForTask(localized("Dimmi cosa deve fare.", "Tell me what it should do."),
                             std::bind_front(&PastSessions::continueSession, this,
                                             services_.model.jobs().conversation()->session));
}

void PastSessions::openConversationInTerminal() {
    if (services_.model.jobs().conversation())
        tasks_.start(openInTerminal(services_.model.jobs().conversation()->session));
}

Task<> PastSessions::openInTerminal(SessionSummary session) {
    // The folder in which the agent ran may be gone by now; then the terminal starts in the folder
    // of its project.
    const QString folder =
        QFileInfo::exists(session.cwd) ? session.cwd : projectFolder(session.cwd);
    const AgentEntry &agent = agentEntry(session.target);
    const QStringList command{agent.program, agent.resume, session.id};
    const Result<> opened = co_await services_.desktop.applications->openTerminal(folder, command);
    if (opened)
        services_.model.notch().collapse(); // it would cover the window
    else
        services_.io.fail(opened.error().message);
}

} // namespace vebo
