/*
 * Lists the words that sort a spoken request about the screen: a question, some other order, an
 * action on the screen, or a short reply during a walkthrough. The tables hold phrases without
 * values, and they overlap: "dove" is a question word and also asks for a step again, "stop" is a
 * screen verb and also ends the walkthrough. The words alone thus don't settle the meaning; it
 * also depends on whether a walkthrough is going on and on what else is said.
 */
#pragma once

#include "language/vocabulary/phrase.h"

/// Questions, and what is said about the screen.
namespace vebo::V {

// "dov", "cos" and "qual" are shortened forms, as in "dov e" for "dov'è". Requests to be shown or
// told something, such as "mostrami" and "explain", count as questions here and are therefore not
// repeated in otherOrders.
inline constexpr Phrase questionWords[] = {
    "dove", "dov", "come", "cos", "cosa", "che", "quale", "quali", "qual", "perche", "quando",
    "chi", "quanto", "mostrami", "indicami", "spiegami", "where", "how", "what", "why",
    "which", "who", "when", "show", "explain", "is", "are", "does", "do",
};

/// What else a request begins with, and no name.
inline constexpr Phrase otherOrders[] = {
    "prenota", "compra", "chiama", "chiamami", "racconta", "raccontami", "dimmi", "dammi", "leggi",
    "leggimi", "canta",
    "trova", "traduci", "riassumi", "ricordami", "ricorda", "svegliami", "puoi", "posso", "voglio",
    "vorrei", "c", "mi",
    "book", "buy", "tell", "call", "read", "sing", "give", "say", "find", "translate", "remind",
    "remember", "wake", "ask", "let", "can", "could", "would", "will", "should", "did", "i", "am",
    "implement", "refactor", "review", "test", "run", "check", "build", "commit", "look", "help",
    "implementa", "controlla", "esegui",
};

/// Imperatives, and Italian infinitives.
inline constexpr Phrase screenVerbs[] = {
    "disegna", "disegnami", "disegnare", "draw", "sketch", "apri", "chiudi", "clicca", "premi",
    "attiva", "disattiva", "accendi", "spegni", "seleziona", "scrivi", "digita", "cerca", "compila",
    "salva", "invia", "manda", "scorri", "vai", "imposta", "cambia", "sposta", "copia", "incolla",
    "elimina", "cancella", "aggiungi", "togli", "rimuovi", "abilita", "disabilita", "metti", "crea",
    "rinomina", "ingrandisci", "riduci", "minimizza", "avvia", "ferma", "riproduci", "silenzia",
    "trascina", "aggiorna", "scarica", "carica", "aprire", "chiudere", "cliccare", "premere",
    "attivare", "disattivare", "accendere", "spegnere", "selezionare", "scrivere", "digitare",
    "cercare", "compilare", "salvare", "inviare", "mandare", "scorrere", "andare", "impostare",
    "cambiare", "spostare", "copiare", "incollare", "eliminare", "cancellare", "aggiungere",
    "togliere", "rimuovere", "abilitare", "disabilitare", "mettere", "creare", "rinominare",
    "avviare", "fermare", "aggiornare", "scaricare", "caricare", "rendi", "rendere", "migliora",
    "migliorare", "colora", "colorare", "riempi", "riempire", "fammi", "fai", "fare", "sistema",
    "sistemare", "correggi", "correggere", "allinea", "allineare", "rimpicciolisci", "ruota",
    "ruotare", "duplica", "raggruppa", "evidenzia", "sottolinea", "esporta", "esportare", "stampa",
    "stampare", "condividi", "inoltra", "allega", "rispondi", "zooma", "ordina", "filtra", "unisci",
    "ritaglia", "annulla", "ripristina", "inserisci", "inserire", "make", "improve", "color",
    "colour", "fill", "fix", "align", "rotate", "duplicate", "group", "highlight", "underline",
    "export", "print", "share", "forward", "attach", "reply", "zoom", "sort", "filter", "merge",
    "crop", "undo", "redo", "insert", "put", "open", "close", "click", "press", "turn", "enable",
    "disable", "select", "type", "write", "search", "save", "send", "scroll", "go", "set", "change",
    "move", "copy", "paste", "delete", "remove", "add", "create", "rename", "switch", "start",
    "stop", "play", "pause", "mute", "unmute", "minimize", "maximize", "drag", "refresh",
    "download", "upload",
};

/// Pronouns that are glued to an Italian imperative.
inline constexpr Phrase clitics[] = {
    "lo", "la", "li", "le", "ne", "mi", "ci", "glielo", "gliela",
};

// "vai avanti" has to be taken as a whole, because "vai" by itself is one of the screenVerbs. "e
// poi" and "then what" are questions in form, but ask for the next step too.
inline constexpr Phrase nextStep[] = {
    "fatto", "avanti", "prossimo", "next", "done", "ok fatto", "vai avanti", "e poi", "then what",
};

// "dove" and "where" are questionWords as well: alone they can mean the step just given, while
// "where is the button" asks something new.
inline constexpr Phrase repeatStep[] = {
    "ripeti", "repeat", "di nuovo", "non lo trovo", "dove", "where", "again",
};

// "stop" and "ferma" are screenVerbs too, so "stop the video" begins with the same word as a
// request to end. "fine" is here as the Italian word for the end.
inline constexpr Phrase endWalkthrough[] = {
    "stop", "basta", "fine", "esci", "end", "quit", "ferma",
};

} // namespace vebo::V
