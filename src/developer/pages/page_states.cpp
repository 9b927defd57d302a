/*
 * Sets up the model for pictures of the open notch's pages with something on them. The functions
 * build on each other: know gives the brains, recall and work add projects or jobs, and time,
 * crowd and run start from those, so a change to a lower one shows in the pictures that build on
 * it. pageStates pairs them with pages, and pageState opens the page once the set-up has run. Only
 * mute also changes the shared settings; the others stay within the model.
 */
#include "developer/pages/named_states.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"

namespace vebo {

namespace {

constexpr int day = 24 * 60 * 60;

// A negative number gives a time to come: secondsAgo(-539) is 8:59 from now. It reads the current
// time through Qt, not from the model's clock.
QDateTime secondsAgo(int seconds) {
    return QDateTime::currentDateTime().addSecs(-seconds);
}

void ask(AppModel &model) {
    model.notch().setReplyPrompt(
        localized("Per quando metto il promemoria?", "What time shall I set the reminder for?"));
}

// The text ends in a space, so that its two copies don't run together.
void askAtLength(AppModel &model) {
    model.notch().setReplyPrompt(
        localized("Ho trovato più di un documento con questo nome: uno nella cartella della "
                  "scuola, uno tra gli scaricati, uno sulla scrivania e uno in un archivio "
                  "dell'anno scorso. ",
                  "I found more than one document of that name: one in the folder of the school, "
                  "one among the downloads, one on the desktop and one in an archive of last "
                  "year. ")
            .repeated(2));
}

// The badge is ready-made text that nothing here derives from the brains, so it and the upper
// brain are set side by side and have to agree.
void know(AppModel &model) {
    model.brains().setBrainBadge("Claude · Codex · 2 " + localized("gratis", "free"));
    model.brains().setHasUpperBrain(true);
}

void recall(AppModel &model) {
    know(model);
    const SessionSummary claude{.target = AITarget::claudeCode};
    const SessionSummary codex{.target = AITarget::codex};
    const QString orchard = localized("Orto", "Orchard");
    model.jobs().setProjects({{.name = orchard,
                               .path = "/home/anna/orto",
                               .sessions = {claude, codex},
                               .lastActivity = secondsAgo(200)},
                              {.name = "website",
                               .path = "/home/anna/website",
                               .sessions = {codex},
                               .lastActivity = secondsAgo(3 * day)}});
    // The focus goes by name, so it takes the same localized string as the first project.
    model.jobs().setFocusProject(orchard);
}

void time(AppModel &model) {
    recall(model);
    // Three ways to show the time left: 539 s with a label, an alarm tomorrow at 7:05, and 4000 s,
    // which is 1:06:40, without a label.
    model.everyday().setTimers(
        {{.id = 1, .label = "pasta", .fireDate = secondsAgo(-539)},
         {.id = 2,
          .kind = VeboTimer::Kind::alarm,
          .fireDate = QDateTime(QDate::currentDate().addDays(1), QTime(7, 5))},
         {.id = 3, .fireDate = secondsAgo(-4000)}});
}

void work(AppModel &model) {
    know(model);
    // One chip for each of five job states. Only the first is focused, and the external one has a
    // negative id, apart from the others.
    model.jobs().setJobChips(
        {{.id = 1,
          .agent = AITarget::claudeCode,
          .project = localized("Orto", "Orchard"),
          .state = JobState::running,
          .focused = true},
         {.id = 2, .agent = AITarget::codex, .state = JobState::waiting},
         {.id = 3, .agent = AITarget::gemini, .project = "website", .state = JobState::queued},
         {.id = 4, .agent = AITarget::codex, .state = JobState::done},
         {.id = -1,
          .agent = AITarget::claudeCode,
          .project = "notes",
          .state = JobState::failed,
          .external = true}});
    // Set by hand to match the one chip above in the state running; it isn't computed from the
    // chips.
    model.jobs().setRunningCount(1);
}

// Doesn't start from know, since its badge would contradict the one here, which has only the local
// brain.
void sleep(AppModel &model) {
    model.voice().setMicSleep(
        localized("Microfono chiuso: schermo spento", "Mic closed: display asleep"));
    model.brains().setBrainBadge(localized("Solo locale · configura", "Local only · set up"));
}

void overhear(AppModel &model) {
    model.stealth().setIsOn(true);
}

void mute(AppModel &model) {
    recall(model);
    // These settings are shared by the whole process and outlast the model. The next state would
    // start from them if show in pages_main didn't set both back before each set-up.
    Settings::shared().setWakeWordEnabled(false);
    Settings::shared().setFullAuto(true);
}

void listen(AppModel &model) {
    know(model);
    model.voice().setIsListening(true);
}

void think(AppModel &model) {
    know(model);
    model.brains().setActiveBrain(MascotBrain::gemini);
    model.voice().setIsThinking(true);
}

// Several lines with a numbered list, given as the voice's last answer and not as the text of the
// result page.
void answer(AppModel &model) {
    know(model);
    model.voice().setLastAnswer(
        localized("Per la pasta al pomodoro:\n\n1. Scalda l'olio con l'aglio.\n2. Aggiungi i "
                  "pomodori e cuoci dieci minuti.\n3. Scola la pasta e saltala nel sugo.",
                  "For pasta with tomatoes:\n\n1. Warm the oil with the garlic.\n2. Add the "
                  "tomatoes and cook for ten minutes.\n3. Drain the pasta and toss it in the "
                  "sauce."));
}

/// A timer rings, and a reminder waits until it has been seen.
void notify(AppModel &model) {
    time(model);
    model.everyday().setResultText("…");
    // Nothing here dismisses the reminder before the timer's notice is raised, so the order of the
    // two calls is what makes it the one that waits.
    model.notch().showNotice(
        {localized("Promemoria: chiama Marco.", "Reminder: call Marco."), "checklist"});
    model.notch().showNotice({localized("Tempo scaduto: pasta.", "Time's up: pasta."), "timer"});
}

/// More than the page's own height, and than its width.
void crowd(AppModel &model) {
    work(model);
    QList<VeboTimer> timers;
    // id 0 gives secondsAgo(5), so 5 s past; id 1 gives secondsAgo(-395), so 395 s ahead; id 6 is
    // 2395 s ahead, almost 40 minutes.
    for (int id = 0; id < 7; ++id) // the first is overdue
        timers += {.id = id, .label = "pasta", .fireDate = secondsAgo(5 - 400 * id)};
    model.everyday().setTimers(timers);
}

// Adds a run to the chips that work has set, so that the page has both at once.
void run(AppModel &model) {
    work(model);
    model.jobs().setRun(std::make_shared<RunViewModel>(AITarget::claudeCode,
                                                       localized("sistema i test", "fix the tests"),
                                                       localized("Orto", "Orchard")));
}

void find(AppModel &model) {
    const QString folder = "/home/anna/Documents/";
    // Four cases for a row: a plain file, one in a subfolder, one without a date, and a name of 17
    // × 9 = 153 characters. The name is given apart from the path and needn't match it.
    model.everyday().setFileResults(
        {{folder + "report.pdf", "report.pdf", secondsAgo(3000)},
         {folder + "2025/report-final.odt", "report-final.odt", secondsAgo(9 * day)},
         {"/home/anna/Pictures/report.png", "report.png", std::nullopt},
         {folder + "a", QString("a very long name ").repeated(9), secondsAgo(80)}});
}

void findMany(AppModel &model) {
    find(model);
    // Doubles the list that find has just set, from four rows to eight.
    model.everyday().setFileResults(model.everyday().fileResults() +
                                    model.everyday().fileResults());
}

void translate(AppModel &model) {
    model.everyday().setResultText(localized(
        "Cara Anna,\n\ngrazie della tua lettera. Qui piove da tre giorni e l'orto è un lago, ma i "
        "pomodori stanno bene.",
        "Dear Anna,\n\nthank you for your letter. It has been raining for three days and the "
        "garden is a lake, but the tomatoes are fine."));
    model.everyday().setResultCanInsert(true);
}

void copyResult(AppModel &model) {
    translate(model);
    model.notch().setToast(Toast{.text = localized("Copiato", "Copied"), .symbol = "doc.on.doc"});
}

void answerWithCode(AppModel &model) {
    model.everyday().setResultText(
        localized("Usa questo comando:\n\n```bash\ngit reset --soft HEAD~1\n```\n\nPoi:\n\n"
                  "- le modifiche restano\n- il commit sparisce",
                  "Use this command:\n\n```bash\ngit reset --soft HEAD~1\n```\n\nThen:\n\n"
                  "- your changes stay\n- the commit is gone"));
    // The fence and the list in the text need this; translate doesn't set it, as its text is
    // plain.
    model.everyday().setResultIsMarkdown(true);
}

void summarize(AppModel &model) {
    translate(model);
    // Reads the translation back from the model, so translate has to run first. The added blank
    // line keeps the nine copies apart.
    model.everyday().setResultText((model.everyday().resultText() + "\n\n").repeated(9));
    // Takes back what translate has switched on, so that this state differs from the translation
    // in more than its length.
    model.everyday().setResultCanInsert(false);
}

void change(AppModel &model) {
    using enum DiffLine::Kind;
    // The kind is given beside each text, not read from its first sign, so the two have to agree.
    // The second added line is far longer than the others, to try the page's width.
    const std::vector<std::pair<DiffLine::Kind, const char *>> lines{
        {header, "diff --git a/src/garden.cpp b/src/garden.cpp"},
        {header, "--- a/src/garden.cpp"},
        {header, "+++ b/src/garden.cpp"},
        {hunk, "@@ -12,7 +12,9 @@ void Garden::water()"},
        {context, "     for (Bed &bed : beds_)"},
        {removed, "-        bed.water(10);"},
        {added, "+        if (!bed.isWet())"},
        {added, "+            bed.water(std::min(tank_.level() / beds_.size(), bed.thirst()), "
                "Duration::minutes(10));"},
        {context, ""},
        {context, "     tank_.close();"},
        {context, "…"}};
    QList<DiffLine> diff;
    // The first field is the line's place, taken before the line is appended: 0 for the first, 10
    // for the last of the eleven.
    for (const auto &[kind, text] : lines)
        diff += {int(diff.size()), kind, text};
    model.jobs().setDiffLines(diff);
    model.jobs().setDiffTitle(localized("Modifiche · Orto", "Changes · Orchard"));
}

void changeMuch(AppModel &model) {
    change(model);
    // Three copies of the eleven lines make 33, under the title that change has set.
    model.jobs().setDiffLines(model.jobs().diffLines() + model.jobs().diffLines() +
                              model.jobs().diffLines());
}

} // namespace

// Page and word together make a state's name, so the words within one page have to differ. One
// set-up may serve several pages: work is shown both on home and on jobs.
std::vector<NamedState> pageStates() {
    using enum NotchPage;
    return {
        pageState(reply, "asked", ask),
        pageState(reply, "long", askAtLength),
        pageState(home, "projects", recall),
        pageState(home, "timers", time),
        pageState(home, "notices", notify),
        pageState(home, "jobs", work),
        pageState(home, "asleep", sleep),
        pageState(home, "muted", mute),
        pageState(home, "stealth", overhear),
        pageState(home, "listening", listen),
        pageState(home, "thinking", think),
        pageState(home, "answer", answer),
        pageState(home, "crowded", crowd),
        pageState(jobs, "run", run),
        pageState(jobs, "chips", work),
        pageState(files, "found", find),
        pageState(files, "many", findMany),
        pageState(result, "translation", translate),
        pageState(result, "copied", copyResult),
        pageState(result, "summary", summarize),
        pageState(result, "code", answerWithCode),
        pageState(diff, "changes", change),
        pageState(diff, "long", changeMuch),
    };
}

} // namespace vebo
