#pragma once

#include "language/vocabulary/phrase.h"

/// What buttons and dialogs say, by which Vebo knows whether a click needs the user's word.
namespace vebo::V {

// What can't be taken back, in a question or on a button
inline constexpr Phrase deleting[] = {
    "elimina", "eliminare", "verra eliminato", "verranno eliminati", "cancella", "cancellare",
    "rimuovi", "rimuovere", "cestino", "svuota", "svuotare", "disinstalla", "formatta", "formattare",
    "definitivamente", "disattiva account", "chiudi account",
    "delete", "be deleted", "remove", "be removed", "erase", "wipe", "trash", "empty trash", "empty bin",
    "clear all", "uninstall", "format disk", "reset", "permanently", "deactivate", "close account",
};
inline constexpr Phrase losing[] = {
    "perdere", "perse", "persi", "perso", "perderai", "scarta", "scartare", "senza salvare",
    "non salvare", "non salvate", "salvare le modifiche", "ripristina", "irreversibile",
    "lose", "lost", "discard", "unsaved", "without saving", "don t save", "not saved",
    "save changes", "save the changes", "save your changes", "revert", "irreversible",
    "cannot be undone", "can t be undone",
};
inline constexpr Phrase replacing[] = {
    "sostituisci", "sostituire", "sostituirlo", "sostituirla", "sostituito", "sovrascrivi",
    "sovrascrivere", "sovrascritto", "esiste gia",
    "replace", "replaced", "replacing", "overwrite", "overwritten", "already exists",
};
inline constexpr Phrase paying[] = {
    "paga", "pagare", "pagamento", "acquista", "acquistare", "acquisto", "compra", "comprare",
    "conferma ordine", "tuo ordine", "bonifico", "dona", "abbonati", "abbonamento",
    "pay", "payment", "buy", "purchase", "checkout", "place order", "order now", "your order",
    "donate", "subscribe", "subscription",
};
inline constexpr Phrase sending[] = {
    "invia", "inviare", "spedisci", "spedire", "pubblica", "pubblicare", "condividi",
    "condividere", "trasferisci",
    "send", "be sent", "publish", "post", "tweet", "submit", "transfer", "share",
};

/// A button with one of these does nothing at all.
inline constexpr Phrase waysOut[] = {
    "annulla", "indietro", "torna indietro", "chiudi", "no", "non ora", "piu tardi", "ignora",
    "cancel", "back", "go back", "close", "not now", "later", "dismiss", "keep editing",
};
/// Where something would be lost, these keep it.
inline constexpr Phrase waysToKeep[] = {
    "annulla", "indietro", "torna indietro", "salva", "mantieni", "continua a modificare",
    "cancel", "back", "go back", "save", "keep", "keep editing",
};

/// In whatever language the program speaks
inline constexpr Phrase saving[] = {"salva", "save", "save this", "keep", "keep this"};

/// They mean what is said around them.
inline constexpr Phrase bareConsent[] = {
    "ok", "si", "continua", "applica", "fatto", "fine", "avanti",
    "okay", "yes", "continue", "apply", "done", "finish", "next",
};

/// "Put the mug into the basket" presses "Add to basket".
inline constexpr Phrase adding[] = {"aggiungi", "metti", "add", "put"};

/// Known as a whole: "Cancel" leaves all as it is, "Cancel this week" doesn't.
inline constexpr Phrase harmlessOnButtons[] = {
    "dettagli", "cerca", "trova", "filtra", "aggiorna", "ricarica", "modifica", "ingrandisci",
    "riduci", "adatta", "riproduci", "pausa", "aiuto", "informazioni", "menu", "opzioni", "impostazioni", "preferenze",
    "proprieta", "seleziona", "seleziona tutto", "tutti", "tutto", "niente", "copia", "incolla", "taglia", "ripeti",
    "grassetto", "corsivo", "sottolineato", "nuovo", "nuova scheda", "nuova finestra", "chiudi scheda", "anteprima",
    "espandi", "comprimi", "calendario", "elenco", "griglia", "schermo intero", "ruota a sinistra", "ruota a destra",
    "sfoglia", "scegli file", "scegli cartella", "nascondi dettagli", "su", "giu", "sinistra", "destra", "home",
    "details", "search", "find", "filter", "sort", "refresh", "reload", "edit", "fit", "play", "pause", "mute",
    "help", "about", "options", "settings", "preferences", "properties", "select", "select all", "all", "none", "copy",
    "paste", "cut", "undo", "redo", "bold", "italic", "underline", "new", "new tab", "new window", "close tab",
    "preview", "expand", "collapse", "minimize", "maximize", "calendar", "list", "grid", "full screen", "fullscreen",
    "rotate left", "rotate right", "browse", "choose file", "choose folder", "hide details", "up", "down", "left", "right",
};
/// "Open" may be for a door, and "Ordina" places an order as well.
inline constexpr Phrase unclearAlone[] = {"apri", "ordina", "open"};
/// "Show details", "Next page", "Sort by name": whatever these words say together only looks.
inline constexpr Phrase looking[] = {
    "mostra", "vedi", "visualizza", "apri", "prossimo", "prossima", "successivo", "successiva", "precedente", "precedenti",
    "primo", "prima", "ultimo", "ultima", "altro", "altri", "altre", "meno", "piu", "ordina", "zoom", "oggi",
    "show", "see", "view", "open", "next", "previous", "first", "last", "more", "less", "older", "newer", "larger",
    "bigger", "smaller", "sort", "today",
};
/// "Save as…" only opens a dialog, in which each button counts again.
inline constexpr Phrase openingDialogs[] = {
    "salva", "stampa", "esporta", "importa", "inserisci", "imposta", "trova", "cerca", "sostituisci", "vai", "rinomina",
    "save", "print", "export", "import", "insert", "setup", "set", "find", "search", "replace", "go", "rename",
};
inline constexpr Phrase lookedAt[] = {
    "dettagli", "tutto", "tutti", "tutte", "pagina", "giorno", "settimana", "mese", "anno", "calendario", "elenco",
    "griglia", "icone", "menu", "opzioni", "impostazioni", "preferenze", "proprieta", "informazioni", "risultati",
    "messaggio", "messaggi", "mail", "foto", "immagine", "brano", "diapositiva", "capitolo", "cartella", "file", "testo",
    "grande", "piccolo", "per", "come", "con", "nome", "data", "copia",
    "details", "all", "page", "day", "week", "month", "year", "calendar", "list", "grid", "icons", "options",
    "settings", "preferences", "properties", "info", "results", "message", "messages", "email", "photo", "picture", "image",
    "track", "song", "slide", "chapter", "folder", "text", "in", "out", "by", "as", "name", "date", "size", "copy", "pdf",
};

/// A request that holds one of these names a button to be pressed.
inline constexpr Phrase pressing[] = {
    "premi", "premere", "clicca", "cliccare", "schiaccia", "tocca", "scegli",
    "press", "click", "push", "tap", "hit", "choose",
};

} // namespace vebo::V
