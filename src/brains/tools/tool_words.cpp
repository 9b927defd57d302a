/*
 * Scores how well names that a model made up fit the names that tools and parameters have, using
 * two tables of English and Italian synonyms, one for actions and one for things. A name is first
 * broken into words; the other checks then compare whole words, exactly and with regard to case,
 * against the table lines. An action counts as alike in both directions, while a thing is matched
 * only towards the word that begins its line. The tables are constant and nothing is kept between
 * calls, so the checks can be made in any order.
 */
#include "brains/tools/tool_words.h"

#include <algorithm>

#include "language/duration_words.h"
#include "language/text_normalizer.h"

namespace vebo::ToolWords {

/// Words for what is done. Each line has words of one meaning; a word may stand in several.
static constexpr const char *verbs[] = {
    ("add append start create new make set insert save begin crea aggiungi nuovo nuova inserisci "
     "segna "
     "salva imposta avvia metti"),
    "more add extend lengthen prolong increase longer aggiungi allunga prolunga aumenta",
    "less reduce shorten decrease subtract shorter togli accorcia riduci",
    "list get show read check elenca mostra leggi vedi",
    "status get show read check list stato quanto manca",
    "find search look cerca trova",
    "cancel stop delete remove clear end annulla ferma cancella rimuovi elimina togli",
    "forget delete remove dimentica cancella",
    "remember store save add ricorda salva memorizza",
    "remove delete cancel off rimuovi elimina cancella togli", // "cross off"
    "change update edit move reschedule cambia modifica sposta aggiorna",
    "rename rinomina",
    "complete done finish completa fatto finito",
    "open launch start run apri avvia lancia",
    "quit close exit stop chiudi esci",
    "run execute start esegui lancia avvia",
    "play start listen riproduci suona metti ascolta",
    "write type insert scrivi digita inserisci",
    "control key command comando",
    "report result resoconto risultato",
    "up increase raise louder higher su alza aumenta",
    "down decrease lower quieter giu abbassa diminuisci",
    "mute silence off muto silenzia",
    "play resume continue unpause riprendi continua",
    "pause stop halt pausa ferma",
    "next skip forward prossima successiva avanti",
    "previous back indietro precedente",
    "on true enable acceso attiva accendi",
    "off false disable spento disattiva spegni",
    "faster quicker veloce velocemente piu",
    "slower lento lentamente piano",
};

/// Words for things. Each line begins with the one that a tool or a parameter has for it.
static constexpr const char *things[] = {
    "app application program software applicazione programma",
    "name app application program title nome applicazione programma titolo",
    "url website site page link address sito pagina indirizzo",
    "web internet online google browser",
    "query search what term text cosa ricerca testo song artist album genre title brano artista "
    "genere",
    "music song songs track artist playlist musica canzone brano",
    "media player playback track lettore",
    "volume audio sound suono",
    "level value percent percentage volume livello valore",
    "timer countdown alarm sveglia",
    "alarm sveglia svegliami",
    "seconds duration length secondi durata time tempo",
    "time at hour when ora orario quando",
    "label name title etichetta nome titolo",
    ("calendar event appointment meeting agenda calendario evento eventi impegno "
     "appuntamento"),
    "reminders reminder remind promemoria todo task",
    "title name subject summary text event reminder titolo nome oggetto testo promemoria evento",
    "day date when giorno data quando",
    "start begin from when date time datetime inizio quando data ora",
    "due when date time datetime at scadenza quando data ora",
    "minutes duration length minuti durata",
    "look see read screen guarda vedi leggi schermo",
    "screen window schermo finestra",
    "selection selected selezione selezionato",
    "clipboard copied appunti copiato",
    "text content body message line item testo contenuto messaggio riga voce",
    "note memo nota appunto",
    "files file document documento documenti",
    "index number indice numero",
    "memory fact memoria fatto ricordo",
    "weather forecast meteo previsioni",
    "city location place town where citta luogo dove",
    "computer system device sistema",
    "settings setting preferences impostazioni",
    "dark theme tema scuro",
    "window finestra",
    "shortcut scorciatoia",
    "calculate calculator calculation math compute calc calcola calcolo",
    "delegate agent ask affida delega agente",
    "agent name agente",
    "project repo repository folder progetto",
    "jobs job lavori lavoro",
    "id number job numero",
    "usage tokens cost consumo",
    "git repo repository",
    "action command operation type azione comando operazione tipo",
    "change action direction cambio azione",
    "draw picture drawing disegna disegno",
    "speed rate velocita",
};

// Compares whole words, so "song" isn't found by way of "songs". Passing the same word twice asks
// only whether the line has it.
static bool stand(const char *line, const QString &word, const QString &other) {
    // Latin-1 and single spaces are what the table lines must keep to: an accented letter saved as
    // UTF-8 would be read as two characters and match nothing, which is why they have "giu" and
    // "citta".
    const QStringList words = QString::fromLatin1(line).split(' ');
    return words.contains(word) && words.contains(other);
}

// Any place in a line will do here, whereas isThing() asks for the wanted word at the beginning.
static bool isAnyThing(const QString &word) {
    return std::ranges::any_of(things, [&](const char *line) { return stand(line, word, word); });
}

// Gives the words in the order of the name, a plural cut to its singular where only the singular
// is in the table of things.
QStringList split(const QString &name) {
    QString spaced;
    for (const QChar character : name) {
        // A capital begins a word only after something that is neither a space nor a capital:
        // "eventID" becomes "event ID", while "URL" stays whole.
        if (character.isUpper() && !spaced.isEmpty() && !spaced.back().isSpace() &&
            !spaced.back().isUpper())
            spaced += ' ';
        // Underscores, dots and hyphens become spaces, so "crea_promemoria" falls into two words.
        spaced += character.isLetterOrNumber() ? character : QChar(' ');
    }
    QStringList words = TextNormalizer::words(spaced);
    // A plural that the table has itself, such as "files", stays as it is; "labels" isn't there
    // but "label" is, so it loses its "s".
    for (QString &word : words) // "labels", and not "hours", which are no hour
        if (word.endsWith('s') && !isAnyThing(word) && isAnyThing(word.chopped(1)) &&
            !DurationWords::unitSeconds(word))
            word.chop(1);
    return words;
}

// Works in one direction: "nota" is a "note", but "note" is no "nota", since no line begins with
// that. The space behind the wanted word keeps it from matching the start of a longer one.
bool isThing(const QString &word, const QString &wanted) {
    return word == wanted || std::ranges::any_of(things, [&](const char *line) {
               return QString(line).startsWith(wanted + ' ') && stand(line, word, wanted);
           });
}

/// "Set" has more meanings than "alarm".
static double areAlike(const QString &word, const QString &wanted) {
    const auto hasBoth = [&](const char *line) { return stand(line, word, wanted); };
    // The order decides for words that both tables have: "begin" for "start" gets 0.92 as a thing
    // before the 0.9 of the verbs is tried. Unlike the things, a line of verbs counts whichever of
    // its words is wanted.
    return word == wanted                        ? 1
           : isThing(word, wanted)               ? 0.92
           : std::ranges::any_of(verbs, hasBoth) ? 0.9
                                                 : 0;
}

// The weighted mean, over the wanted words, of the best match that each finds in the name. Words
// that only the name has cost nothing, so swapping the two lists can change the result.
double likeness(const QStringList &name, const QStringList &wanted) {
    double all = 0, found = 0;
    for (const QString &word : wanted) {
        // For "delete event", the tool "create event" gets (1 * 0 + 2 * 1) / 3, about 0.67, but
        // "delete note" only (1 * 1 + 2 * 0) / 3, about 0.33. A word in both tables, such as
        // "start", weighs 2.
        const double weight = isAnyThing(word) ? 2 : 1;
        double best = 0;
        // One word of the name may serve several wanted words, as none is used up.
        for (const QString &one : name)
            best = std::max(best, areAlike(one, word));
        all += weight;
        found += weight * best;
    }
    // Without wanted words there is nothing to divide by, and the fit is 0.
    return all > 0 ? found / all : 0;
}

static bool isVerb(const QString &word) {
    return std::ranges::any_of(verbs, [&](const char *line) { return stand(line, word, word); });
}

bool tellAny(const QStringList &name) {
    return std::ranges::any_of(name, isVerb);
}

// One wanted verb without a counterpart in the name is enough: "delete" shares no line with "run",
// so "delete shortcut" differs from "run shortcut", while "launch" shares one and doesn't.
bool tellOther(const QStringList &name, const QStringList &wanted) {
    const auto isMissing = [&](const QString &word) {
        return isVerb(word) && std::ranges::none_of(name, [&](const QString &one) {
                   return areAlike(one, word) > 0;
               });
    };
    // A name without a verb, such as "calendar", contradicts nothing, hence the check before the
    // wanted words are looked at.
    return tellAny(name) && std::ranges::any_of(wanted, isMissing);
}

// One such word anywhere in the field is enough, so "reminder_minutes" counts by its first.
bool isOfNotice(const QString &field) {
    static const QStringList words{"alert",    "before", "notice",    "notification", "notify",
                                   "reminder", "avviso", "preavviso", "promemoria"};
    return std::ranges::any_of(split(field),
                               [](const QString &word) { return words.contains(word); });
}

} // namespace vebo::ToolWords
