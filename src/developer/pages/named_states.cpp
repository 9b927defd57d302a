/*
 * Gathers the named states that the notch is pictured in. A state is a name and a function that
 * changes a model, and nothing happens until that function is called. namedStates joins the tables
 * of this file, a bare state for each page, tables from other files, and each mascot in each mood.
 * The small functions at the top serve several tables, so a change to listen shows among the
 * phases and the moods alike. Localized texts are picked when a set-up runs, so the language has
 * to be set before.
 */
#include "developer/pages/named_states.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "model/state/jobs_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"

namespace vebo {

namespace {

// Makes a new run at each call, so no two models share one whose status or permission is then
// changed.
std::shared_ptr<RunViewModel> run(AITarget agent) {
    return std::make_shared<RunViewModel>(agent, localized("sistema i test", "fix the tests"),
                                          localized("Orto", "Orchard"));
}

void listen(AppModel &model) {
    model.voice().setIsListening(true);
    model.voice().setTranscript(
        localized("metti un timer per la pasta", "set a timer for the pasta"));
    model.voice().meter()->setLevel(0.6F);
}

void think(AppModel &model) {
    model.brains().setActiveBrain(MascotBrain::local);
    model.voice().setIsThinking(true);
}

// Sets no flag for speaking: the active brain and the caption are all that this state consists of.
void speak(AppModel &model) {
    model.brains().setActiveBrain(MascotBrain::claude);
    model.voice().setSpeechCaption(
        localized("Il timer suona tra dieci minuti.", "Ten minutes, starting now."));
}

// setRun has to come first, as the permission is set on the run that the model then holds.
void ask(AppModel &model) {
    model.jobs().setRun(run(AITarget::claudeCode));
    model.jobs().setRunningCount(1);
    model.jobs().run()->setPermission(
        PermissionRequest{.id = "1", .toolName = "Bash", .summary = "npm test"});
}

void succeed(AppModel &model) {
    model.notch().setToast(
        Toast{.text = localized("Timer di 10 minuti", "10-minute timer"), .symbol = "timer"});
}

void fail(AppModel &model) {
    model.notch().setToast(Toast{
        .text = localized("Non trovo Foo", "Can't find Foo"), .symbol = "xmark", .isError = true});
}

void answer(AppModel &model) {
    model.stealth().setIsOn(true);
    model.stealth().setDetailsKey(localized("Alt+Maiusc+D", "Alt+Shift+D"));
    model.stealth().setBand(StealthBand{
        .question = localized("Che cos'è la mitosi?", "What is mitosis?"),
        .source = StealthBand::Source::call,
        .topic = localized("Biologia", "Biology"),
        .sourceName = "Zoom",
        .answer = localized(
            "La divisione di una cellula in due cellule uguali. • Profase • Metafase • Anafase",
            "A cell's division into two equal cells. • Prophase • Metaphase • Anaphase")});
}

// The functions run each time a state is shown, not when this table is built; phase-idle leaves
// the model as it was made.
const std::vector<NamedState> phases{
    {"phase-idle", [](AppModel &) {}},
    {"phase-hover", [](AppModel &model) { model.notch().setHovering(true); }},
    {"phase-listening", listen},
    {"phase-speaking", speak},
    {"phase-compact", think},
    {"phase-toast", succeed},
    {"phase-band", answer},
    {"phase-expanded", [](AppModel &model) { model.notch().open(NotchPage::home); }},
    {"phase-music", playSampleTrack},
};

/// What else the closed notch may show.
const std::vector<NamedState> wings{
    {"wings-jobs",
     [](AppModel &model) {
         // The count is set apart from the run: three jobs at work, with the details of one.
         model.jobs().setRun(run(AITarget::codex));
         model.jobs().setRunningCount(3);
     }},
    {"wings-asking", ask},
    {"wings-done",
     [](AppModel &model) {
         model.jobs().setRun(run(AITarget::gemini));
         model.jobs().run()->setStatus(RunViewModel::Status::done);
     }},
    {"wings-stopped",
     [](AppModel &model) {
         model.jobs().setRun(run(AITarget::codex));
         model.jobs().run()->noteInterruption();
     }},
    {"wings-failed",
     [](AppModel &model) {
         model.jobs().setRun(run(AITarget::claude));
         model.jobs().run()->setStatus(RunViewModel::Status::failed);
     }},
    {"wings-silent", [](AppModel &model) { model.stealth().setIsOn(true); }},
    {"wings-error", fail},
    {"wings-application",
     [](AppModel &model) {
         model.notch().setToast(Toast{localized("Apro Calcolatrice", "Opening Calculator"),
                                      "checkmark", "calculator.desktop"});
     }},
    {"wings-long-toast",
     [](AppModel &model) {
         model.notch().setToast(
             Toast{.text = localized("Ho trovato tre file con questo nome nei documenti",
                                     "I found three files of that name in your documents"),
                   .symbol = "doc.text"});
     }},
    {"wings-dictating",
     [](AppModel &model) {
         model.voice().setIsListening(true);
         model.voice().setTranscript(
             localized("Cara Anna, grazie della tua lettera. Qui piove da tre giorni e l'orto è un "
                       "lago, ma i pomodori stanno bene. Domani arriva Paolo con le assi nuove",
                       "Dear Anna, thank you for your letter. It has been raining for three days "
                       "and the garden is a lake, but the tomatoes are fine. Tomorrow Paul comes "
                       "with the new boards"));
     }},
    {"band-waiting",
     [](AppModel &model) {
         // Takes the full band back out and empties its answer, so that question, topic and source
         // stay. answer has to run first, as the next line dereferences the band it sets.
         answer(model);
         StealthBand band = *model.stealth().band();
         band.answer.clear();
         model.stealth().setBand(band);
     }},
};

/// What gives each mood; sleeping is the pet's alone.
const std::vector<NamedState> moods{
    {"idle", [](AppModel &model) { model.stealth().setIsOn(true); }},
    {"listening", listen},
    {"thinking", think},
    {"speaking", speak},
    {"waiting",
     [](AppModel &model) {
         // The waiting comes from a job's chip here, not from a run's permission as in ask.
         model.jobs().setJobChips({{.id = 1, .state = JobState::waiting}});
         model.jobs().setRunningCount(1);
     }},
    {"done", succeed},
    {"error", fail},
};

} // namespace

// Runs setUp before it opens the page, so shown wins over a page that setUp may have opened. The
// lambda copies both, since it outlives this call. For the page home and the name music, the state
// is called page-home-music.
NamedState pageState(NotchPage shown, const char *name, std::function<void(AppModel &)> setUp) {
    return {"page-" + enumName(shown) + "-" + name, [=](AppModel &model) {
                setUp(model);
                model.notch().open(shown);
            }};
}

std::vector<NamedState> namedStates() {
    std::vector<NamedState> states = phases;
    states.insert(states.end(), wings.begin(), wings.end());
    // Each page once more without any set-up; the name then ends after the page, as in page-home.
    for (const NotchPage page : enumValues<NotchPage>)
        states.push_back(
            {"page-" + enumName(page), [page](AppModel &model) { model.notch().open(page); }});
    // detailsStates isn't joined here: its states belong to another window, and pages_main goes
    // through them separately.
    for (const std::vector<NamedState> &more :
         {pageStates(), musicStates(), runStates(), settingsStates(), textStates(), agentStates(),
          sessionStates()})
        states.insert(states.end(), more.begin(), more.end());
    for (const MascotKind mascot : enumValues<MascotKind>) {
        for (const NamedState &mood : moods) {
            // Copies the mascot and the whole mood, so the state doesn't depend on the loops'
            // variables.
            states.push_back({"mascot-" + enumName(mascot) + "-" + mood.name, [=](AppModel &model) {
                                  // The mascot lives in the shared settings, not in the model, so
                                  // it outlasts this state. Whoever shows states one after another
                                  // has to set it anew before each, as show in pages_main does.
                                  Settings::shared().setMascot(mascot);
                                  mood.setUp(model);
                              }});
        }
    }
    return states;
}

} // namespace vebo
