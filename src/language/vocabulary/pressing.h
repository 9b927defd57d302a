#pragma once

#include "language/vocabulary/phrase.h"

/// What buttons and dialogs say, by which Vebo knows whether a click needs the user's word.
namespace vebo::V {

// What can't be taken back, as programs tell it
inline constexpr Phrase deleting[] = {
    "elimina", "eliminare", "eliminato", "eliminata", "eliminati", "eliminate", "cancella", "cancellare",
    "cancellato", "cancellata", "cancellati", "cancellate", "svuota", "svuotare", "disinstalla", "formatta",
    "definitivamente", "irreversibile",
    "delete", "deletes", "deleted", "erase", "erases", "erased", "wipe", "wiped", "empty", "uninstall", "format disk",
    "permanently", "irreversible", "can t be undone", "cannot be undone",
};
inline constexpr Phrase losing[] = {
    "perdere", "perse", "persi", "perso", "persa", "perderai", "scarta", "scartare", "senza salvare", "non salvare",
    "lose", "lost", "discard", "discarded", "without saving", "don t save", "unsaved",
};
inline constexpr Phrase replacing[] = {
    "esiste gia", "sovrascrivi", "sovrascrivere", "sovrascriverlo", "sovrascritto", "sostituirlo",
    "already exists", "overwrite", "overwriting", "overwritten", "replace it", "replace the existing",
};
inline constexpr Phrase paying[] = {
    "paga", "pagare", "pagamento", "acquista", "acquistare", "compra", "comprare", "bonifico", "abbonati",
    "pay", "payment", "buy", "purchase", "checkout", "place order", "order now", "donate", "subscribe",
};
inline constexpr auto grave = joined(deleting, losing, replacing, paying);

/// A "no" to this is as grave.
inline constexpr Phrase offeringToSave[] = {
    "salvare",
    "save changes", "save the changes", "save your changes", "want to save", "wish to save", "save before",
};

// What users say who want it so; also with an ending, such as "lo" or "s"
inline constexpr Phrase wantingGone[] = {
    "butta", "cancella", "disinstalla", "elimina", "formatta", "leva", "rimuovi", "rimuove", "sbarazza", "svuota", "togli",
    "clear", "delete", "deleting", "ditch", "empty my", "empty the", "erase", "erasing", "get rid", "remove", "removing",
    "scrap", "throw", "trash", "uninstall", "wipe",
};
inline constexpr auto wantingNotKept = joined(wantingGone, {
    "perde", "scarta", "senza salvare", "non salvare",
    "discard", "don t save", "lose", "losing", "not save", "without saving",
});
inline constexpr Phrase wantingReplaced[] = {
    "aggiorna", "rimpiazza", "sostituire", "sostituisci", "sovrascrive", "sovrascrivi",
    "overwrite", "replace", "replacing", "update", "updating",
};
inline constexpr auto wantingToPay = joined(paying, {"ordina", "order", "buying", "paying"});

// Where something would be lost, these keep it.
inline constexpr Phrase backingOut[] = {"annulla", "indietro", "mantieni", "no", "cancel", "back", "keep"};
inline constexpr auto waysToKeep = joined(backingOut, {"salva", "save"});

/// They mean what is said around them.
inline constexpr Phrase agreeing[] = {
    "accetta", "accetto", "applica", "avanti", "conferma", "consenti", "continua", "fatto", "fine", "ok", "procedi", "si",
    "accept", "agree", "allow", "apply", "confirm", "continue", "done", "finish", "i agree", "next", "okay", "proceed", "yes",
};

/// A browser's own buttons
inline constexpr Phrase leavingPage[] = {
    "avanti", "chiudi scheda", "indietro", "pagina iniziale", "ricarica", "torna indietro", "vai indietro",
    "back", "close tab", "forward", "go back", "go forward", "home", "refresh", "reload",
};

inline constexpr Phrase pasting[] = {"incolla", "paste"};

/// A button that says no more than this only shows something.
inline constexpr Phrase looking[] = {"mostra dettagli", "show details"};

} // namespace vebo::V
