/*
 * Builds the home page from the model and sends its taps on. A refresh makes the title, the rows
 * and the suggestions anew. The count of active jobs runs through them: it sets the headline,
 * hides the projects and goes into the choice of suggestions. Taps steer the notch or reach the
 * actions through ask().
 */
#include "ui/pages/home_view_model.h"

#include <algorithm>

#include "language/calendar_formatting.h"
#include "model/jobs/session_actions.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "ui/kit/colors.h"
#include "ui/pages/jobs_view_model.h"

namespace vebo {

static int activeJobs(const AppModel &model) {
    return int(std::ranges::count_if(model.jobs().jobChips(), isActive, &JobChip::state));
}

// The first match wins: listening hides thinking, and both hide the number of jobs.
static QString headline(const AppModel &model) {
    if (model.voice().isListening())
        return localized("Ti ascolto…", "Listening…");
    if (model.voice().isThinking())
        return localized("Ci penso…", "Thinking…");
    const int jobs = activeJobs(model);
    if (jobs == 1)
        return localized("Un agente al lavoro", "One agent at work");
    if (jobs > 1)
        return localized("%1 agenti al lavoro", "%1 agents at work").arg(jobs);
    return localized("Pronto", "Ready");
}

// Stealth is told first, even with the wake word off, unless the mic is asleep. With the wake word
// on, the text of micSleep() takes the place of the usual hint.
static QString microphone(const AppModel &model, bool wakeWord) {
    if (model.stealth().isOn() && !model.voice().micSleep())
        return localized("Modalità stealth: ascolto in silenzio",
                         "Stealth mode: listening silently");
    if (!wakeWord && model.voice().hotKeyLabel().isEmpty())
        return localized("Microfono spento", "Mic off");
    if (!wakeWord)
        return localized("Microfono spento · premi ", "Mic off · press ") +
               model.voice().hotKeyLabel();
    return model.voice().micSleep().value_or(localized(
        "Ascolto «Ehi Vebo» · tocca per spegnere", "Listening for “Hey Vebo” · tap to turn off"));
}

static QList<HomeSuggestion> homeSuggestions(const AppModel &model) {
    return HomeSuggestions::pick({.hour = model.clock().now().time().hour(),
                                  .running = activeJobs(model),
                                  .hasUpperBrain = model.brains().hasUpperBrain(),
                                  .briefedToday = model.everyday().briefedToday(),
                                  .hasText = !model.everyday().resultText().isEmpty()},
                                 userLanguage());
}

HomeTitle homeTitle(const AppModel &model) {
    const bool wakeWord = Settings::shared().wakeWordEnabled();
    // The symbol goes by the wake word alone, the colour by sleep as well: a sleeping mic keeps
    // "mic.fill" but is no longer orange.
    return {
        .headline = headline(model),
        .microphoneSymbol = wakeWord ? "mic.fill" : "mic.slash.fill",
        .microphoneColor =
            wakeWord && !model.voice().micSleep() ? QColor(Colors::orange) : Colors::white(0.5),
        .microphone = microphone(model, wakeWord),
    };
}

QList<Row> timerRows(const QList<VeboTimer> &timers) {
    QList<Row> rows;
    for (const VeboTimer &timer : timers) {
        const bool isAlarm = timer.kind == VeboTimer::Kind::alarm;
        const QTime time = timer.fireDate.toLocalTime().time();
        // An alarm brings its local time as text. For a timer "time" is empty, and the view has
        // "end" to count down to.
        rows += {.name = QString::number(timer.id),
                 .shows = {{"id", timer.id},
                           {"symbol", isAlarm ? "alarm.fill" : "timer"},
                           // A timer counts down to its end.
                           {"time", isAlarm ? CalendarFormatting::time(time) : QString()},
                           {"end", timer.fireDate},
                           {"label", timer.label.value_or(QString())}}};
    }
    return rows;
}

QList<JobChip> homeJobs(const AppModel &model) {
    QList<JobChip> jobs;
    std::ranges::copy_if(model.jobs().jobChips(), std::back_inserter(jobs), isActive,
                         &JobChip::state);
    // first() must not be asked for more than the list holds, hence the min: two jobs give two,
    // five give three.
    return jobs.first(std::min<qsizetype>(jobs.size(), 3));
}

QList<Row> homeProjects(const AppModel &model) {
    QList<Row> rows;
    if (activeJobs(model) > 0)
        return rows;
    // Two projects are shown, or one if timers need room as well; mid() copes with a shorter list.
    const qsizetype most = model.everyday().timers().isEmpty() ? 2 : 1;
    for (const Project &project : model.jobs().projects().mid(0, most)) {
        QStringList agents; // that have worked on it
        // The loop goes over the agents and not the sessions, so each mark comes once, in the
        // order of enumValues: three sessions by two agents give two marks.
        for (const AITarget agent : enumValues<AITarget>)
            if (std::ranges::count(project.sessions, agent, &SessionSummary::target) > 0)
                agents += agentEntry(agent).symbol;
        rows += {.name = project.path,
                 .shows = {{"name", project.name},
                           {"path", project.path},
                           {"agents", agents},
                           {"isFocused", model.jobs().focusProject() == project.name},
                           {"lastActivity", project.lastActivity}}};
    }
    return rows;
}

HomeViewModel::HomeViewModel() {
    // The notch settles when a timer or a job goes from its list; the projects don't call for it.
    for (const RowList *list : {timers_, jobs_})
        connect(list, &RowList::rowsRemoved, this, [this] { model().notch().settle(); });
}

ModelParts HomeViewModel::parts() const {
    return {&model().notch(),  &model().voice(),    &model().jobs(),
            &model().brains(), &model().everyday(), &model().stealth()};
}

void HomeViewModel::refresh() {
    setTitle(homeTitle(model()));
    timers_->assign(timerRows(model().everyday().timers()));
    jobs_->assign(jobRows(homeJobs(model())));
    projects_->assign(homeProjects(model()));
    setSuggestions(toList(homeSuggestions(model())));
}

void HomeViewModel::tapJob(int id) {
    ask(&NotchActions::focusJob, id);
    model().notch().navigate(NotchPage::jobs);
}

// The focus goes by the project's name, the history by its path, so the row has to hand over both.
void HomeViewModel::tapProject(const QString &name, const QString &path) {
    ask(&NotchActions::focusProject, name);
    ask(&SessionActions::openHistory, path);
}

void HomeViewModel::tapSuggestion(int row) {
    // For a row outside the list, value() gives a default suggestion without an utterance, which
    // leads to the AI page like any other empty one.
    const QString utterance = suggestions().value(row).value<HomeSuggestion>().utterance;
    if (utterance.isEmpty()) {
        model().notch().navigate(NotchPage::ai);
    } else if (utterance.endsWith("…")) {
        // The "…" is a single QChar, so chopped(1) takes off just that: "Remind me to…" is passed
        // on as "Remind me to".
        ask(&NotchActions::talkOn, utterance.chopped(1)); // the user ends the sentence
    } else {
        // A whole sentence needs nothing more from the user, so the notch closes before the
        // utterance is handled.
        model().notch().collapse();
        ask(&NotchActions::handleUtterance, utterance);
    }
}

} // namespace vebo
