#pragma once

#include "language/vocabulary/small_words.h"

/// How people ask each other something, in a call or in a room.
namespace vebo::V::Overheard {

/// Words at the start of a sentence that say nothing.
inline constexpr Phrase fillers[] = {
    "allora", "ok", "okay", "quindi", "senti", "bene", "e", "ma", "ecco", "dunque", "ciao",
    "salve", "buongiorno", "buonasera", "ehi", "so", "well", "and", "now", "right", "alright",
    "hey", "hi", "hello",
};

/// What follows them is the subject from now on.
inline constexpr Phrase announcements[] = {
    "l argomento di oggi e", "adesso passiamo alla", "adesso passiamo al", "adesso passiamo a",
    "ora passiamo alla", "oggi ripassiamo", "ora passiamo al", "ora passiamo a", "parliamo della",
    "parliamo delle", "passiamo alla", "oggi studiamo", "oggi facciamo", "parliamo del",
    "parliamo dei", "passiamo al", "parliamo di", "passiamo a", "ripassiamo",
    "today we re reviewing", "today were reviewing", "today we re studying", "let s talk about",
    "let s move on to", "lets talk about", "lets move on to", "now lets do",
};

/// First words that make a sentence a question.
inline constexpr Phrase strongStarters[] = {
    "cosa", "cos", "quando", "dove", "perche", "quale", "quali", "qual", "quanto", "quanta",
    "quanti", "quante", "spiegami", "spiega", "definisci", "descrivi", "elenca", "dimmi",
    "sapresti", "conosci", "ricordi", "parlami", "parlaci", "raccontami", "raccontaci", "illustra",
    "illustrami", "spiegaci", "esponi", "presentami", "approfondisci", "analizza", "confronta",
    "commenta", "riassumi", "sintetizza", "dimostra", "calcola", "risolvi", "traduci", "motiva",
    "giustifica", "argomenta", "classifica", "distingui", "fammi", "dammi", "mostrami", "what",
    "whats", "when", "where", "why", "which", "who", "whom", "whose", "how", "explain", "define",
    "describe", "list", "discuss", "compare", "contrast", "summarize", "summarise", "outline",
    "prove", "calculate", "solve", "translate", "analyze", "analyse", "elaborate", "illustrate",
    "clarify",
};

/// Openings that do.
inline constexpr Phrase strongPhrases[] = {
    "che cosa", "che cos", "che differenza", "che significa", "mi sai dire", "sai dire",
    "puoi spiegare", "puoi spiegarmi", "puoi dirmi", "in che", "in quale", "chi e", "chi era",
    "chi ha", "chi sono", "come si", "come funziona", "come funzionano", "cosa sai", "che sai",
    "cosa mi sai", "che cosa sai", "cosa ne pensi", "che ne pensi", "quali sono", "tell me",
    "can you", "could you", "do you know", "talk about", "walk me through", "give me",
    "what do you know", "how about", "what about",
};

/// Openings of somebody who plays for time.
inline constexpr Phrase notRequests[] = {
    "dammi un attimo", "dammi un secondo", "dammi un minuto", "fammi pensare", "fammi vedere",
    "fammi capire", "fammi controllare", "give me a second", "give me a moment",
    "give me a minute", "let me think", "let me see",
};

/// Whole sentences about the call itself.
inline constexpr Phrase chatter[] = {
    "mi senti", "mi sentite", "mi senti bene", "ci sei", "ci siete", "mi vedi", "mi vedete",
    "vedi il mio schermo", "si sente", "can you hear me", "can you see me", "are you there",
    "can you see my screen", "is my screen visible", "do you hear me",
};

/// Whole sentences that only agree.
inline constexpr Phrase acknowledgements[] = {
    "ok perfetto grazie", "va bene grazie", "si va bene", "perfetto andiamo avanti",
    "ok andiamo avanti", "si esatto bravo", "molto bene bravo", "giusto molto bene",
    "sounds good thanks", "okay lets move on", "yes thats right", "thats correct great",
};

/// Words that tie two parts of a sentence together.
inline constexpr auto connectors = joined(belonging, {
    "e", "ed", "o", "oppure", "tra", "fra", "con", "per", "a", "al", "alla", "ai", "agli", "alle", "in", "nel", "nella", "nei", "nelle",
    "che", "cioe", "ma", "rispetto", "and", "or", "of", "between", "with", "for", "to", "on",
    "than", "but", "versus", "vs",
});

} // namespace vebo::V::Overheard
