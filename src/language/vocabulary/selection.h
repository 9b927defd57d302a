#pragma once

#include "language/vocabulary/phrase.h"

/// The selected text, replies, summaries and the briefing.
namespace vebo::V {

// clang-format off

inline constexpr Phrase briefing[] = {
    "briefing", "buongiorno", "briefing del mattino", "il briefing", "fammi il briefing",
    "dammi il briefing",
    "good morning", "morning briefing", "give me the briefing", "daily briefing",
};

inline constexpr Phrase draftReply[] = {
    "rispondi a questa mail", "rispondi a questa email", "rispondi a questa e mail",
    "rispondi a questo messaggio", "prepara una risposta", "scrivi una risposta",
    "draft a reply", "write a reply", "reply to this email", "reply to this e mail",
    "reply to this message",
};

inline constexpr Phrase summarizeVerbs[] = {"riassumi", "summarize"};

inline constexpr Phrase summaryPrefixes[] = {"fammi un riassunto", "give me a summary"};

inline constexpr Phrase documentWords[] = {
    "pagina", "finestra", "articolo", "documento", "mail", "conversazione",
    "email", "page", "window", "article", "document", "conversation",
};

// The selected text

/// One of these must be there.
inline constexpr Phrase referenceWords[] = {
    "questo", "questa", "selezione", "selezionato", "selezionata",
    "this", "selection", "selected",
};

inline constexpr Phrase textWords[] = {
    "testo", "frase", "paragrafo", "il", "lo", "la", "l",
    "text", "sentence", "paragraph", "the",
};

inline constexpr Phrase explainVerbs[] = {
    "spiegami", "spiega", "cosa significa", "cosa vuol dire",
    "explain", "explain to me", "what does",
};

inline constexpr Phrase translateVerbs[] = {"traduci", "traducimi", "translate"};

inline constexpr Phrase languageMarkers[] = {"in", "into", "to"};

inline constexpr Phrase rewriteVerbs[] = {"riscrivi", "rewrite"};

inline constexpr Phrase correctVerbs[] = {
    "correggi", "accorcia", "allunga",
    "correct", "shorten", "lengthen",
};

inline constexpr Phrase replyVerbs[] = {"rispondi a", "rispondi alla", "rispondi al", "reply to"};

/// What follows is an instruction only when it begins with one of these; "riscrivi questa
/// funzione in swift" is about something else than the selected text.
inline constexpr Phrase instructionStarters[] = {
    "in", "con", "per", "come", "piu", "meno", "senza", "dicendo", "che",
    "more", "less", "as", "to", "into", "with", "without", "like", "for", "saying", "that",
};

// clang-format on

} // namespace vebo::V
