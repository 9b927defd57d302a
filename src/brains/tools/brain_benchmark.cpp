/*
 * Pairs Italian requests with the reaction that each calls for, and judges what a brain made of
 * one. A caller takes the list from cases, puts the utterances to a brain and hands the resulting
 * actions to passed, along with whether it spoke. Nothing is carried out here, and only the choice
 * of tool counts, not the arguments.
 */
#include "brains/tools/brain_benchmark.h"

#include <algorithm>

namespace vebo::BrainBenchmark {

// The expected names are compared letter by letter with BrainAction::tool, so a renamed tool has
// to be renamed here, too. The request to add the tests as well names no project and only makes
// sense after the one before it, so keep those two together.
QList<Case> cases() {
    return {
        {"che ore sono?", "speech"},
        {"quanto fa il 18 percento di 240?", "calculate"},
        {"chi era Ottavio Brenna, in breve", "speech"},
        {"mettimi un po' di musica rilassante", "play_music"},
        {"sistema il bug del login nel progetto giardino", "delegate"},
        {"e poi aggiungi anche i test", "delegate"},
        {"chiedi a ChatGPT una ricetta per la carbonara", "delegate"},
        {"apri il calendario", "open_app"},
        {"abbassa un po' l'audio che è troppo alto", "set_volume"},
        {"ciao Vebo, come stai?", "speech"},
        {"come va il lavoro su lanterna?", "jobs"},
        {"fammi partire un conto alla rovescia di un quarto d'ora", "timer"},
        {"domattina svegliami alle sette meno un quarto", "timer"},
        {"ho qualcosa in programma dopodomani?", "calendar"},
        {"segnami il dentista giovedì alle 15", "calendar"},
        {"ricordami di comprare il pane stasera alle 19", "reminders"},
        {"cosa mi resta da fare nella lista dei promemoria?", "reminders"},
        {"spiegami l'errore che ho sullo schermo", "look"},
        {"traduci in inglese il testo che ho selezionato", "look"},
        {"riassumi quello che ho copiato", "look"},
        {"scrivi una mail al prof per dire che domani sono assente", "write_text"},
        {"dove ho messo la presentazione sulle vendite?", "files"},
        {"tieni presente che il mio volo parte alle 8", "memory"},
        {"domani a Roma mi serve l'ombrello?", "weather"},
        {"quanta carica mi resta sul portatile?", "computer_settings"},
        {"passa al tema scuro", "computer_settings"},
        {"fai partire il mio comando rapido Buongiorno", "run_shortcut"},
        {"segnati in una nota che devo pagare la bolletta", "make_note"},
        {"cosa ha fatto l'ultimo lavoro?", "jobs"},
        {"che differenza c'è tra un mutuo a tasso fisso e uno variabile?", "speech"},
        {"che file ha toccato l'ultimo lavoro su giardino?", "git"},
        {"quanti token hanno consumato oggi gli agenti?", "usage"},
    };
}

bool passed(const Case &test, const QList<BrainAction> &actions, bool spoke) {
    // A spoken answer must come without calls: even one that wasn't understood makes it fail.
    if (test.expected == "speech")
        return spoke && actions.isEmpty();
    // One understood call of the right tool is enough, whatever else was called or said. For
    // "timer", the calls calendar and timer pass, while a timer call whose arguments gave no deed
    // fails, as does an empty list.
    return std::ranges::any_of(actions, [&](const BrainAction &action) {
        return !action.isUnknown() && action.tool == test.expected;
    });
}

} // namespace vebo::BrainBenchmark
