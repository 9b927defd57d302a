#pragma once

#include "language/vocabulary/phrase.h"

/// What buttons and dialogs say, by which Vebo knows whether a click needs the user's word.
namespace vebo::V {

// clang-format off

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
    "conferma ordine", "tuo ordine", "bonifico", "prenota", "dona", "abbonati", "abbonamento",
    "pay", "payment", "buy", "purchase", "checkout", "place order", "order now", "your order",
    "book now", "donate", "subscribe", "subscription",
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
inline constexpr Phrase saving[] = {"salva", "save"};

/// They mean what is said around them.
inline constexpr Phrase bareConsent[] = {
    "ok", "si", "continua", "applica", "fatto", "fine", "avanti",
    "okay", "yes", "continue", "apply", "done", "finish", "next",
};

/// A button that begins so leads to whatever it names: "next message", "show older".
inline constexpr Phrase leading[] = {
    "mostra", "vedi", "prossimo", "prossima", "successivo", "successiva", "precedente", "nascondi",
    "show", "see", "view", "next", "previous", "hide",
};

/// "Put the mug into the basket" presses "Add to basket".
inline constexpr Phrase adding[] = {"aggiungi", "metti", "add", "put"};

/// A button that says nothing else shows or chooses something. What adds, keeps or passes on may be a
/// rule for all mail, and is for whoever names it.
inline constexpr Phrase harmlessOnButtons[] = {
    "mostra", "nascondi", "dettagli", "altro", "meno", "precedente", "successivo", "prossimo", "su",
    "giu", "sinistra", "destra", "primo", "prima", "ultimo", "ultima", "cerca", "trova", "filtra",
    "ordina", "apri", "aggiorna", "ricarica", "modifica", "zoom", "ingrandisci", "riduci", "adatta",
    "riproduci", "pausa", "ferma", "volume", "aiuto", "informazioni", "menu", "opzioni",
    "impostazioni", "preferenze", "proprieta", "seleziona", "tutto", "tutti", "niente", "copia",
    "incolla", "taglia", "ripeti", "grassetto", "corsivo", "sottolineato", "nuovo", "nuova",
    "anteprima", "espandi", "comprimi", "scheda", "finestra",
    "pagina", "oggi", "giorno", "settimana", "mese", "anno", "calendario", "elenco", "griglia",
    "icone", "ruota", "sfoglia", "scegli", "cartella", "file", "come", "schermo", "intero",
    "testo", "piu", "grande", "piccolo",
    "show", "hide", "view", "details", "more", "less", "previous", "up", "down", "left",
    "right", "top", "bottom", "first", "last", "search", "find", "filter", "sort", "open", "refresh",
    "reload", "edit", "in", "out", "fit", "play", "pause", "stop", "mute", "help", "about", "home",
    "tools", "options", "settings", "preferences", "properties", "select", "all", "none", "copy",
    "paste", "cut", "undo", "redo", "bold", "italic", "underline", "new",
    "as", "preview", "expand", "collapse", "minimize", "maximize", "tab", "window",
    "page", "today", "day", "week", "month", "year", "calendar", "list", "grid", "icons", "rotate",
    "browse", "choose", "folder", "full", "screen", "fullscreen", "text", "larger", "bigger",
    "smaller", "older", "newer", "the", "a", "an", "this",
    "by", "of", "to", "il", "la", "le", "i", "gli", "un", "una", "questo", "questa", "per", "di",
};

/// A request that holds one of these names a button to be pressed.
inline constexpr Phrase pressing[] = {
    "premi", "premere", "clicca", "cliccare", "schiaccia", "tocca", "scegli",
    "press", "click", "push", "tap", "hit", "choose",
};

// clang-format on

} // namespace vebo::V
