#pragma once

#include "language/vocabulary/small_words.h"

/// What the words of a request tell of what is wanted: a deed, or words to hear or to read.
namespace vebo::V {

// clang-format off

/// Whoever begins so wants to hear or to read something.
inline constexpr Phrase askingForWords[] = {
    "c e", "che", "chi", "ci sono", "come", "cos", "cosa", "dov", "dove", "e vero", "perche", "qual",
    "quale", "quali", "quando", "quanta", "quante", "quanti", "quanto", "sai",
    "aiutami a", "canta", "conta fino", "coniuga", "dici", "giochiamo", "indovina", "inventa", "lancia un dado",
    "lancia una moneta", "pensa a", "scegli un", "tira",
    "confronta", "consigliami", "continua", "correggi", "descrivi", "dimmi", "dirmi", "elenca", "leggi",
    "parlami", "racconta", "riassumi", "ricordami chi", "ricordami come", "ricordami cosa", "ripeti",
    "riscrivi", "spiega", "suggerisci", "ti parli", "ti racconti", "ti spieghi", "traduci", "vai avanti",
    "are", "did", "do i", "do they", "do we", "do you", "does", "how", "is", "should", "was", "were", "what", "when", "where",
    "which", "who", "whose", "why",
    "calculate", "choose a", "come up with", "convert", "count to", "flip a", "guess a", "guess my", "help me choose",
    "help me decide", "help me understand", "imagine",
    "let s play", "make up", "name a", "name one", "pick a", "pretend", "quiz me", "roll a", "sing", "solve",
    "teach me", "think of", "toss a",
    "compare", "continue", "define", "describe", "explain", "find out", "go on", "keep going", "proofread",
    "read", "recommend", "remind me how", "remind me what", "remind me who", "repeat", "rephrase", "rewrite", "say",
    "spell", "suggest", "summarise", "summarize", "talk about", "tell me", "tell us", "tell you", "translate",
};

/// They ask for words, unless a time follows.
inline constexpr Phrase asking[] = {"can", "cerca", "cercami", "google", "look up", "search"};

/// It depends on what is wanted: a joke or a taxi.
inline constexpr Phrase giving[] = {
    "dammi", "fammi", "trova", "trovami",
    "can i get", "can i have", "could i get", "could i have", "find", "get me", "give", "make me",
};
inline constexpr Phrase ofWords[] = {
    "barzelletta", "battuta", "consiglio", "esempio", "esempi", "idea", "idee", "indovinello", "nome",
    "numero", "parola", "ricetta", "sinonimo", "storia",
    "advice", "answer", "example", "examples", "fact", "hint", "ideas", "joke", "name", "number",
    "quote", "reason", "recipe", "riddle", "story", "synonym", "tip", "tips", "word",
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

/// Whoever doesn't want that wants the thing to stay: "don't cancel the dinner".
inline constexpr Phrase endingThings[] = {
    "annullare", "cancellare", "dimenticare", "dimenticarti", "eliminare", "perdere", "saltare", "spegnere",
    "togliere",
    "cancel", "delete", "drop", "end", "forget", "kill", "lose", "miss", "remove", "skip", "stop", "turn",
};

// clang-format on

} // namespace vebo::V
