/*
 * Builds the privacy page: stealth mode and the voice profile, the protections, what stays on the
 * computer, the latest requests that went out, and what leaves. The two long lists start from
 * constant sentences, and privacyPage adds those that hold for the present state of the brain, the
 * calendar and the updates. The sentences carry placeholders that bullets fills in when it makes
 * the rows. The other helpers read the AppModel directly and hand taps to its actions, so the page
 * shows the state at the moment it is built.
 */
#include <QDir>

#include "base/enumeration.h"
#include "base/vebo_files.h"
#include "language/agent_names.h"
#include "model/calendar_actions.h"
#include "model/notch_actions.h"
#include "model/settings_actions.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "ui/settings/settings_pages.h"

namespace vebo {

using namespace Rows;

namespace {

// Whoever makes Vebo keep or send something new says so in these lists.

constexpr Text whatStays[] = {
    {"Voce: riconoscimento sul dispositivo; audio mai salvato",
     "Voice: on-device recognition; audio never saved"},
    {"Memoria, timer, brani preferiti, disegni, ultimi compiti dati agli agenti, consumi e "
     "il profilo della tua voce (solo numeri): in {folder}",
     "Memory, timers, favourite songs, drawings, the last tasks given to agents, usage "
     "and your voice profile (numbers only): in {folder}"},
    {"Stealth: la conversazione resta in memoria solo finché è attivo",
     "Stealth: the conversation stays in memory only while it's on"},
};

// Used when the calendar isn't shared, and also when the model has no calendar actions. It takes
// the place of sharedCalendar, and the two don't appear together.
constexpr Text ownCalendar{"Calendario e promemoria: in {folder}",
                           "Calendar and reminders: in {folder}"};

// Belongs to the list of what leaves, although the calendar is on this computer, because the
// desktop may pass its entries on to online accounts.
constexpr Text sharedCalendar{
    "Calendario: ciò che segni va in quello del desktop, e da lì agli account con cui è "
    "sincronizzato",
    "Calendar: what you add goes to the desktop's, and from there to the accounts that it syncs "
    "with"};

// Joins the list of what stays while the local brain is ready, and is left out otherwise.
constexpr Text localBrain{
    "Cervello locale (Ollama): ciò che chiedi quando risponde lui, cioè se quelli online non "
    "possono",
    "Local brain (Ollama): what you ask when it answers, which is when the online ones can't"};

// These sentences are shown in this order and whatever the settings are, which is why some of them
// state their own condition, such as "if on". The {agents} placeholder is replaced after the
// language has been chosen, so it must be spelled the same in the Italian and the English text.
constexpr Text whatLeaves[] = {
    {"Schermo, selezione, appunti: letti solo quando lo chiedi, mai conservati sul computer; al "
     "cervello online solo per le richieste che li usano",
     "Screen, selection, clipboard: read only when you ask, never kept on the computer; sent to an "
     "online brain only for the requests that use them"},
    {"Meteo: il nome della città a Open-Meteo", "Weather: the city name to Open-Meteo"},
    {"Musica: per un brano che non è nella tua cartella, ciò che cerchi (titolo o artista) e il "
     "tuo paese alla ricerca pubblica del catalogo di Apple; la copertina che un altro lettore "
     "indica con un indirizzo web è scaricata da lì",
     "Music: for a song that isn't in your folder, what you search for (title or artist) and your "
     "country to Apple's public catalogue search; a cover that another player names by a web "
     "address is fetched from there"},
    {"Agenti: ciò che chiedi a {agents}, con i tuoi account",
     "Agents: what you ask {agents}, with your accounts"},
    {"Cervello online: la richiesta, gli ultimi turni, i fatti ricordati e una riga di contesto "
     "(app in primo piano, lavori, timer e sveglie in corso, nomi dei progetti) al modello che "
     "risponde (Claude, "
     "Codex o un fornitore gratuito: OVHcloud e Kilo non chiedono una chiave e sono attivi da "
     "subito; i modelli gratuiti di Kilo possono registrare le richieste); lo schermo solo per "
     "«mostrami», «guidami», «fallo tu», «disegna» e le domande su ciò che mostra; il testo "
     "selezionato o della finestra per riscritture, riassunti e bozze (mai ai fornitori che "
     "possono registrare le richieste)",
     "Online brain: the request, recent turns, remembered facts and a line of context (front app, "
     "running jobs, timers and alarms, project names) to the model that answers (Claude, Codex or "
     "a free provider: "
     "OVHcloud and Kilo need no key and work right away; Kilo's free models may log requests); the "
     "screen only for “show me”, “guide me”, “do it”, “draw” and questions about what it shows; "
     "selected or window text for rewrites, summaries and drafts (never to providers that may log "
     "requests)"},
    {"«questo errore» a un agente: il testo della finestra in primo piano, con un avviso",
     "“this error” to an agent: the front window's text, with a notice"},
    {"Agenda, promemoria, file trovati, diff e resoconti degli agenti, e il briefing del mattino "
     "(attivo di default, da solo al primo sblocco dalle 5: agenda, meteo, promemoria, lavori "
     "degli agenti): al cervello online quando risponde lui, mai ai fornitori che possono "
     "registrare le richieste. Il briefing si spegne in Impostazioni → Generale",
     "Agenda, reminders, found files, diffs and agents' reports, and the morning briefing (on by "
     "default, runs by itself at the first unlock after 5 am: agenda, weather, reminders, agents' "
     "work): to the online brain when it answers, never to providers that may log requests. Turn "
     "the briefing off in Settings → General"},
    {"Telefono (se attivo): tutto ciò che un agente chiede (comandi, modifiche, piani), e com'è "
     "finito un gruppo di lavori, "
     "al server ntfy scelto",
     "Phone (if on): all that an agent asks for (commands, changes, plans), and how a group of "
     "jobs ended, to the ntfy "
     "server you set"},
    {"Controllo dei cervelli, all'avvio e ogni ora: un «ok?» a Claude, se è installato, e la "
     "richiesta dell'elenco dei modelli a OVHcloud e Kilo. Ogni chiave resta nel portachiavi e va "
     "solo al suo fornitore",
     "Checking the brains, at launch and every hour: an “ok?” to Claude, if it is installed, and a "
     "request for the list of models to OVHcloud and Kilo. Each key stays in the keyring and goes "
     "only to its provider"},
};

// Shown when the settings' actions say that this Vebo checks for updates. It is kept out of
// whatLeaves because it isn't true of a Vebo that doesn't check.
constexpr Text updatesLeave{
    "Aggiornamenti: a ogni avvio e una volta al giorno Vebo legge «latest.json» dal suo sito; "
    "invia solo la richiesta, e chi ospita il sito vede il tuo indirizzo IP",
    "Updates: at every launch and once a day Vebo reads “latest.json” from its web site; it sends "
    "only the request, and the site's host sees your IP address"};

// Makes one group with a bullet for each sentence, in the user's language. A sentence without
// placeholders passes through the replacements unchanged, so any Text can be given.
Row bullets(const QString &name, const QList<Text> &lines) {
    QString folder = VeboFiles::directory();
    // Shortens the path as a shell would: with the home /home/me, the folder /home/me/data becomes
    // ~/data. The slash in the test keeps /home/menu/data from matching, and a folder outside the
    // home is shown in full.
    if (folder.startsWith(QDir::homePath() + '/'))
        folder.replace(0, QDir::homePath().size(), "~");
    // Coding agents come first and chats after them, joined into one phrase by the rules of the
    // user's language.
    const QString agents = enumeration(
        displayNames(AgentKind::coding) + displayNames(AgentKind::chat), userLanguage());
    QList<Row> rows;
    // Each row is numbered by how many came before it, so names are unique within the group but
    // belong to a position, not to a sentence. With the three sentences of whatStays at 0 to 2,
    // the calendar is privacy.stays.4 when the local brain has a line, and privacy.stays.3 when it
    // hasn't.
    for (const Text &sentence : lines)
        rows += line(
            {.name = name + '.' + QString::number(rows.size()),
             .sign = {Sign::Kind::bullet, Colors::white(0.4)},
             .title = {localized(sentence).replace("{folder}", folder).replace("{agents}", agents),
                       11.5, 0.8}});
    return group(name + ".lines", {6, 4}, rows);
}

// The row has two states. During calibration it is busy, has no chips and shows the words to read
// aloud. Otherwise it offers its chips and explains what the profile is for.
Row voiceProfile(AppModel &model) {
    Line top{.name = "privacy.voice",
             .title = {localized("La tua voce", "Your voice"), 12.5, 1, QFont::Medium},
             .detail = {model.voice().voiceProfileStatus(), 10.5, 0.55},
             .isBusy = model.voice().calibratingVoice()};
    // This is the sentence for calibration, larger and brighter because the user has to read it
    // from the screen. Outside calibration it is replaced below.
    Words sentence{localized("Leggi ad alta voce: «Oggi studio con Vebo: mi fa domande e io "
                             "rispondo con calma, una alla volta.»",
                             "Read aloud: “Today I'm studying with Vebo: it asks me questions and "
                             "I answer calmly, one at a time.”"),
                   11.5, 0.7};
    // Leaving the chips out during calibration means that it can't be started a second time, nor
    // the profile forgotten halfway, from this row.
    if (!model.voice().calibratingVoice()) {
        top.chips += {"privacy.calibrate", "waveform", localized("Calibra", "Calibrate"),
                      wish(model, &NotchActions::calibrateVoice)};
        // The status is recognised by its wording, so both texts here must match what
        // voiceProfileStatus returns in each language. If one of them changed alone, "Forget"
        // would be offered with no profile to forget.
        if (model.voice().voiceProfileStatus() != localized("Da calibrare", "Not calibrated"))
            top.chips += {.name = "privacy.forgetVoice",
                          .text = localized("Dimentica", "Forget"),
                          .tap = wish(model, &NotchActions::forgetVoice),
                          .tint = Colors::white(0.6)};
        sentence = {localized("Di persona, Vebo non risponde alle tue domande. Impara anche dai "
                              "comandi che gli dai; restano solo numeri, mai audio.",
                              "In person, Vebo doesn't answer your own questions. It also learns "
                              "from your commands; only numbers are kept, never audio."),
                    10.5, 0.45};
    }
    return group("privacy.profile", {6, 4}, {line(top), text("privacy.sentence", sentence)});
}

// Stealth is read from the model's own state instead of a Settings property, so this uses the
// toggle that takes a value and a function. The wish is made with the new value and called at
// once, since a plain tap could not carry that value. The function refers to the model, which must
// outlive the row.
Row stealth(AppModel &model) {
    return toggle(QString("stealth"), {"Modalità stealth", "Stealth mode"},
                  localized("Niente voce: risponde in silenzio alle domande sentite in chiamata o "
                            "nella stanza, in una fascia sotto il notch.",
                            "No voice: silently answers questions heard on a call or in the room, "
                            "in a band under the notch."),
                  model.stealth().isOn(),
                  [&model](bool on) { wish(model, &SettingsActions::setStealth, on)(); });
}

// The first and last rows are switches bound to Settings. The one between them is a plain line
// without chips or actions: it tells the user about a limit of the system, and there is nothing to
// turn on.
QList<Row> protections() {
    const Line sharing{
        .name = "screenShareHidden",
        .title = {localized("Nascondi Vebo nelle condivisioni schermo",
                            "Hide Vebo from screen sharing"),
                  12.5, 0.92, QFont::Medium},
        .detail = {
            localized("Su questo sistema non si può: chi vede il tuo schermo vede anche Vebo",
                      "Not possible on this system: whoever sees your screen sees Vebo too"),
            10.5, 0.45}};
    return {toggle("onlineVision",
                   {"Usa modelli online per guidarti", "Use online models to guide you"},
                   localized("Solo quando chiedi «mostrami», «guidami», «fallo tu» o «disegna»: lo "
                             "schermo va al modello che risponde",
                             "Only when you ask “show me”, “guide me”, “do it” or “draw”: the "
                             "screen goes to the model that answers")),
            group("privacy.sharing", {.around = 4}, {line(sharing)}),
            toggle("pauseWakeOnCalls", {"Pausa durante le chiamate", "Pause during calls"})};
}

// Lists the requests in the order in which the model gives them. Each is held to one line, so a
// long request can't push the others away.
Row latestRequests(const AppModel &model) {
    QList<Row> rows;
    for (const QString &request : model.everyday().outgoing())
        rows += text("privacy.request." + QString::number(rows.size()),
                     {request, 11, 0.6, QFont::Normal, 1, "monospaced"});
    // An empty list gets a sentence of its own, so that the section doesn't look as if it had
    // failed to load.
    if (rows.isEmpty())
        rows += text("privacy.noRequest",
                     {localized("Nessuna ancora in questa sessione.", "None yet in this session."),
                      11.5, 0.5});
    return group("privacy.requests", {2, 4}, rows);
}

} // namespace

PageRows privacyPage(const PageState &page) {
    AppModel &model = page.model;
    // A copy of the constant list, to which the sentences that depend on the present state can be
    // added.
    QList<Text> staying(std::begin(whatStays), std::end(whatStays));
    if (model.brains().brainReady())
        staying += localBrain;
    QList<Text> leaving(std::begin(whatLeaves), std::end(whatLeaves));
    const auto *calendar = model.actions<CalendarActions>();
    // The calendar is named in exactly one of the two lists. Missing actions count as a calendar
    // that isn't shared, and the order of the test keeps the null pointer from being used.
    if (calendar && calendar->isCalendarShared())
        leaving += sharedCalendar;
    else
        staying += ownCalendar;
    // Without settings actions nothing is said about updates, just as when they report that there
    // is no checking.
    if (const auto *actions = model.actions<SettingsActions>();
        actions && actions->checksForUpdates())
        leaving += updatesLeave;
    // The switches come first and the long explanations after them, with the actual requests
    // between what stays and what leaves, where the user can compare them with the text.
    return {.body = {
                section("privacy.stealth", {"Stealth", "Stealth"},
                        {stealth(model), voiceProfile(model)}),
                section("privacy.protections", {"Protezioni", "Protections"}, protections()),
                section("privacy.stays", {"Resta sul computer", "Stays on your computer"},
                        {bullets("privacy.stays", staying)}),
                section("privacy.latest",
                        {"Ultime richieste uscite dal computer",
                         "Latest requests that left the computer"},
                        {latestRequests(model)}),
                section("privacy.leaves", {"Lascia il computer", "Leaves your computer"},
                        {bullets("privacy.leaves", leaving)}),
            }};
}

} // namespace vebo
