/*
 * Keeps the wordings that many sentences share, each under a name that patterns write in angle
 * brackets. At startup anyOf joins a few vocabulary lists into pattern text, and the table then
 * points at those strings and at literals; group looks a name up and hands back the pattern behind
 * it. Nested names stay unexpanded in the result, so whoever walks a pattern, as Speaker does,
 * calls group again for each. The strings have to be set up before the table, and the table before
 * the first lookup, so group must not be called while another file's globals are being
 * initialised.
 */
#include "language/sentences/patterns.h"

#include <algorithm>
#include <string>

#include "language/vocabulary/small_words.h"

namespace vebo::sentences {

namespace {

// Both members are views and own no text. Literals last as long as the program, and the strings
// built above the table are constants at namespace scope, so neither their address nor their
// content changes under the views. A pattern made from a temporary string, such as a direct call
// to anyOf within the table, would dangle as soon as that row was set up. Both members also have
// the same type, so a row with name and pattern swapped still compiles.
struct Group {
    std::string_view name, pattern;
};

// Joins phrases into one choice, so "il" and "lo" become "il|lo". The result has no brackets of
// its own: it works as a whole pattern or as further ways after a bar, but has to be put in
// parentheses beside other words, or the bar would split the whole sentence. Phrases are copied as
// they are, so a bar or bracket inside one would be read as pattern syntax. An empty list gives an
// empty pattern.
std::string anyOf(V::Phrases phrases) {
    std::string pattern;
    // The bar goes before each phrase but the first. A leading bar would add an empty way:
    // Speaker::say would cut "|il" into "il" and "", and could then choose to say nothing where an
    // article was wanted.
    for (const V::Phrase phrase : phrases)
        pattern.append(pattern.empty() ? "" : "|").append(phrase);
    return pattern;
}

// Stands behind "<il>" and is also part of the next string. Globals of one file are initialised in
// the order in which they are written, so this has to stay above toTheThing and above the table.
// Moved below them, it would be read before it was constructed.
const std::string definiteArticle = anyOf(V::definiteArticles);
// The literal ends in a bar so that the articles follow as further ways: with "il|lo" the whole
// would be "al|allo|alla|all|il|lo", six ways. "<al>" therefore accepts a plain article as well as
// the joined forms. The articles must not be an empty list, since the bar at the end would then
// leave an empty way.
const std::string toTheThing = "al|allo|alla|all|" + definiteArticle;
// Behind "<di>". The words come from the shared vocabulary, so a phrase added to that list widens
// each pattern that names this group, with no change here.
const std::string belonging = anyOf(V::belonging);
// Behind "<invece>", which both "mettilo" and "make it" take as one of their own ways. A phrase
// added to this list can thus stand in for "make it" in the corrections of a moment, in Italian
// and in English alike, and does not merely follow the new time.
const std::string instead = anyOf(V::instead);

// In a pattern, bars part the ways, parentheses hold a choice that must be said, square brackets
// one that may be left out, angle brackets a group and braces a slot. "[just|by] a bit [more]"
// allows three openings and two endings, so six phrasings. Groups multiply: "at a time" has four
// forms, so "at that time" has 3 x 2 x 4 = 24 with the day first and 4 x 5 = 20 with the time
// first. Entries are lowercase, without accents or apostrophes, as in "i d like"; keep new ones
// so.
const Group groups[] = {
    // Second thoughts
    {"anzi", "[no|oh|ah|eh|ma|anzi|aspetta] (no|anzi|aspetta|scusa|dai|va be|va beh|vabbe)"},
    {"oh no", "[no|oh|ah|hmm|but|wait] (no|nah|oh|oops|actually|wait|sorry|hang on|hold on)"},

    // Requests
    {"metti",
     "metti [su]|fai suonare|mettimi|imposta|impostami|avvia|crea|creami|attiva|inizia|aggiungi|"
     "fai|fammi|fai partire|fammi partire|punta|programma|setta|dammi|voglio|vorrei|mi serve|serve|"
     "mi servirebbe|ho bisogno di|inserisci"},
    {"set", "set [me] [up]|put|schedule|start [me]|create|make [me]|begin|run|add|give me|put "
            "on|have|get [me]|turn on|i need|i want|i would like|i d like|need"},
    {"e anche", "(e|poi|anche) [anche|poi] [<metti>] [anche]|<metti> [anche]|aggiungine|mettine|"
                "impostane|fanne|fammene"},
    {"and also", "(and|also|then|plus) [also|then] [<set>] [also]|<set> [also]"},
    {"per cosa", "(per|chiamato|con nome|[e] chiamalo) {label}|{bare label}"},
    {"for what", "(for|to|called|named|[and] call it) {label}|{bare label}"},
    {"annulla", "annulla|cancella|elimina|rimuovi|togli|leva|ferma|spegni|disattiva|stoppa|"
                "interrompi"},
    {"cancel", "cancel|stop|delete|remove|clear|disable|end|kill|turn off|switch off|shut off|"
               "get rid of|deactivate|erase"},
    {"show", "have|let me know|show [me]|list [out]|display|see|check|tell me [about]|give me|read "
             "[me|out]|view|what are"},
    {"mostra",
     "mostrami|mostra|fammi vedere|elenca|elencami|dimmi|leggimi|leggi|controlla|verifica|quali "
     "sono|vedi|dammi"},

    // Vebo itself
    {"cosa sai fare",
     "[che|che cosa|cosa|cos altro|quali cose] (sai|puoi|riesci a|sei in grado di) fare "
     "[per me|tu]|aiuto|aiutami|ho bisogno di aiuto|(quali|che) comandi "
     "(conosci|capisci|ci sono|posso (usare|dirti))|come (funzioni|ti (uso|si usa)|"
     "(puoi|potresti) aiutarmi)|a (cosa|che) servi|[che] cosa posso (chiederti|dirti|fare con te)|"
     "in cosa (puoi|mi puoi) (aiutarmi|aiutare)|(quali sono|mostrami) [le|i] (tue|tuoi) "
     "(funzioni|comandi|capacita)|come funziona vebo|(lista|elenco) [dei] comandi|"
     "mostrami [che] cosa (sai|puoi) fare|di cosa sei capace"},
    {"what you can do",
     "[what|what else|what all|which things|[what|which] kind of things] (can you do|do you do|"
     "are you able to do|you can do|do you know how to do) [for me]|what (can you help [me] with|"
     "are you for)|[show me|what are] your (features|skills|commands|capabilities)|(what|which) "
     "commands (do you (know|have)|are there|can i (use|say|give you))|what (do you do|are you "
     "capable of)|how (do you|does (this|vebo)) work|how do i use (you|this|vebo)|how can you help "
     "[me]|what can i (ask|say|do) [you|with you|to you]|help [me] [out]|i need [some] help"},
    {"chiudere vebo", "esci|(come (faccio a|posso|si fa a)|come si) (chiudere|spegnere|terminare|"
                      "chiude|spegne|uscire da|esce da) (vebo|questo programma)|come ti "
                      "(chiudo|spengo|si (chiude|spegne))"},
    {"quit vebo", "quit|exit|(how (do i|can i|to)|what do i say to) (quit|close|exit|end|stop|turn "
                  "off|shut down) (vebo|you|this program|this app)|how do i (turn|shut|switch) "
                  "(you|vebo) (off|down)"},

    // Music
    {"riproduci", "riproduci|riproducimi|suona|suonami|suonate|ascolta|ascoltare|"
                  "(fammi|fai) (sentire|ascoltare|partire)|sentire"},
    {"suona", "metti [su]|mettimi [su]|<riproduci>"},
    {"play",
     "play [me|us|back|for me]|put on|listen to|hear|start (play|playing)|let (me|us|s) hear"},
    {"la musica",
     "[la|il|questa|questo] (musica|canzone|video|riproduzione|podcast|brano|traccia)"},
    {"the music", "[the|this|that|my|current] (music|song|songs|video|playback|podcast|track|tune|"
                  "playlist|album|audiobook)"},
    {"canzone",
     "canzone|canzoni|brano|brani|traccia|tracce|musica|pezzo|pezzi|melodia|successi|hit|singolo"},
    {"di", belonging},
    {"song", "song|track|one|tune|podcast [episode]|episode"},
    {"this song", "it|this|[this|the] [current] (song|track|tune)"},
    {"songs", "song|songs|track|tracks|music|tune|tunes|hits|records|record"},
    {"vai", "vai [avanti|indietro]|passa|cambia|salta|metti|rimetti|riproduci|torna"},
    {"latest", "best|hottest|latest|newest|top|most (popular|recent|famous)|greatest|new|last|"
               "first|second|third|fourth|fifth"},
    {"servizio", "spotify|deezer|tidal|pandora|soundcloud|last fm|lastfm|itunes|"
                 "(apple|google|amazon|youtube) (music|musica)"},
    {"su un servizio", "(su|da|con|tramite) <servizio>"},
    {"on a service", "(on|from|in|using|with|through|via) <servizio>"},

    {"tanto", "molto|tanto|tantissimo|un sacco|davvero"},

    // Texts
    {"questo testo", "(questo|questa) [testo|frase|paragrafo|parte|pezzo|parola]|la selezione|"
                     "[il|lo|la] [testo|frase|paragrafo] (selezionato|selezionata|evidenziato|"
                     "evidenziata)|quello che ho (selezionato|evidenziato)"},
    {"this text",
     "this [text|sentence|paragraph|part|passage|word|phrase]|[the] selection|"
     "the (selected|highlighted|marked) (text|sentence|paragraph|part|word|words)|"
     "([the] (text|part|words)|what) [that] i [just|ve] (selected|highlighted|marked)"},
    {"questa pagina",
     "[questo|questa|la|il|l] (testo|pagina|finestra|articolo|documento|mail|email|"
     "conversazione|selezione)|questo|questa"},
    {"this page",
     "[this|the] (page|window|article|document|email|mail|conversation|text|selection)|"
     "this"},

    {"saying", "saying|(that|which) (says|reads)"},

    // The screen
    {"clicca", "clicca|fai [un] [doppio] (clic|click)"},
    {"pulsante", "pulsante|bottone|tasto|icona|(casella|campo|barra) di (testo|ricerca)|"
                 "barra (degli strumenti|dei menu)|impostazione"},
    {"button", "button|icon|checkbox|check box|toolbar|sidebar|toggle|menu bar|"
               "(text|search|address) (field|box|bar)"},
    {"voce", "menu|voce|opzione|comando|impostazione"},
    {"option", "menu|option|options|command|setting"},
    {"su questa lavagna", "(su|in) excalidraw|(su questa|sulla|nella) lavagna|qui|"
                          "(in questa|su questa|nella) finestra|sullo schermo"},
    {"on the canvas",
     "(on|in) excalidraw|on the (canvas|board|screen)|here|in this window|on screen"},

    // The work of agents
    {"in un progetto", "(in|su|di|per|nel|sul|del) [progetto] {project}"},
    {"in a project", "(in|on|of|for|into|to) [the] [project] {project} [project]"},
    {"quello che ha fatto un agente", "[tutto] (quello|cio) che (ha fatto {job}|{job} ha fatto)|"
                                      "(il lavoro|le modifiche|i cambiamenti) (di|del|dell) {job}"},
    {"le modifiche", "le [sue] modifiche|i cambiamenti|il [suo] lavoro|quello|quelle|"
                     "<quello che ha fatto un agente>"},
    {"delle modifiche",
     "(di|del|delle|dei) (tutto|modifiche|cambiamenti|lavoro) "
     "[(di|del|dell) {job}]|di (quello|cio) che (ha fatto {job}|{job} ha fatto)"},
    {"what an agent did",
     "(what|everything|all|the (changes|work)) [that] ({job}|the agent|it) [has] "
     "(did|done|changed|made|wrote)|[the] {job} (branch|changes|work|worktree)|"
     "(the|all) (changes|work) (by|from|of) {job}"},
    {"the changes", "(the|it s|my|these|those) (changes|work)|the one|<what an agent did>"},
    {"committa", "(committa [anche] [tutto|<le modifiche>]|salva [tutto|<le modifiche>] [<in un "
                 "progetto>] (in|su|con) "
                 "git|committalo|committale|"
                 "[fai] [anche] [il|un] commit [<delle modifiche>]) [<in un progetto>|"
                 "[il|lo|la|l] {project}]"},
    {"commit",
     "[git] (commit [also] [it|that|them|this|everything|[all] <the changes>|what (we|you) "
     "have]|make a commit|save (it|that|them|everything|<the "
     "changes>) [<in a project>] (in|to|with) git) [<in a project>|[the] {project} [changes|work] "
     "[too|as well]] [after all]"},
    {"quando ha finito", "(quando|appena|una volta che) [{job}] (finisce|finiscono|ha finito|hanno "
                         "finito|e finito|e pronto) [{job}]"},
    {"when it is done",
     "(when|once|as soon as|after) (it|he|they|everything|{job}) [is|s|are|has|have] "
     "(done|finished|finishes|ready|through)"},
    {"pusha",
     "(pusha [anche] [tutto|<le modifiche>]|[fai] [anche] [il|un] push [<delle modifiche>]|"
     "(mandalo|mandale|manda [anche] [tutto|<le modifiche>|{project}]) (al|sul) server) "
     "[<in un progetto>|[il|lo|la|l] {project}]"},
    {"push",
     "([git] push [also] [it|that|them|everything|<the changes>|the commit]|"
     "send (it|that|them|<the changes>) [off|up] to the server) [<in a project>|[the] {project} "
     "[changes|work] [too|as well]] [to (origin|the server)]"},
    {"i lavori", "il lavoro|i lavori|gli agenti|l agente"},
    {"the jobs", "(the|my) (job|jobs|agent|agents)"},
    {"rileggi", "[mostrami|mostra|fammi vedere|apri|riapri|leggimi|leggi|dimmi] [l|la|le]"},
    {"reread", "[show [me]|open|reopen|read [me]|tell me] [the|my]"},
    {"continua", "continua|vai avanti|prosegui"},
    {"continue", "continue|go on|keep going|carry on"},
    {"lavori", "lavori|agenti|lavoro|agente|sessioni"},
    {"jobs", "jobs|agents|tasks|sessions|job|agent|task|session"},
    {"tutti e due", "(tutti|tutte) e (due|tre)|entrambi|entrambe"},
    {"ferma gli agenti",
     "<ferma> (<tutti e due> [i|gli|le] [<lavori>]|(tutti|tutte|ogni|i|gli) [i|gli|le] <lavori>) "
     "[{job}]|(fermali|bloccali|interrompili) [tutti|<tutti e due>]"},
    {"stop the agents",
     "<stop> (both [of them|of the] [<jobs>]|(all|every|each|the|my) [of] [the|my|these|those] "
     "[running|coding] <jobs>) [{job}]|<stop> them"},
    {"l altro", "{job}|l altro|l altra|gli altri"},
    {"the other", "{job}|[the] (other|others|rest) [one]"},
    {"e gli altri no",
     "[e|ma] (non <l altro>|<l altro> no|(lascia [stare]|fai continuare) <l altro>|"
     "<l altro> (puo|deve|possono) (continuare|andare avanti|restare|finire)|"
     "<l altro> (continua|continuano|va avanti|vada avanti))"},
    {"and no other", "[and|but] (not <the other>|(leave|let|keep) <the other> [alone|be|run|work|"
                     "running|working|go on|carry on|continue|finish]|<the other> (can|may|should) "
                     "(stay|go on|carry on|continue|finish|keep (going|working|running)))"},
    {"ferma", "ferma|annulla|interrompi|blocca|stoppa|termina"},
    {"stop", "stop|cancel|abort|kill|end|halt|call off"},
    {"ogni cosa", "(tutto [quanto]|(ogni|qualsiasi|qualunque) [singola] cosa|tutte le cose) "
                  "[quello che (stai|sta|stanno|c e) {text}]|tutti"},
    {"everything",
     "(everything|it all|all (of|this|that) [it|this|that]|(every|each) [single] thing) "
     "[(that|which) (s|is) {text}|(you re|you are) {text}]|"
     "all [of them]"},
    {"basta", "basta [cosi]|lascia perdere|smettila"},
    {"never mind", "never mind|nevermind|nvm"},
    {"enough", "[that (s|is)] enough|<never mind>"},

    // Programs, windows and files
    {"apri", "(apri|aprimi|aprire|avvia|avviare|lancia|lanciare) [un attimo|un po|per favore]"},
    {"open", "open [up]|bring up|launch|pull up"},
    {"sposta", "metti|sposta|porta|manda|affianca"},
    {"move", "move|put|make|send|bring|snap"},
    {"scheda", "scheda|tab"},
    {"la finestra", "[la|questa|sta] finestra [davanti|attiva|corrente|aperta|in primo piano]"},
    {"the window", "[the|this|that|my] [current|front|active|open] window [in front]"},
    {"on the side of the screen", "[half|side|part] [of [the|my] screen]"},
    {"nei miei file",
     "(nei|nelle|nella|nel|in|sul|tra) [i|le] [miei|mie|mia|mio|questo|questa] (file|documenti|"
     "computer|posta|mail|messaggi|calendario|agenda|rubrica|contatti|note|documento|testo|pagina)|"
     "[i|le] (miei|mie) (file|documenti|mail)"},
    {"tra i file", "(nei|tra i|fra i) [miei] (file|documenti)"},
    {"among the files", "(in|among) (my|the) (files|documents)"},
    {"sul web", "(su|con) google|(in|su) internet|(sul|nel) web|online|in rete"},
    {"on the web", "(on|in|with) (google|the (web|internet|net))|online"},
    {"in my files",
     "(in|on|through) (my|this|the) (files|documents|computer|laptop|pc|downloads|email|emails|"
     "mail|inbox|messages|calendar|contacts|notes|appointments|reminders|document|file|text|page)|"
     "my (files|documents|computer|email|emails|mail|inbox|messages|calendar|contacts|"
     "appointments|reminders|notes)"},

    // How much
    {"un po", "[di] (un po|un pochino|un poco|poco)|leggermente|ancora [un po]|di piu"},
    {"a bit", "[just|by] a bit [more]|[just|by] a little [bit] [more]|slightly|some more|some|a "
              "(notch|touch)|even"},

    // Sound and light
    {"rendi", "rendi|fai|metti|mettila|rimetti|voglio"},
    {"regola", "metti|imposta|porta|regola|cambia|alza|abbassa|aumenta|diminuisci"},
    {"change", "set|put|turn|change|make|bring|adjust|raise|lower|increase|decrease|reduce"},
    {"l audio", "[<il>] [<mio>] (volume|audio|suono|sonoro)"},
    {"il volume",
     "il computer|le casse|<l audio> [(di|del|della|dell) (musica|computer|audio|sistema|casse)]|"
     "[la|della] musica|la [tua] voce"},
    {"the sound", "[<the>] (volume|sound|audio|sounds)"},
    {"the named volume", "[<the>] [speaker|speakers|music|system|computer|sound] "
                         "(volume|sound|audio|music|speaker|speakers|song|voice) [level] "
                         "[(of|for|on) [<the>] (speaker|speakers|music|computer|system)]"},
    {"the volume", "<the named volume>|it"},
    // "Make it 8" may as well be said of an alarm.
    {"turn it", "(turn|raise|lower|increase|decrease|reduce) it [up|down] to"},
    {"la luminosita", "[la] luminosita [dello schermo|del monitor|del display]"},
    {"the brightness",
     "[<the>] [screen|display|monitor] brightness [of <the screen>]|<the screen>"},
    {"lo schermo", "[lo|il] (schermo|display|monitor)"},
    {"the screen", "[<the>] (screen|display|monitor)"},
    {"il computer", "[<il>] [<mio>] (schermo|mac|computer|pc|portatile)"},
    {"the computer", "[<the>] (screen|mac|computer|pc|laptop|machine)"},
    {"accendi", "accendi|riaccendi|attiva|riattiva|abilita|riabilita"},
    {"spegni", "spegni|disattiva|disabilita|stacca|togli|disconnetti"},
    {"turn on", "(turn|switch|put) [back] on|enable|activate"},
    {"turn off", "(turn|switch|put|shut) off|disable|deactivate|disconnect [from]"},

    // The calendar and the weather
    {"impegni", "impegni|impegno|appuntamenti|appuntamento|riunioni|riunione|eventi|evento"},
    {"meetings", "meetings|meeting|appointments|appointment|events|event|plans"},
    {"on the day", "[<on my calendar>] [[for|on] {day}|for the day] [<on my calendar>]"},
    {"on my calendar", "(on|in) (my|the) (calendar|schedule|agenda)"},
    {"il meteo", "[il] tempo|<le previsioni>"},
    {"le previsioni", "[il|le|la] (meteo|previsioni [del tempo|meteo]|previsione [del "
                      "tempo]|(bollettino|situazione) meteo)"},
    {"l ombrello", "[l|un|il] ombrello|(la|una) giacca|(il|un) cappotto"},
    {"an umbrella", "((an|my) umbrella|(a|my) (coat|jacket|sweater|raincoat))"},
    {"the weather",
     "[<the>|a] [current|local] (weather [forecast|report|conditions|update]|forecast)"},
    {"fa caldo",
     "(fa|fara) (caldo|freddo|bello|brutto|bel tempo|brutto tempo)|(c e|ci sara) [il|la] "
     "(sole|vento|nebbia|pioggia|neve|bel tempo|brutto tempo)|sara una (bella|brutta) giornata|"
     "(e|sara) (nuvoloso|sereno|soleggiato|ventoso|freddo|caldo|(bel|brutto) tempo)"},
    {"li", "(a|ad|per|di|su|nel|nella|nello|nelle|negli) [<il>] {city}|in {known place}|"
           "(qui|fuori|qua) [(a|in) {city}]"},
    {"there", "<here> [(in|at) {city}]|[down|over|up|out] (at {city}|(in|for|of|near) ({city}|the "
              "{known place}))"},
    {"here", "[for] (here|outside|out [there]|nearby|close by|(around|near) (here|me|us)|"
             "in (this|my) (area|city|town))"},
    {"li e quando", "[<li>] [<adesso>] [[per|di] {day}] [<li>] [<adesso>]"},
    {"there and then", "[<there>] [<now>] [[for|on|over|during] [the] {day}] [<there>] [<now>]"},
    {"adesso", "adesso|ora|in questo momento|al momento|piu tardi"},
    {"now", "now|right now|currently|at the moment|later"},

    // Things
    {"il", definiteArticle},
    {"al", toTheThing},
    {"mio", "[il|la|i|le] (mio|mia|miei|mie|tuo|tua|tuoi|tue)"},
    {"un nuovo", "un|uno|una|un altro|un altra|[un|una] (nuovo|nuova)"},
    {"the", "the|my|your|this|that"},
    {"a new", "a|an|another|[a] (new|second)|one more"},

    // Days
    {"giorno della settimana", "lunedi|martedi|mercoledi|giovedi|venerdi|sabato|domenica"},
    {"weekday", "monday|tuesday|wednesday|thursday|friday|saturday|sunday"},
    {"parte del giorno", "mattina|mattino|pomeriggio|sera|notte"},
    {"part of the day", "morning|afternoon|evening|night"},

    // Clock times and durations
    {"alle", "[alle] ore|alle|all|per le [ore]|per l|a|per|verso le|alle ore|intorno alle"},
    {"at", "at|for|to|by|around|about|at about|at around"},
    {"ricordami", "(ricordami|ricordarmi) [anche]|[<metti>] [un] promemoria"},
    {"remind me", "remind me [also]|[<set>] [a] reminder [for me]"},
    {"a quell ora", "[per] ({day}|{days}) <a un ora>|<a un ora> [[di|del] ({day}|{days})]"},
    {"a un ora", "(alle [ore]|all|a|verso (le|l)|intorno (alle|all)) {time}"},
    {"at that time", "[on|for] ({day}|{days}) <at a time>|<at a time> [[on] ({day}|{days})]"},
    {"at a time", "(at [about|around]|around) {time}"},
    {"quando", "[<alle>] {time} [[di|per|del|della] {day}|[per|dei|nei|di] {days}]|"
               "[per|di] ({day}|{days}) [<alle>] {time}"},
    {"when", "[in the morning] [<at>] {time} [[on|for] {day}|[for] {days}]|[for|on] ({day}|{days}) "
             "[<at>] {time}"},

    // Corrections
    {"invece", instead},
    {"mettilo",
     "facciamo|fallo|falla|fai|mettilo|mettila|cambialo|cambiala|spostalo|spostala|meglio|"
     "volevo dire|intendevo|<invece>|(sposta|metti|porta|cambia|fai) it [a]"},
    {"chiamalo", "(chiamalo|chiamala|rinominalo|rinominala) [in]"},
    {"make it",
     "(make|change|set|move|put|push) (it|that) [to|for]|i (meant|mean)|<invece>|better"},
    {"call it", "(call|name|rename) (it|that) [to]"},
};

} // namespace

// The view points into the table's text, so callers need not copy it, but it may hold further
// groups and slots that they have to resolve themselves. Some groups, such as "there and then",
// consist of optional parts only and can come out as no words at all, which callers have to
// expect. A group must not lead back to itself through the names in its pattern, because resolving
// it could then go on without end.
std::string_view group(std::string_view name) {
    // The search runs from the top and compares whole names exactly, case and spaces included.
    // Rows may therefore name groups that stand further down, as "the sound" does with "<the>",
    // and rows can be moved freely. Both languages share the one set of names, so each must be
    // unique: of two equal ones, only the first would be found. A name without a row yields the
    // end of the array, which must not be read, so renaming a group means changing each pattern
    // that names it.
    return std::ranges::find(groups, name, &Group::name)->pattern;
}

} // namespace vebo::sentences
