#pragma once

#include "language/vocabulary/phrase.h"

/// The words that stand in every sentence and around every request: articles and courtesy. All
/// other tables take them from here.
namespace vebo::V {

inline constexpr Phrase definiteArticles[] = {"il", "lo", "la", "l", "i", "gli", "le", "the"};

inline constexpr Phrase indefiniteArticles[] = {
    "un", "uno", "una", "dei", "degli", "delle", "a", "an", "some",
};

inline constexpr auto articles = joined(definiteArticles, indefiniteArticles);

/// Between a thing and what it belongs to. The others say "of".
inline constexpr Phrase belonging[] = {"di", "del", "dello", "della", "dell", "dei", "degli", "delle"};

/// Before whom or what something is for, from, at or about
inline constexpr auto prepositions = joined(belonging, {
    "a", "ad", "ai", "agli", "al", "all", "alla", "alle", "allo", "con", "da", "dai", "dagli", "dal",
    "dall", "dalla", "dalle", "dallo", "fra", "in", "nei", "negli", "nel", "nell", "nella", "nelle", "nello",
    "per", "su", "sui", "sugli", "sul", "sull", "sulla", "sulle", "sullo", "tra",
    "about", "at", "for", "from", "in", "on", "to", "with",
});

inline constexpr Phrase possessives[] = {"mio", "mia", "miei", "mie", "my"};

/// Stand before the name of a thing, and are no part of it.
inline constexpr auto beforeThings = joined(definiteArticles, indefiniteArticles, possessives);

inline constexpr Phrase everything[] = {
    "tutte", "tutti", "tutto", "all", "every", "everything",
};

/// Said to be polite or to begin at all, they are never part of what is wanted.
inline constexpr Phrase politeBeginnings[] = {
    "per favore", "perfavore", "per piacere", "per cortesia", "gentilmente", "cortesemente", "ti prego",
    "puoi", "potresti", "mi puoi", "mi potresti", "riesci a", "riesci ad", "riusciresti a",
    "saresti cosi gentile da", "ti chiedo di", "ehi", "ok", "okay", "allora", "dai", "senti", "ciao",
    "salve",
    "please", "can you", "can u", "could you", "could u", "would you", "will you", "hey", "hey there",
    "ok google", "okay google", "hey google",
};

inline constexpr Phrase thanking[] = {
    "grazie", "grazie mille", "grazie tante", "mille grazie", "ti ringrazio",
    "thanks", "thanks a lot", "thank you", "thank you so much", "thank you very much", "thx",
};

/// Alone, they agree to an offer.
inline constexpr Phrase pleading[] = {
    "per favore", "per piacere", "per cortesia", "please", "pls", "plz",
};

inline constexpr auto politeEndings = joined(thanking, pleading);

/// May end a request too, but "do it for me" is one of its own.
inline constexpr Phrase forMe[] = {"per me", "for me"};

/// They join a request to what came before it: "great, now make it red". In Italian "mi apri …" asks
/// for what "apri …" orders.
inline constexpr Phrase joints[] = {
    "no", "si", "e", "ma", "poi", "ora", "adesso", "bene", "va bene", "perfetto", "ottimo", "grazie", "ah",
    "oh", "mi",
    "yes", "yeah", "and", "but", "then", "now", "just", "right", "alright", "all right", "great", "fine",
    "perfect", "thanks", "thank you",
};

/// People say any number of them before what they mean: "oh no, sorry, wait"
inline constexpr Phrase contradictions[] = {
    "anzi", "nah", "no", "nope", "ops", "oops", "sbagliato", "wrong", "actually",
};
inline constexpr Phrase hesitations[] = {
    "ah", "aspetta", "dai", "eh", "ehm", "ma", "oh", "scusa", "scusami",
    "uh", "um", "but", "sorry", "wait", "hang on", "hold on",
};
inline constexpr auto secondThoughts = joined(contradictions, hesitations);

/// What they stand beside takes the place of something said before.
inline constexpr Phrase instead[] = {"invece", "piuttosto", "instead", "rather"};

/// Where a request isn't understood as it stands, it may be without these.
inline constexpr Phrase openings[] = {
    "bene", "va bene", "va bene cosi", "perfetto", "ottimo",
    "mi", "vorrei", "voglio", "vorrei sapere", "voglio sapere", "ora", "adesso", "e", "poi", "ascolta", "intanto", "nel frattempo",
    "scusa", "scusami", "buongiorno", "buonasera", "mi diresti", "e possibile", "si puo",
    "ho bisogno di sapere", "dire", "dimmi", "dimmi se", "dirmi", "dirmi se", "sai", "sai se", "sai dirmi",
    "mi dici", "mi sai dire", "devi", "magari", "ti dispiace", "ti va di", "avrei bisogno di",
    "good", "great", "nice", "perfect", "that s fine", "that s good",
    "hi", "hello", "hi there", "hey there", "hello there", "good morning", "good afternoon",
    "good evening", "i want you to", "i want to", "i wanna", "i d like you to", "i d like to", "i d like",
    "id like to", "id like", "some examples of", "i d love to", "i would love to", "i would like to",
    "i would like you to", "i need you to", "i need to", "i want to know", "i d like to know",
    "also", "next", "by the way", "go ahead and", "let s", "let me", "just", "maybe", "so", "and", "now", "well", "listen", "tell me",
    "tell me if", "do you know if", "do you know", "let me know", "help me", "can i", "can i please",
    "could i", "may i", "i need to know", "i need", "you can", "mind", "do me a favor and", "go and",
    "i think you should", "meanwhile", "in the meantime",
};

inline constexpr Phrase closings[] = {
    "adesso", "ora", "subito", "dai", "ok", "va bene", "se puoi", "un attimo", "in sottofondo",
    "di sottofondo", "allora", "scusa", "intanto", "nel frattempo",
    "now", "right now", "immediately", "will you", "would you", "if you can", "okay", "for a moment",
    "in the background", "vebo", "for a second", "then", "exactly", "again", "quickly", "for now",
    "starting now", "real quick", "sorry", "meanwhile", "in the meantime",
};

/// These stand in nearly every sentence of the one language and in none of the other.
inline constexpr Phrase onlyItalian[] = {
    "di", "il", "la", "lo", "gli", "le", "un", "una", "che", "chi", "cosa", "quale", "quali", "con", "per",
    "del", "della", "dei", "nel", "nella", "sul", "sulla", "al", "alla", "non", "e", "o", "si", "ti", "mi",
    "vuoi", "devo", "posso", "puoi", "sono", "hai", "questo", "questa", "dove", "come", "quando", "su",
    "lavoro", "sei", "ha", "dimmi",
};
inline constexpr Phrase onlyEnglish[] = {
    "the", "an", "of", "to", "and", "or", "is", "are", "do", "does", "did", "which", "what", "who",
    "where", "when", "how", "should", "would", "can", "could", "you", "your", "my", "it", "this",
    "that", "these", "with", "for", "on", "have", "want", "please", "be", "not", "from", "tell",
};

} // namespace vebo::V
