/*
 * Turns the state of jobs into sentences to be spoken and into text that is handed back to the
 * caller. When a job answers, ends or fails, a coroutine waits for what the sentence needs, such
 * as the winding up of a worktree or a summary by the brain, and then passes a function to say(),
 * so that the wording can follow what happens to the job in between. Questions about the status
 * are answered from three sources: the manager's jobs, the board's terminals and focus, and the
 * records of jobs that ended with the last Vebo. A question at the end of a result is held in
 * question_, and what the user says to it leaves through onAnswer.
 */
#include "agents/jobs/job_reports.h"

#include <algorithm>
#include <ranges>

#include "agents/approvals/request_lines.h"
#include "agents/projects/diff_summary.h"
#include "agents/projects/project_registry.h"
#include "base/case_table.h"
#include "base/characters.h"
#include "base/fenced_text.h"
#include "base/text.h"
#include "language/offer.h"
#include "language/sentence_splitter.h"
#include "language/speech_filter.h"
#include "language/spoken_text.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"

namespace vebo {

namespace {

/// The agent's last words, when they can be read aloud as they are.
QString shortAnswer(const ReplyTranscript &transcript) {
    using Item = ReplyTranscript::Item;
    // Searched from the back, so tool uses after the last text are passed over. A transcript
    // without any text gives rend(), which must not be dereferenced.
    const auto last = std::find_if(transcript.items.rbegin(), transcript.items.rend(),
                                   [](const Item &item) { return item.kind == Item::Kind::text; });
    const QString text = last == transcript.items.rend() ? QString() : last->text.trimmed();
    // An empty string tells resultLine() that a summary is needed: for 181 characters or more, for
    // a code block, and also when there was no text at all.
    return characterCount(text) <= 180 && !text.contains("```") ? text : QString();
}

/// "Codex is queued". Nothing of one that has ended.
QStringList activity(const QString &agent, JobState state) {
    static constexpr CaseTable<JobState, Text> states({
        {JobState::queued, {" è in coda", " is queued"}},
        {JobState::running, {" è al lavoro", " is working"}},
        {JobState::waiting, {" aspetta una tua risposta", " is waiting for you"}},
        {JobState::done, {}},
        {JobState::stopped, {}},
        {JobState::failed, {}},
    });
    // One that has ended gives an empty list and not a list with an empty string, so status() can
    // append the result without getting a stray comma when it joins the lines.
    return isActive(state) ? QStringList(agent + localized(states[state])) : QStringList();
}

QString whereChangesAre(const Job &job) {
    // The sentence begins with a space because it is appended to another one. Without a worktree
    // nothing is appended.
    if (!job.worktree)
        return {};
    return localized(" Le modifiche sono nel worktree %1: di' «unisci» per portarle nel progetto.",
                     " The changes are in worktree %1: say “merge” to bring them into the project.")
        .arg(job.worktree->branch);
}

/// What can be read aloud of what the agent has written last
QString lastLine(const Job &job) {
    using Item = ReplyTranscript::Item;
    // Both loops run backwards, so the first line with words left after cleaning is the latest
    // one. If the last item ends in two lines that clean to nothing, the third from the end is
    // taken; if it has none at all, the item before it is tried. Each item gets a new filter, so a
    // state left by one text can't affect another.
    for (const Item &item : job.run->transcript().items | std::views::reverse) {
        SpeechFilter filter;
        const QString text =
            item.kind == Item::Kind::text ? filter.feed(item.text) + filter.end() : QString();
        for (const QString &line : text.split('\n') | std::views::reverse)
            if (const QString words = SpokenText::clean(line); !words.isEmpty())
                return shortened(words, 220);
    }
    return {};
}

/// What it has written last, if anything.
QString lastWords(const Job &job, const QString &name) {
    const QString words = lastLine(job);
    return words.isEmpty() ? QString()
                           : localized(" %1, per ultimo: «%2»", " %1, last: “%2”").arg(name, words);
}

} // namespace

JobReports::JobReports(SkillIO &io, Brain &brain, JobManager &jobs, const JobRecords &records,
                       JobBoard &board)
    : io_(io)
    , model_(io.model())
    , brain_(brain)
    , jobs_(jobs)
    , records_(records)
    , board_(board)
    , question_(io.clock()) {}

QString JobReports::whereItWorks(const Job &job) {
    // Asked first, so a queued job is only said to be queued, even if it has a worktree already.
    if (job.state == JobState::queued)
        return localized(" Per ora è in coda.", " It's queued for now.");
    if (!job.worktree)
        return {};
    // Only the English sentence has a place for the branch. With replace() the Italian one stays
    // as it is, where arg() would warn about the missing marker.
    return localized(" Lavoro in un worktree separato.", " Working in a separate worktree (%1).")
               .replace("%1", job.worktree->branch) +
           (job.missingThere.isEmpty()
                ? QString()
                : localized(" Lì manca quello che non è ancora committato: %1.",
                            " It lacks what isn't committed yet: %1.")
                      .arg(DiffSummary::fileNames(job.missingThere, userLanguage())));
}

void JobReports::say(const JobPointer &job, std::function<QString()> line, OpenMatter *about) {
    // The callback keeps the number of the job and looks nothing up itself: the board gets the
    // number when the callback runs.
    io_.tellResult(std::move(line), [this, id = job->id] { board_.mention(id); }, about);
}

Task<> JobReports::tellAnswer(JobPointer job) {
    // This may wait for the brain, so the state is looked at afterwards: the job can end in the
    // meantime, and then this line would come on top of that of tellResult() or tellFailure().
    const QString line =
        co_await resultLine(job, localized(", ma un comando gira ancora in background",
                                           ", but a command still runs in the background"));
    if (isActive(job->state)) // else its end has been told
        say(job, [line] { return line; });
}

Task<> JobReports::tellResult(JobPointer job) {
    // The notch is only closed if it shows this very run and the agent isn't asking for
    // permission, since the card for that has to stay in view.
    if (model_.notch().isExpanded() && model_.notch().page() == NotchPage::jobs &&
        model_.jobs().run() == job->run && !job->run->permission())
        model_.notch().scheduleCollapse(12s);
    const bool tellsChanges = Settings::shared().speakDiffSummary() && job->gitBase;
    // The diff and the worktree are read further down, so the job has to be wound up by then. If
    // neither will be mentioned, there is no wait.
    if (tellsChanges || job->worktree)
        co_await jobs_.woundUp(job);
    QString result = co_await resultLine(job, {});
    if (job->run->permission()) // the card asks, and a yes is for that
        result = result.remove(Offer::lastIn(result)).trimmed();
    question_.hear(result, job->id);
    // There is one question_ for all jobs, so each result sets the function anew, and an answer
    // goes to the job whose result was heard last. The outer onAnswer must be set by then: calling
    // an empty std::function throws.
    question_.onAnswer = [this, job](const QString &words) { onAnswer(job, words); };
    const auto line = [=] { // which may have been undone or merged by then
        // Read when the line is asked for and not when the job ends. If an undo has emptied the
        // diff by then, the files are no longer listed.
        const bool hasChanges = tellsChanges && job->diff && !job->diff->files.isEmpty();
        return result +
               (hasChanges ? ' ' + DiffSummary::spoken(*job->diff, userLanguage()) : QString()) +
               whereChangesAre(*job);
    };
    say(job, line, question_.isOpen() ? &question_ : nullptr);
}

// The parameters are copies because the coroutine outlives the caller's expression. The end goes
// before the colon: "Codex is done in orto, but a command still runs in the background: ...".
Task<QString> JobReports::resultLine(JobPointer job, QString end) {
    QString line = displayName(job->agent) + localized(" ha finito", " is done");
    if (job->project)
        line += localized(" su ", " in ") + job->project->name;
    line += end;

    const ReplyTranscript &transcript = job->run->transcript();
    if (const QString answer = shortAnswer(transcript); !answer.isEmpty())
        co_return line + ": " + answer;
    // The tail of the transcript is used, as the outcome is more likely to be there than at the
    // start.
    const QString words = lastCharacters(transcript.plainText(), 1200);
    if (!words.isEmpty()) {
        // The agent's text is fenced to keep it apart from the request. The limits of 80 tokens
        // and 5 seconds keep a slow brain from holding up the news for long.
        const auto summary = co_await brain_.line(
            {.request =
                 localized("Riassumi in una sola frase breve, da leggere ad alta voce, cosa ha "
                           "fatto o risposto questo agente. Solo la frase.",
                           "Summarise in one short sentence, to be read aloud, what this agent did "
                           "or answered. Only the sentence.") +
                 '\n' + fenced(words),
             .maxTokens = 80,
             .patience = 5s});
        // Without a summary the line still tells who is done and where, so a failing brain never
        // silences the end of a job.
        if (summary)
            co_return line + ": " + *summary;
    }
    co_return line + '.';
}

Task<> JobReports::tellFailure(JobPointer job, QString reason) {
    io_.earcon("Basso");
    if (job->worktree)
        co_await jobs_.woundUp(job);
    // The reason is cut to its first sentences, as an error message can be long. Whether it ends
    // in a full stop is open, which the function below takes into account.
    const QString line = displayName(job->agent) +
                         localized(" ha avuto un problema: ", " hit a problem: ") +
                         firstSentences(reason, 200);
    // A reason like "timeout" gets a full stop before the sentence on the worktree, "timeout."
    // gets no second one. With no worktree the line is left as it is.
    say(job, [=] {
        const QString rest = whereChangesAre(*job);
        const bool isOpen = !rest.isEmpty() && !line.endsWith('.');
        return line + (isOpen ? "." : "") + rest;
    });
}

DeedOutcome JobReports::speakStatus(const std::optional<QString> &project) {
    // A project that isn't found doesn't lead to an error: the status of all projects follows
    // instead.
    if (const auto named = ProjectRegistry::find(project.value_or(""), model_.jobs().projects())) {
        const QString line = status(*named);
        io_.speak(line, SpeechKind::status);
        return {line};
    }
    const auto pause = [](JobState state) {
        return state == JobState::waiting  ? localized(" (aspetta te)", " (waiting for you)")
               : state == JobState::queued ? localized(" (in coda)", " (queued)")
                                           : QString();
    };
    QStringList active;
    for (const JobPointer &job : jobs_.jobs())
        if (isActive(job->state))
            active += job->run->title() + pause(job->state);
    // A focused job that has ended takes precedence over active ones, even if several are running.
    const JobPointer focused = board_.focused();
    const bool isOver = focused && !isActive(focused->state); // "what has it done?"
    const JobPointer last = isOver ? focused : board_.newestActive();
    // Worked out before the terminals are added, so only the manager's jobs count. With one job
    // and two terminals the line speaks of 3 jobs, but the last words of the one job are still
    // told. Moved below the loop, this would be true and they would be left out.
    const bool isOneOfMany = !isOver && active.size() > 1;
    for (const JobBoard::Terminal &terminal : board_.terminals())
        if (isActive(terminal.state))
            active += terminal.run->title() + localized(" (nel terminale)", " (in the terminal)") +
                      pause(terminal.state);
    QString line = localized("Nessun lavoro in corso.", "Nothing is running.");
    if (!active.isEmpty()) {
        line = (active.size() == 1 ? localized("1 lavoro in corso: ", "1 job running: ")
                                   : QString::number(active.size()) +
                                         localized(" lavori in corso: ", " jobs running: ")) +
               active.join(", ") + '.';
        model_.notch().open(NotchPage::jobs);
    }
    if (last && !isOneOfMany)
        line += lastWords(*last, isOver ? last->run->title() : displayName(last->agent));
    // Only with neither an ended job in focus nor an active one are those of before the restart
    // mentioned.
    if (!last)
        line += stoppedWork();
    io_.speak(line, SpeechKind::status);
    return {line};
}

/// By the last end of Vebo, in one project or in all of them
QString JobReports::stoppedWork(const QString &project) const {
    QString told;
    for (const JobPointer &job : records_.stopped())
        if (project.isEmpty() || job->run->projectName() == project)
            told +=
                localized(" Fermato dal riavvio: %1 («%2»).", " Stopped by the restart: %1 (“%2”).")
                    .arg(job->run->title(), firstCharacters(job->prompt, 80));
    return told;
}

QString JobReports::status(const Project &project) const {
    QStringList lines;
    JobPointer last;
    // Jobs that have ended add no line but still become the last one, so their words can be told
    // when nothing is active in the project.
    for (const JobPointer &job : jobs_.jobs())
        if (job->project && job->project->path == project.path) {
            lines += activity(displayName(job->agent), job->state);
            last = job;
        }
    // Terminals are matched by the name of the project, jobs by its path.
    for (const JobBoard::Terminal &terminal : board_.terminals())
        if (terminal.run->projectName() == project.name)
            lines += activity(localized("Claude Code nel terminale", "Claude Code in the terminal"),
                              terminal.state);
    // When nothing is active, the last job of this run of Vebo is told of, and only without one
    // those stopped by the restart.
    if (lines.isEmpty())
        return localized("Su %1 non c'è niente in corso.", "Nothing is running in %1.")
                   .arg(project.name) +
               (last ? lastWords(*last, displayName(last->agent)) : stoppedWork(project.name));
    return localized("Su %1: %2.", "In %1: %2.").arg(project.name, lines.join(", "));
}

DeedOutcome JobReports::report(std::optional<int> id) const {
    // An unknown number is treated like none: both lead to the job in focus, which can be missing
    // too.
    JobPointer job = id ? board_.find(*id) : nullptr;
    if (!job)
        job = board_.focused();
    if (!job) {
        const QString none = localized("Da quando Vebo è partito non c'è stato nessun lavoro.",
                                       "There has been no job since Vebo started.") +
                             stoppedWork();
        return {none, none};
    }
    const QString answer = lastCharacters(job->run->transcript().plainText(), 1500);
    const auto &asked = job->run->permission();
    const QString question =
        asked ? RequestLines::announcement(displayName(job->agent), *asked, 0) : QString();
    const QString last = question.isEmpty() ? lastLine(*job) : question;
    // The first text is the full one, with request and reply; the second is a single line. An open
    // permission leads the details of the first and replaces the last line in the second, because
    // the agent can't go on without an answer to it.
    return {QString("#%1 ").arg(job->id) + job->run->title() + " · " + enumName(job->state) + '\n' +
                (question.isEmpty() ? "" : question + '\n') +
                localized("Richiesta: ", "Request: ") + job->prompt + '\n' +
                localized("Risposta: ", "Reply: ") + answer,
            last.isEmpty()
                ? localized("Non ha ancora scritto nulla.", "It hasn't written anything yet.")
                : last};
}

} // namespace vebo
