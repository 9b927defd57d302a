/*
 * Builds the page for how Vebo speaks and listens: the voice, its speed, which replies are spoken
 * and when the microphone is open. `voiceSettingsPage` joins four sections whose helpers take live
 * facts, such as a paused microphone, from the model and stored choices from the settings. Several
 * subtitles change with those facts, and two rows exist only while the wake word is on, so the
 * page has to be built again after such a change. Controls bound to a setting get its key as a
 * string, which must match the setting's spelling.
 */
#include "model/settings.h"
#include "model/settings_actions.h"
#include "model/state/voice_state.h"
#include "platform/desktop_limits.h"
#include "ui/settings/settings_pages.h"

namespace vebo {

using namespace Rows;

namespace {

Row voice(AppModel &model, const QString &name, const QString &title, const QString &subtitle,
          bool isChosen) {
    const Tap preview = wish(model, &SettingsActions::previewVoice, name);
    // Choosing stores the name and then plays the voice, so that the user hears what was picked.
    // The preview alone leaves the setting as it is. The name is captured by copy, since the tap
    // runs long after this call has returned.
    const auto choose = [name, preview] {
        Settings::shared().setVoiceName(name);
        preview();
    };
    return option({"voice." + name, title, subtitle, isChosen, choose, preview});
}

// Lists the system voice first, then the model's voices. The system row is put in front only after
// the loop, because whether it is chosen depends on all the others.
QList<Row> voices(AppModel &model) {
    QList<Row> rows;
    bool isAnyChosen = false;
    for (const VoiceInfo &info : model.voice().voices()) {
        const bool isChosen = info.name == Settings::shared().voiceName();
        isAnyChosen = isAnyChosen || isChosen;
        rows += voice(model, info.name, info.displayName, info.locale, isChosen);
    }
    // The system voice counts as chosen whenever no listed voice matches the setting. That covers
    // the stored name "system" and also a voice that is no longer in the list, so the page doesn't
    // end up without a chosen row.
    rows.prepend(voice(model, "system", localized("Voce di sistema", "System voice"),
                       model.voice().systemVoiceLabel().value_or(QString()), !isAnyChosen));
    const Chip desktop{
        .name = "voice.systemSettings",
        .symbol = "arrow.up.forward",
        .text = localized("Accessibilità del desktop…", "Desktop accessibility settings…"),
        .tap = wish(model, &SettingsActions::openSpokenContentSettings)};
    return rows << chips("voice.desktop", {desktop});
}

Row wakeWord(const AppModel &model) {
    QString usually = localized("Per sentirti il microfono deve restare aperto",
                                "To hear you the mic stays open");
    // With a hot key labelled "F9" the subtitle reads "To hear you the mic stays open; off, use
    // F9". Without a label the second half is left out, as it would end in mid-sentence. A text
    // from `micSleep` replaces the whole of it.
    if (!model.voice().hotKeyLabel().isEmpty())
        usually += localized("; spento, usa ", "; off, use ") + model.voice().hotKeyLabel();
    return toggle("wakeWordEnabled", {"Ascolta «Ehi Vebo»", "Listen for “Hey Vebo”"},
                  model.voice().micSleep().value_or(usually));
}

// The choice stores minutes, with 0 standing for "Never" and not for closing the microphone at
// once.
Row away() {
    return group(
        "voice.away", {5, 4},
        {text("voice.away.title", {localized("Chiudi il microfono quando non sei al computer",
                                             "Close the mic when you're away"),
                                   12.5, 0.9}),
         text("voice.away.detail",
              {localized("Si riapre appena tocchi tastiera o mouse; schermo bloccato o spento lo "
                         "chiude subito",
                         "It reopens as soon as you touch the keyboard or mouse; a locked or "
                         "sleeping screen closes it at once"),
               10.5, 0.45}),
         choice("micAwayMinutes",
                {{2, "2 min"}, {5, "5 min"}, {15, "15 min"}, {0, localized("Mai", "Never")}})});
}

// Only the subtitle depends on whether media is playing: it tells either what holds right now or
// what the setting does in general. The switch itself shows the stored setting in both cases.
Row mediaGuard(const AppModel &model) {
    return toggle("mediaGuard",
                  {"Ignora «Vebo» da video e podcast", "Ignore “Vebo” from videos and podcasts"},
                  model.voice().mediaPlaying()
                      ? localized("Adesso un video parla dalle casse: chiamami con «Ehi Vebo»",
                                  "A video is talking on the speakers: call me with “Hey Vebo”")
                      : localized("Mentre un video parla dalle casse rispondo solo a un chiaro "
                                  "«Ehi Vebo». Con le cuffie non serve",
                                  "While a video talks on the speakers I answer only “Hey Vebo”; "
                                  "with music, “Vebo” is enough. Not needed with headphones"));
}

QList<Row> listening(const AppModel &model) {
    QList<Row> rows{wakeWord(model)};
    // These two refine the wake word, so they go away with it. Leaving the rows out touches
    // neither setting; the rows below are shown in either case.
    if (Settings::shared().wakeWordEnabled())
        rows << away() << mediaGuard(model);
    rows += toggle("pauseWakeOnCalls", {"Pausa durante le chiamate", "Pause during calls"},
                   model.voice().micPaused()
                       ? localized("In pausa adesso: un'altra app usa il microfono",
                                   "Paused now: another app is using the mic")
                       : localized("Quando un'altra app usa il microfono",
                                   "While another app is using the mic"));
    // Esc is mentioned only where the desktop lets keys be watched; elsewhere the text would
    // promise a key that can't be noticed.
    rows += toggle(
        "listenAfterReply", {"Ascolta la tua risposta", "Listen for your reply"},
        DesktopLimits::allows(DesktopLimits::Ability::watchKeys)
            ? localized(
                  "Solo quando ti faccio una domanda riapro il microfono. Esc lo chiude subito",
                  "The mic reopens only when I ask you something. Esc closes it at once")
            : localized("Solo quando ti faccio una domanda riapro il microfono",
                        "The mic reopens only when I ask you something"));
    return rows << group("voice.language", {.around = 4}, {languageChoice()});
}

} // namespace

PageRows voiceSettingsPage(const PageState &page) {
    // Used twice, as the section's title and as the label of the control in it, so that the two
    // can't drift apart.
    constexpr Text speedTitle{"Velocità", "Speed"};
    return {.body = {
                section("voice.voices", {"Voce di Vebo", "Vebo's voice"}, voices(page.model)),
                section("voice.speed", speedTitle, {speed("speechRate", speedTitle, 150, 260)}),
                section("voice.replies", {"Risposte vocali", "Spoken replies"},
                        {choice("spokenReplies", {{"all", localized("Tutte", "All")},
                                                  {"ai", localized("Solo AI", "AI only")},
                                                  {"off", localized("Mai", "Off")}})}),
                section("voice.listening", {"Ascolto", "Listening"}, listening(page.model)),
            }};
}

} // namespace vebo
