/*
 * Turns the model's current state into the rows of the first-launch pages. One function builds the
 * rows of each step; `onboardingPage` picks one by the step number in the setup state and adds the
 * progress above and the navigation below. No state is kept here: each call reads the model and
 * the shared settings again, so the sentences follow the microphone, the brains and the
 * permissions as they are. Taps are passed on as wishes for `SettingsActions` or `NotchActions`,
 * and a new step shows up once the setup state holds it.
 */
#include "model/notch_actions.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "model/settings_actions.h"
#include "model/state/brains_state.h"
#include "model/state/setup_state.h"
#include "model/state/voice_state.h"
#include "platform/desktop_limits.h"
#include "ui/settings/settings_pages.h"

namespace vebo {

using namespace Rows;

namespace {

Row lead(const Text &sentence) {
    return text("onboarding.lead", {localized(sentence), 12.5, 1, QFont::DemiBold});
}

// Marks something unmet with the sign of `readiness(false)`. Unlike `lead`, it takes a sentence
// that is already in the user's language, because `micSleep` hands over a finished one.
Row lack(const QString &name, const QString &sentence) {
    return line({.name = name, .sign = readiness(false), .title = {sentence, 11.5}});
}

/// How a request reaches Vebo here.
QString howToAsk(const VoiceState &voice) {
    // The label may be empty. Then `%1` is replaced by nothing and the sentence simply closes;
    // with a label such as F9 it becomes “say “Hey Vebo” or press F9.”
    const QString key = voice.hotKeyLabel();
    // A value in `micSleep` means that speaking won't work now, so the advice turns to typing. The
    // hot key is mentioned either way.
    if (voice.micSleep())
        return localized("tocca il simbolo della tastiera%1 e scrivimi.",
                         "tap the keyboard symbol%1 and type.")
            .arg(key.isEmpty() ? key : localized(" o premi ", " or press ") + key);
    return localized("di' «Ehi Vebo»%1.", "say “Hey Vebo”%1.")
        .arg(key.isEmpty() ? key : localized(" o premi ", " or press ") + key);
}

QString whatHappensNow(const AppModel &model) {
    const QString questions =
        localized("Le domande a cui non so rispondere da solo vanno a modelli online.",
                  "Questions that I can't answer by myself go to online models.");
    // The sentence about the open microphone may only appear when it is true: the wake word has to
    // be on and the microphone awake. Otherwise the user reads just the part about online models.
    if (!Settings::shared().wakeWordEnabled() || model.voice().micSleep())
        return questions;
    return localized("Il microfono è aperto da ora, per sentire il mio nome: la tua voce resta su "
                     "questo computer. ",
                     "The microphone is open from now on, to hear my name: your voice stays on "
                     "this computer. ") +
           questions;
}

QList<Row> welcome(const PageState &page) {
    return {heading("onboarding.greeting", localized("Ciao, sono Vebo", "Hi, I'm Vebo"), 18),
            text("onboarding.welcome",
                 {localized("Vivo quassù, al centro dello schermo: ",
                            "I live up here, in the middle of the screen: ") +
                      howToAsk(page.model.voice()) +
                      localized(" In che lingua parliamo?", " Which language do we speak?"),
                  12.5}),
            languageChoice(), text("onboarding.truth", {whatHappensNow(page.model), 11.5, 0.6})};
}

QList<Row> grants(const PageState &page) {
    return {lead({"Mi servono i primi tre permessi; gli altri quando una funzione li usa.",
                  "I need the first three permissions, and the others when a feature uses them."}),
            permissions(page.model)};
}

QList<Row> localBrain(const PageState &page) {
    // The lead depends only on whether the model is ready. A ready or a starting model adds one
    // line of its own; in the other states the lead is followed directly by the remedy.
    const LocalBrainStatus &status = page.model.brains().brainState();
    const bool isReady = status.state == LocalBrainStatus::State::ready;
    QList<Row> rows{
        isReady
            ? lead({"Un modello gira sul tuo computer: risponde quando quelli online non possono.",
                    "A model runs on your computer: it answers when the online ones can't."})
            : lead({"Rispondo con modelli online. Con uno sul tuo computer lo faccio anche senza "
                    "rete.",
                    "I answer with online models. With one on your computer I can do without "
                    "the network."})};
    if (isReady)
        rows += line({.name = "local.ready",
                      .sign = {Sign::Kind::symbol, Colors::green, "checkmark.circle.fill"},
                      .title = {status.model + localized(" pronto sul tuo computer",
                                                         " ready on your computer"),
                                12.5, 1, QFont::DemiBold}});
    if (status.state == LocalBrainStatus::State::starting)
        rows += line({.name = "local.checking",
                      .sign = {Sign::Kind::spinner},
                      .title = {localized("Controllo…", "Checking…"), 12, 1}});
    // Added in every state without a check, since the list is empty when nothing is lacking.
    return rows + localModelRemedy(page.model);
}

QList<Row> onlineBrains(const PageState &page) {
    return QList{page.model.brains().hasUpperBrain()
                     ? lead({"I modelli in verde ti rispondono già. Per le cose difficili collega "
                             "Claude o Codex.",
                             "The green models answer you already. For hard things connect "
                             "Claude or Codex."})
                     : lead({"Per le cose difficili uso Claude o Codex se li hai; altrimenti "
                             "aggiungi un modello gratuito.",
                             "For hard things I use Claude or Codex if you have them; otherwise "
                             "add a free model."})} +
           brainsPanel(page);
}

bool takesPictures(const QString &brain) {
    const ProviderEntry *const provider = ProviderCatalog::entry(brain);
    // A brain from the catalog must be in the order of the vision lane, and its provider must not
    // be marked as one that may log requests. An id that the catalog doesn't know counts as taking
    // pictures, except the model on this computer.
    return provider ? ProviderCatalog::laneOrder(Lane::vision).contains(brain) &&
                          !provider->mayLogRequests
                    : brain != "local";
}

// Gives the display names in the order of the brain rows. With online vision switched off the
// condition fails for every row, so the list is empty and the page names nobody.
QStringList whoSeesTheScreen(const AppModel &model) {
    QStringList names;
    for (const BrainRow &brain : model.brains().brainRows())
        if (Settings::shared().onlineVision() && brain.ready && takesPictures(brain.id))
            names += brain.name;
    return names;
}

QList<Row> tryIt(const PageState &page) {
    constexpr Text tips[] = {
        {"cosa ho domani?", "what do I have tomorrow?"},
        {"scrivi una mail di scuse al professore", "write an apology email to my teacher"},
        {"prendi nota: comprare il latte", "take a note: buy milk"}};
    AppModel &model = page.model;
    // Kept for the whole page: it decides between typing and speaking in the lead, the icon of the
    // trial chip and the hint further down.
    const bool isDeaf = model.voice().micSleep().has_value();
    QList<Row> rows{isDeaf ? lead({"Prova a scrivermi:", "Try typing:"})
                           : lead({"Prova a dirmi:", "Try saying:"})};
    // The row's name takes the number of rows already there. The lead is the first, so the tips
    // become `onboarding.tip.1` to `onboarding.tip.3`; a row put in before them would shift these
    // names.
    for (const Text &tip : tips)
        rows += text("onboarding.tip." + QString::number(rows.size()),
                     {localized("«%1»", "“%1”").arg(localized(tip)), 12, 0.55});
    // The first chip asks for `talk` whether or not the microphone sleeps; only its icon changes.
    rows += chips("onboarding.trials", {{"onboarding.try", isDeaf ? "keyboard" : "mic.fill",
                                         localized("Prova ora", "Try now"),
                                         wish(model, &NotchActions::talk), Chip::Look::filled},
                                        {"onboarding.look", "cursorarrow.rays",
                                         localized("Guarda il mio schermo", "Look at my screen"),
                                         wish(model, &SettingsActions::onboardingDemo)}});
    // Tells who may receive the picture before the user taps the chip above. The names come from
    // the same settings and readiness that `whoSeesTheScreen` checks, and the row is left out when
    // there are none.
    if (const QStringList seers = whoSeesTheScreen(model); !seers.isEmpty())
        rows +=
            text("onboarding.seers",
                 {localized("«Guarda il mio schermo» manda un'immagine di tutto lo schermo a uno "
                            "di questi: %1.",
                            "“Look at my screen” sends a picture of the whole screen to one of "
                            "these: %1.")
                      .arg(seers.join(", ")),
                  11, 0.6});
    // `isDeaf` was read from this optional, so there is a sentence to show, the reason why the
    // microphone sleeps. The hint about holding keys comes only in the other case, and only if the
    // setting is on and this desktop lets the keys be watched.
    if (isDeaf)
        rows += lack("onboarding.deaf", *model.voice().micSleep());
    else if (Settings::shared().holdToTalk() &&
             DesktopLimits::allows(DesktopLimits::Ability::watchKeys))
        rows += text(
            "onboarding.hold",
            {localized("Oppure tieni premuti Ctrl+Alt e chiedimi di qualcosa sullo schermo: ti "
                       "indico dov'è.",
                       "Or hold Ctrl+Alt and ask about something on screen: I'll point at it."),
             11, 0.45});
    // One brain of either kind is enough to answer questions, so the warning needs both checks to
    // fail.
    if (!model.brains().hasUpperBrain() && !model.brains().brainReady())
        rows += lack(
            "onboarding.noBrain",
            localized(
                "Senza un cervello eseguo i comandi, ma non rispondo alle domande: Impostazioni → "
                "AI.",
                "Without a brain I carry out commands, but answer no questions: Settings → AI."));
    rows += text(
        "onboarding.place",
        {localized("Poi mi trovi al centro del bordo alto: fermati lì col puntatore, poi clicca.",
                   "Later you find me in the middle of the upper edge: rest the pointer "
                   "there, then click."),
         11, 0.6});
    return rows;
}

} // namespace

PageRows onboardingPage(const PageState &page) {
    // The position in this array is the step number, so the functions must stand in the order of
    // `OnboardingStep`. The assertion below compares only the number of entries; two swapped
    // functions would still compile.
    constexpr std::array contents{welcome, grants, localBrain, onlineBrains, tryIt};
    constexpr int count = enumCount<OnboardingStep>;
    static_assert(contents.size() == count);
    AppModel &model = page.model;
    // Keeps the index within the array whatever number the state holds: with five steps, 7 becomes
    // 4 and -1 becomes 0.
    const int step = std::clamp(model.setup().onboardingStep(), 0, count - 1);

    // Stays empty on the first step, which has nothing before it.
    QList<Chip> back;
    if (step > 0)
        back += {"onboarding.back", "chevron.left", localized("Indietro", "Back"),
                 wish(model, &SettingsActions::setOnboardingStep, step - 1)};
    // With five steps, step 3 still leads on to step 4. At step 4 the sum reaches the count, and
    // the chip finishes the onboarding instead.
    const Chip onward =
        step + 1 < count
            ? Chip{"onboarding.next", "chevron.right", localized("Avanti", "Next"),
                   wish(model, &SettingsActions::setOnboardingStep, step + 1), Chip::Look::filled}
            : Chip{"onboarding.done", "checkmark", localized("Fatto", "Done"),
                   wish(model, &SettingsActions::finishOnboarding), Chip::Look::filled};
    // Steps count from zero inside and from one for the reader, so step 0 is shown as the first of
    // five.
    return {.top = {steps("onboarding.progress", step + 1, count)},
            .body = contents[step](page),
            .bottom = {chips("onboarding.navigation", back, {onward})},
            .spacing = 8};
}

} // namespace vebo
