/*
 * Sorts requests by their words in two ways. The first tables tell whether somebody wants words to
 * hear or read, wants something done, or speaks to others; for some verbs the thing asked for
 * decides. The later tables gather verbs by what is to happen to a thing, and aims ties each of
 * them to its Aim. Tables are built from one another with joined, so the smaller ones must be
 * declared first, and a word added to one of those also reaches the larger one.
 */
#pragma once

#include <utility>

#include "language/vocabulary/small_words.h"

/// What the words of a request tell of what is wanted: a deed, or words to hear or to read.
namespace vebo::V {

/// Whoever begins so wants to hear or to read something.
inline constexpr Phrase askingForWords[] = {
    "c e", "che", "chi", "ci sono", "com", "come", "cos", "cosa", "dov", "dove", "e vero", "perche", "qual",
    "quale", "quali", "quando", "quanta", "quante", "quanti", "quanto", "sai",
    "aiutami a", "augurami", "canta", "completa", "consiglia", "conta", "controlla se", "coniuga", "dici",
    "giochiamo", "guarda se", "indovina", "inventa", "lancia un dado", "lancia una moneta", "pensa a",
    "scegli un", "tira", "tirami su",
    "confronta", "consigliami", "continua", "descrivi", "dimmi", "dirmi", "elenca", "leggi",
    "parlami", "racconta", "riassumi", "ricordami chi", "ricordami come", "ricordami cosa", "ripeti",
    "riscrivi", "secondo te", "spiega", "suggerisci", "ti parli", "ti racconti", "ti spieghi", "traduci", "vai avanti",
    "are", "aren t", "arent", "did", "do i", "do they", "do we", "do you", "does", "how", "is", "isn t", "isnt",
    "should", "was", "were", "what", "when", "where", "which", "who", "whose", "why",
    "calculate", "check if", "check whether", "cheer me up", "choose a", "come up with", "convert", "count",
    "finish the", "finish this", "flip a", "guess", "help me choose",
    "help me decide", "help me understand", "imagine",
    "let s play", "make up", "name", "pick a", "pretend", "quiz me", "roll a", "roll two", "sing", "solve",
    "teach me", "think of", "toss a", "wish",
    "compare", "continue", "define", "describe", "explain", "find out", "go on", "keep going", "proofread",
    "read", "recommend", "remind me how", "remind me what", "remind me who", "repeat", "rephrase", "rewrite", "say",
    "spell", "suggest", "summarise", "summarize", "talk about", "tell me", "tell us", "tell you", "translate",
};

/// They ask for words, unless a time follows.
inline constexpr Phrase asking[] = {
    "calcola", "cerca", "cercami", "can", "estimate", "google", "list", "look up", "rank", "search", "sort",
};

/// It depends on what is wanted: a joke or a taxi.
inline constexpr Phrase giving[] = {
    "dammi", "fammi", "trova", "trovami",
    "can i get", "can i have", "could i get", "could i have", "find", "get me", "give", "make me",
};
// Read together with giving: in "give me a recipe" the verb leaves it open and "recipe" shows that
// words are wanted, while "get me a taxi" has nothing from here. "ridere", "laugh" and "smile" are
// for "fammi ridere" and "make me laugh".
inline constexpr Phrase ofWords[] = {
    "auguri", "barzelletta", "battuta", "consiglio", "esempio", "idea", "indovinello", "nome", "numero",
    "parola", "ricetta", "ridere", "sinonimo", "storia",
    "advice", "answer", "example", "fact", "hint", "joke", "laugh", "name", "number", "quote", "reason",
    "recipe", "riddle", "smile", "story", "synonym", "tip", "word",
};
/// "Shall I remind you?", to which the user says yes
inline constexpr auto offers = joined(joints, {
    "vuoi che", "be so kind as to", "do you want me to", "shall i", "would you like me to",
});

/// Of sentences that order nothing, yet want something: "the shopping list should know"
inline constexpr Phrase needs[] = {
    "bisogna", "deve", "devo", "dovrebbe", "serve", "servono", "voglio un", "voglio una", "vorrei un",
    "vorrei una",
    "have to", "i d like a", "i want a", "must", "need", "needs", "should",
};

/// Somebody else is told something.
inline constexpr Phrase toOthers[] = {
    "manda", "rispondi", "scrivi", "answer", "email", "mail", "message", "ping", "reply", "send", "text", "write",
};

/// What people want done with a thing, and the words for it, in any of their forms.
enum class Aim { end, forget, change, keep, open, note, play, draw };

// Kept apart from ending, which takes it in, so that "forget" can be told from other ways to end
// something.
inline constexpr Phrase forgetting[] = {"dimentica", "scorda", "forget"};
// Some entries are just the telling piece of a longer saying, such as "plug" of "pull the plug" or
// "rid" in "get rid". They can meet other tables: "pull" is in opening, so that saying shows signs
// of both aims. "blocca" is in noting too, and "roll a" in askingForWords begins a request for
// words.
inline constexpr auto ending = joined(forgetting, {
    "annulla", "basta", "blocca", "butta", "cancella", "chiudi", "disattiva", "disdici", "elimina", "fatto", "ferma",
    "interrompi", "lascia perdere", "lascia stare", "leva", "niente", "non serve", "rimetti", "rimuovi", "riporta",
    "salta", "scarta", "smetti", "spegni", "stacca", "stoppa", "termina", "togli", "via il", "via la", "via le",
    "abort", "bin", "call off", "cancel", "clear", "close", "deactivate", "delete", "disable", "discard", "ditch", "done",
    "drop", "end",
    "enough", "erase", "finish", "get rid", "give up", "halt", "kill", "never mind", "no", "off", "plug", "quit",
    "remove", "roll", "scrap", "shut", "skip", "stop", "throw", "undo",
});
// "call" alone is left out because the next word decides: "call it" gives a new name, "call off"
// is in ending.
inline constexpr Phrase changing[] = {
    "aggiorna", "anticipa", "cambia", "chiamala", "chiamalo", "posticipa", "rimanda", "rinomina", "sposta",
    "call it", "change", "move", "postpone", "push", "rename", "reschedule", "shift", "update",
};
// "fammi" and "vedere", like "let" and "see", are entered singly, so "let me see" is met by either
// word, whatever stands between them. "fammi" is also in giving, so alone it doesn't settle that
// something is to be opened.
inline constexpr Phrase opening[] = {
    "apri", "avvia", "comincia", "esegui", "fammi", "guarda", "inizia", "lancia", "mostra", "vedere",
    "begin", "bring", "launch", "let", "look", "open", "pull", "run", "see", "show", "start",
};
// Part of noting as well. "lascia" also begins "lascia stare" and "lascia perdere", which stand in
// ending and mean the opposite of keeping.
inline constexpr Phrase keeping[] = {"lascia", "resta", "tieni", "keep", "leave", "stay"};
// "remind" and "ricordami" point to a note, but "remind me who" and "ricordami chi" in
// askingForWords want an answer, so the longer phrase tells more than the verb. "schedule" is here
// and "reschedule" in changing, which works only if words are compared whole.
inline constexpr auto noting = joined(keeping, {
    "aggiungi", "annota", "appunta", "blocca", "imposta", "prendi nota", "ricorda", "ricordami", "salva", "segna",
    "svegliami",
    "add", "block", "jot", "log", "note", "put down", "remember", "remind", "save", "schedule", "set", "wake", "write down",
});
// "ascolta" and "listen" are also among the openings in small_words.h, where they merely begin a
// request.
inline constexpr Phrase playing[] = {"ascolta", "riproduci", "suona", "listen", "play"};
inline constexpr Phrase drawing[] = {"disegna", "illustra", "schizzo", "draw", "illustrate", "sketch"};

// The rows overlap, so a word can have several aims: "forget" is found under end and forget,
// "keep" under keep and note. A search that stops at the first hit gets end for "forget" but keep
// for "keep", which makes the order of the rows matter. A new Aim needs a row here, and the
// compiler won't ask for it.
inline constexpr std::pair<Aim, Phrases> aims[] = {
    {Aim::end, ending}, {Aim::forget, forgetting}, {Aim::change, changing}, {Aim::keep, keeping},
    {Aim::open, opening}, {Aim::note, noting},  {Aim::play, playing},    {Aim::draw, drawing},
};

} // namespace vebo::V
