/*
 * Brings the settings, the set-up card and the steps of the first launch into chosen conditions
 * without a server, a key or a microphone. Most helpers write straight into the model; brains()
 * and card() instead return a function that does so, with their arguments kept inside. pageState()
 * ties such a function to a page and a name, and step() adds the number of the onboarding step.
 * Helpers also build on each other, as a failed download starts from a missing model.
 */
#include "developer/pages/named_states.h"

#include "brains/local/prepare_local_brain.h"
#include "brains/online/brain_rows.h"
#include "model/notch/notch.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/setup_state.h"
#include "model/state/voice_state.h"

namespace vebo {

namespace {

using Local = LocalBrainStatus::State;
using SetUp = std::function<void(AppModel &)>;

// Describes the local brain by `local` and, during a download, by the fraction pulled so far;
// without one, the fraction in the model is cleared. The online brains are the same in each state.
SetUp brains(Local local, std::optional<double> pulled = {}) {
    return [=](AppModel &model) {
        using enum BrainStatus::State;
        BrainStatuses statuses{.claude = {ready}, .codex = {signedOut}};
        // Providers that need no key count as ready and the others as missing. Groq is set after
        // the loop, which would otherwise overwrite its invalid key.
        for (const ProviderEntry &entry : ProviderCatalog::all())
            statuses.free[entry.id] = {entry.setup == SetupEase::keyless ? ready : missing};
        statuses.free["groq"] = {invalidKey};
        // The state has to be stored first: the status line is worked out from it, and the rows
        // further down are read from both.
        model.brains().setBrainState({local, Settings::usualBrainModel});
        model.brains().setBrainReady(local == Local::ready);
        model.brains().setBrainStatus(localBrainLine(model.brains().brainState()));
        if (local == Local::ready)
            model.brains().setBrainModels({"gemma3:1b", Settings::usualBrainModel});
        model.brains().setPullFraction(pulled);
        model.brains().setBrainRows(BrainRows::rows(statuses, model.brains().brainState(),
                                                    model.brains().brainStatus(), userLanguage()));
    };
}

// The provider must be in the catalog, since the entry found is dereferenced. Just the pointer to
// its name is kept, so the name has to outlive the returned function, as a string literal does.
SetUp card(const char *provider, SetupCard::State state, Text status) {
    return [=](AppModel &model) {
        const ProviderEntry &entry = *ProviderCatalog::entry(provider);
        model.setup().setSetupCard(SetupCard{entry.name, localized(entry.steps), entry.keyHint,
                                             localized(status), state, 2, 11, entry.accountSteps});
    };
}

// One short fact and one of three sentences, so that a line that wraps stands below one that
// doesn't.
void remember(AppModel &model) {
    model.everyday().setFacts(
        {{.text = localized("ho parcheggiato al piano -2", "I parked on level -2")},
         {.text = localized("la nonna compie gli anni il 3 maggio e le piacciono i tulipani. ",
                            "grandma's birthday is on 3 May, and she likes tulips. ")
                      .repeated(3)}});
}

// The language codes follow the language of the app, and the label of the system's voice is the
// name of the first voice in the list.
void haveVoices(AppModel &model) {
    model.voice().setVoices({{"anna", "Anna", localized("it_IT", "en_US")},
                             {"luca", "Luca", localized("it_IT", "en_GB")}});
    model.voice().setSystemVoiceLabel("Anna");
}

void haveUpdate(AppModel &model) {
    model.setup().setUpdate(UpdateInfo{.version = "1.2"});
}

void knowVoice(AppModel &model) {
    model.voice().setVoiceProfileStatus(localized("Pronta · 12 campioni", "Ready · 12 samples"));
    model.everyday().setOutgoing({"12:04 · quick · free/groq/openai/gpt-oss-20b · 9 KB"});
}

// Calibrating starts from a profile that is ready, so the old status and the outgoing line stay in
// the model meanwhile.
void calibrate(AppModel &model) {
    knowVoice(model);
    model.voice().setCalibratingVoice(true);
}

// The model is still missing and no fraction is set, so the failure shows in the toast and not as
// a download that stands still.
void failToDownload(AppModel &model) {
    brains(Local::missingModel)(model);
    model.notch().setToast(Toast{.text = localized("Download non riuscito", "Download failed"),
                                 .symbol = "xmark",
                                 .isError = true});
}

void understandNobody(AppModel &model) {
    model.voice().setMicSleep(localized("Qui non posso ascoltare · tocca la tastiera in basso per "
                                        "scrivere",
                                        "I can't listen here · tap the keyboard below to type"));
}

// The set-up runs before the step is chosen, and by default does nothing. Several states may share
// a number: step 2 is shown while checking, without a server, at 42.7 percent of a download, after
// a failure and when ready, and just the name and the set-up tell these apart.
NamedState step(int number, const char *name, const SetUp &setUp = [](AppModel &) {}) {
    return pageState(NotchPage::onboarding, name, [=](AppModel &model) {
        setUp(model);
        model.setup().setOnboardingStep(number);
    });
}

} // namespace

std::vector<NamedState> settingsStates() {
    using enum NotchPage;
    using Card = SetupCard::State;
    return {
        pageState(ai, "brains", brains(Local::ready)),
        pageState(ai, "others-server", brains(Local::othersServer)),
        pageState(voice, "voices", haveVoices),
        pageState(general, "update", haveUpdate),
        pageState(memory, "facts", remember),
        pageState(privacy, "calibrated", knowVoice),
        pageState(privacy, "calibrating", calibrate),
        pageState(setup, "waiting",
                  card("gemini", Card::waiting,
                       {"Aspetto che copi la chiave…", "Waiting for you to copy the key…"})),
        pageState(
            setup, "testing",
            card("groq", Card::testing, {"Provo la chiave di Groq…", "Testing the Groq key…"})),
        pageState(setup, "connected",
                  card("groq", Card::ok, {"Groq collegato ✓", "Groq connected ✓"})),
        pageState(setup, "steps",
                  card("nararouter", Card::failed,
                       {"Quella chiave non funziona", "That key doesn't work"})),
        step(1, "permissions"),
        step(2, "checking"),
        step(2, "no-server", brains(Local::noOllama)),
        step(2, "downloading", brains(Local::missingModel, 0.427)),
        step(2, "failed", failToDownload),
        step(2, "ready", brains(Local::ready)),
        step(3, "brains", brains(Local::noOllama)),
        step(4, "try"),
        step(0, "typing", understandNobody),
        step(4, "try-typing", understandNobody),
    };
}

} // namespace vebo
