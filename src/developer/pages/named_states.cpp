#include "developer/pages/named_states.h"

#include "base/text.h"
#include "developer/pages/agent_states.h"
#include "developer/pages/music_states.h"
#include "developer/pages/page_states.h"
#include "developer/pages/run_states.h"
#include "developer/pages/session_states.h"
#include "developer/pages/settings_states.h"
#include "developer/pages/text_states.h"
#include "model/settings.h"

namespace vebo {

namespace {

std::shared_ptr<RunViewModel> run(AITarget agent) {
    return std::make_shared<RunViewModel>(agent, localized("sistema i test", "fix the tests"),
                                          localized("Orto", "Orchard"));
}

void listen(AppModel &model) {
    model.setIsListening(true);
    model.setTranscript(localized("metti un timer per la pasta", "set a timer for the pasta"));
    model.meter()->setLevel(0.6F);
}

void think(AppModel &model) {
    model.setActiveBrain(MascotBrain::local);
    model.setIsThinking(true);
}

void speak(AppModel &model) {
    model.setActiveBrain(MascotBrain::claude);
    model.setSpeechCaption(
        localized("Il timer suona tra dieci minuti.", "Ten minutes, starting now."));
}

void ask(AppModel &model) {
    model.setRun(run(AITarget::claudeCode));
    model.setRunningCount(1);
    model.run()->setPermission(
        PermissionRequest{.id = "1", .toolName = "Bash", .summary = "npm test"});
}

void succeed(AppModel &model) {
    model.setToast(
        Toast{.text = localized("Timer di 10 minuti", "10-minute timer"), .symbol = "timer"});
}

void fail(AppModel &model) {
    model.setToast(Toast{
        .text = localized("Non trovo Foo", "Can't find Foo"), .symbol = "xmark", .isError = true});
}

void answer(AppModel &model) {
    model.setStealth(true);
    model.setBand(StealthBand{
        .question = localized("Che cos'è la mitosi?", "What is mitosis?"),
        .source = StealthBand::Source::call,
        .topic = localized("Biologia", "Biology"),
        .sourceName = "Zoom",
        .answer = localized(
            "La divisione di una cellula in due cellule uguali. • Profase • Metafase • Anafase",
            "A cell's division into two equal cells. • Prophase • Metaphase • Anaphase")});
}

const std::vector<NamedState> phases{
    {"phase-idle", [](AppModel &) {}},
    {"phase-hover", [](AppModel &model) { model.setHovering(true); }},
    {"phase-listening", listen},
    {"phase-speaking", speak},
    {"phase-compact", think},
    {"phase-toast", succeed},
    {"phase-band", answer},
    {"phase-expanded", [](AppModel &model) { model.open(NotchPage::home); }},
    {"phase-music", playSampleTrack},
};

/// What else the closed notch may show.
const std::vector<NamedState> wings{
    {"wings-jobs",
     [](AppModel &model) {
         model.setRun(run(AITarget::codex));
         model.setRunningCount(3);
     }},
    {"wings-asking", ask},
    {"wings-done",
     [](AppModel &model) {
         model.setRun(run(AITarget::gemini));
         model.run()->setStatus(RunViewModel::Status::done);
     }},
    {"wings-failed",
     [](AppModel &model) {
         model.setRun(run(AITarget::claude));
         model.run()->setStatus(RunViewModel::Status::failed);
     }},
    {"wings-silent", [](AppModel &model) { model.setStealth(true); }},
    {"wings-error", fail},
    {"wings-application",
     [](AppModel &model) {
         model.setToast(Toast{localized("Apro Calcolatrice", "Opening Calculator"), "checkmark",
                              "calculator.desktop"});
     }},
    {"wings-long-toast",
     [](AppModel &model) {
         model.setToast(
             Toast{.text = localized("Ho trovato tre file con questo nome nei documenti",
                                     "I found three files of that name in your documents"),
                   .symbol = "doc.text"});
     }},
    {"wings-dictating",
     [](AppModel &model) {
         model.setIsListening(true);
         model.setTranscript(
             localized("Cara Anna, grazie della tua lettera. Qui piove da tre giorni e l'orto è un "
                       "lago, ma i pomodori stanno bene. Domani arriva Paolo con le assi nuove",
                       "Dear Anna, thank you for your letter. It has been raining for three days "
                       "and the garden is a lake, but the tomatoes are fine. Tomorrow Paul comes "
                       "with the new boards"));
     }},
    {"band-waiting",
     [](AppModel &model) {
         answer(model);
         StealthBand band = *model.band();
         band.answer.clear();
         model.setBand(band);
     }},
};

/// What gives each mood; sleeping is the pet's alone.
const std::vector<NamedState> moods{
    {"idle", [](AppModel &model) { model.setStealth(true); }},
    {"listening", listen},
    {"thinking", think},
    {"speaking", speak},
    {"waiting",
     [](AppModel &model) {
         model.setJobChips({{.id = 1, .state = JobState::waiting}});
         model.setRunningCount(1);
     }},
    {"done", succeed},
    {"error", fail},
};

} // namespace

NamedState pageState(NotchPage shown, const char *name, std::function<void(AppModel &)> setUp) {
    return {"page-" + enumName(shown) + "-" + name, [=](AppModel &model) {
                setUp(model);
                model.open(shown);
            }};
}

std::vector<NamedState> namedStates() {
    std::vector<NamedState> states = phases;
    states.insert(states.end(), wings.begin(), wings.end());
    for (const NotchPage page : enumValues<NotchPage>)
        states.push_back({"page-" + enumName(page), [page](AppModel &model) { model.open(page); }});
    for (const std::vector<NamedState> &more :
         {pageStates(), musicStates(), runStates(), settingsStates(), textStates(), agentStates(),
          sessionStates()})
        states.insert(states.end(), more.begin(), more.end());
    for (const MascotKind mascot : enumValues<MascotKind>) {
        for (const NamedState &mood : moods) {
            states.push_back({"mascot-" + enumName(mascot) + "-" + mood.name, [=](AppModel &model) {
                                  Settings::shared().setMascot(mascot);
                                  mood.setUp(model);
                              }});
        }
    }
    return states;
}

} // namespace vebo
