/*
 * Writes a snapshot of the user's situation as lines of text for a language model, in the
 * snapshot's language. Small helpers each return their lines, or none when there is nothing to
 * tell, and the render functions add them up. renderLive() gives the details and fences what
 * others may have worded; renderOpenly() gives a reduced view without a fence; renderProjects()
 * lists the projects separately.
 */
#include "brains/context_snapshot.h"

#include <QLocale>
#include <QTimeZone>

#include "base/characters.h"
#include "base/enum_names.h"
#include "base/fenced_text.h"

namespace vebo {

namespace {

constexpr auto separator = " · ";
constexpr Text none{"- nessuno", "- none"};

/// A cloned folder has its name from anybody, and it may be a whole letter.
QString shortName(const QString &project) {
    constexpr qsizetype longest = 40;
    // simplified() comes first: it turns line breaks into spaces, so a name can't start a line of
    // its own.
    return firstCharacters(project.simplified(), longest);
}

QString quoted(const QString &text, qsizetype length) {
    return '"' + firstCharacters(text, length) + '"';
}

QStringList timeLines(const ContextSnapshot &context) {
    const Language language = context.language;
    const QLocale locale = localeOf(language);
    const Text format{"dddd d MMMM yyyy, HH:mm", "dddd, MMMM d, yyyy, HH:mm"};
    QStringList days;
    // Starts tomorrow, as today is in the line above the list. Eight days name tomorrow's weekday
    // twice: on Thursday 2026-12-10 the list runs from Friday 2026-12-11 to Friday 2026-12-18.
    for (int count = 1; count <= 8; ++count) {
        const QDate day = context.now.date().addDays(count);
        days += locale.toString(day, u"dddd") + ' ' + day.toString(Qt::ISODate);
    }
    return {Text{"Data e ora: ", "Date and time: "}.in(language) +
                locale.toString(context.now, format.in(language)),
            Text{"Fuso orario: ", "Time zone: "}.in(language) +
                QString::fromUtf8(context.now.timeZone().id()),
            Text{"Prossimi giorni: ", "Next days: "}.in(language) + days.join(", ")};
}

QStringList timerLines(const ContextSnapshot &context, const QString &timers) {
    if (timers.isEmpty())
        return {};
    return {Text{"Timer e sveglie: ", "Timers and alarms: "}.in(context.language) + timers};
}

QStringList jobLines(const ContextSnapshot &context) {
    QStringList lines{Text{"LAVORI:", "JOBS:"}.in(context.language)};
    for (const JobSummary &job : context.jobs) {
        // An id of 0 means that the job has no number to show.
        const QString number = job.id ? QString("#%1 ").arg(job.id) : QString();
        QStringList parts{"- " + number + enumName(job.agent)};
        if (job.project)
            parts += shortName(*job.project);
        parts += quoted(job.task, 60);
        parts += job.state;
        lines += parts.join(separator);
    }
    // The heading is written even without jobs, so the model reads that there are none.
    if (context.jobs.isEmpty())
        lines += none.in(context.language);
    return lines;
}

QStringList agentsQuestions(const ContextSnapshot &context, bool openly) {
    QStringList lines;
    // Openly, the line tells that an agent waits but not what it asks. The question is appended
    // after arg(), so a "%1" inside it stays as it is.
    for (const JobSummary &job : context.jobs)
        if (!job.question.isEmpty())
            lines += Text{"%1 aspetta la risposta dell'utente (con delegate)",
                          "%1 waits for the user's answer (by delegate)"}
                         .in(context.language)
                         .arg(enumName(job.agent)) +
                     (openly ? "" : ": " + quoted(job.question.simplified(), 200));
    return lines;
}

QString focusLine(const ContextSnapshot &context) {
    QStringList parts;
    if (context.focusAgent)
        parts += enumName(*context.focusAgent);
    if (context.focusProject)
        parts += shortName(*context.focusProject);
    if (parts.isEmpty())
        parts += Text{"nessuno", "none"}.in(context.language);
    return "FOCUS: " + parts.join(separator);
}

QStringList recentRequests(const ContextSnapshot &context, bool openly) {
    if (context.recent.isEmpty())
        return {};
    QStringList lines{
        Text{"Richieste precedenti, già concluse:", "Previous requests, already dealt with:"}.in(
            context.language)};
    // Openly, a request is reduced to its kind. Otherwise a line reads "words" → outcome, and
    // without words the arrow is left out too.
    for (const Exchange &one : context.recent)
        lines += "- " + (openly ? one.kind
                                : (one.said.isEmpty() ? QString() : quoted(one.said, 120) + " → ") +
                                      firstCharacters(one.did, 80));
    return lines;
}

} // namespace

QString ContextSnapshot::renderLive() const {
    QStringList lines = timeLines(*this);
    if (frontmostApp)
        lines += Text{"App in primo piano: ", "Frontmost app: "}.in(language) + *frontmostApp;
    if (hasSelection)
        lines += Text{"C'è del testo selezionato.", "Some text is selected."}.in(language);
    lines += focusLine(*this);

    // Kept apart from `lines` so that it can be fenced as one block, while time, app and focus
    // stay outside.
    QStringList news = timerLines(*this, timers) + jobLines(*this) + agentsQuestions(*this, false);
    if (playing)
        news += Text{"Musica: ", "Music: "}.in(language) + *playing;
    news += recentRequests(*this, false);
    // Songs and invitations have their titles from anybody, brains name timers and jobs after what
    // they have read, and agents read others' files.
    if (playing || timers != unnamedTimers || !jobs.isEmpty() ||
        std::ranges::any_of(recent, &Exchange::holdsForeignText))
        news = {fenced(news.join('\n'), language)};
    return (lines + news).join('\n');
}

QString ContextSnapshot::renderOpenly() const {
    // Takes the timers without their names and leaves out the app, selection, jobs, focus and
    // music.
    return (timeLines(*this) + timerLines(*this, unnamedTimers) + agentsQuestions(*this, true) +
            recentRequests(*this, true))
        .join('\n');
}

QString ContextSnapshot::renderProjects(qsizetype limit) const {
    const QString heading = Text{"PROGETTI:", "PROJECTS:"}.in(language) + '\n';
    if (projects.isEmpty())
        return heading + none.in(language);
    // The cut comes before the sorting, so the order of `projects` decides which are named: with a
    // limit of 2, C, A, B gives A and C. qMin() keeps first() within the list; the limit mustn't
    // be negative.
    QList<Project> named = projects.first(qMin(limit, projects.size()));
    std::ranges::sort(named, {}, &Project::name);
    QStringList lines;
    for (const Project &project : named) {
        QStringList agents;
        for (const AITarget agent : enumValues<AITarget>)
            if (!project.sessionsOf(agent).isEmpty())
                agents += enumName(agent);
        // Agents without a session for the project aren't named, and without any the brackets are
        // left out.
        lines += "- " + shortName(project.name) +
                 (agents.isEmpty() ? "" : " (" + agents.join(", ") + ')');
    }
    return heading + fenced(lines.join('\n'), language);
}

} // namespace vebo
