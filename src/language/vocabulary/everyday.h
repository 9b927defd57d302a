/*
 * Gathers common Italian and English words into constant lists, against which the words of a text
 * can be tested one by one. The articles and possessives come from the small words and go into
 * both linking and everyday, so a change there reaches both. functionWords is copied into everyday
 * as well, while linking and kindsOfThings stay separate, and a word added to either of them does
 * not get there. Pieces such as "ll", "ve" and "t" are what contractions leave once the apostrophe
 * has become a space: "don't" arrives as "don t".
 */
#pragma once

#include "language/vocabulary/small_words.h"

/// Words that everybody uses, whatever they speak of. In a search or an address they tell nothing
/// of the user, and they are no site's own name in a request.
namespace vebo::V {

/// They change little in what is meant, and brains put them in and leave them out.
inline constexpr auto linking = joined(definiteArticles, indefiniteArticles, possessives, belonging, {
    "al", "da", "in", "nel", "nella", "su", "per", "e", "ed", "che", "utente",
    "ha", "si", "suo", "sua", "va",
    "about", "of", "to", "on", "for", "and", "that", "with", "is", "has", "user", "s", "his", "her",
});

/// They say what sort of thing it is, and not which.
inline constexpr Phrase kindsOfThings[] = {
    "agenda", "appuntamento", "calendario", "cosa", "coso", "evento", "lezione", "lista", "nota", "pagina", "programma",
    "promemoria", "quella", "quello", "sito", "sveglia",
    "alarm", "app", "appointment", "calendar", "class", "diary", "event", "lesson", "list", "note", "one",
    "page", "program", "reminder", "session", "site", "thing", "timer",
};

/// They say nothing of a thing and little of what is done with it.
inline constexpr Phrase functionWords[] = {
    "abbiamo", "ad", "altra", "altro", "ancora", "anche", "agli", "ai", "al", "alla", "alle", "allora", "andare", "anzi", "che", "chi", "ci", "com", "come",
    "con", "cosa", "credo", "cui", "da", "dal", "dall", "dalla", "del", "della", "deve", "devo", "di", "dopo",
    "dove", "durante", "e", "ed", "era", "fa", "fai", "fammi", "fare", "gia", "ha", "ho", "in", "io", "ma",
    "metti", "mezz", "mi", "ne", "necessaria", "necessario", "nel", "nella", "non", "o", "ora", "per", "perche", "piu", "po", "poi",
    "possono", "prendi", "prima", "puo", "pure", "qual", "quale", "quali", "quando", "quanti", "quanto",
    "quella", "quelle", "quelli", "quello", "questa", "queste", "questi", "questo", "qui", "quindi", "riesco", "se", "serve", "si",
    "solo", "sono", "su", "sua", "sul", "sulla", "suo", "ti", "tra", "tu", "tuo", "tutto", "ultimo", "vado", "vai",
    "vedere", "venire", "vi", "viene",
    "about", "actually", "after", "all", "already", "anymore", "am", "and", "any", "are", "as", "at", "back", "be",
    "been", "before", "bring", "but", "by", "can", "coming", "could", "d", "did", "do", "does",
    "down", "during", "earlier", "everything", "for", "from", "get", "give", "go", "going", "had", "half", "has", "have",
    "having", "he", "her", "him", "here", "his", "how", "i", "if", "into", "is", "it", "its", "just", "last", "later", "latest",
    "let", "like", "ll", "m", "make", "me", "more", "most", "must", "necessary", "need", "needed", "newest", "no", "not", "now",
    "of", "off", "on", "one", "only", "or", "other", "our", "out", "over", "put", "re", "s", "see", "she", "should", "so", "switch",
    "t", "take", "than", "that", "their", "them", "then", "there", "these", "they", "think", "this", "those", "to", "too",
    "turn", "until", "up", "us", "use", "ve", "very", "vs", "want", "was", "we", "were", "what", "when",
    "where", "which", "who", "whole", "why", "will", "with", "won", "would", "you", "your",
};

// The widest list: joined copies the four tables and then the words below into one array, whose
// length is the sum of theirs. Nothing is sorted or made unique, so "latest" and "s" are in it
// twice; that does not matter to a membership test, but the size is no count of different words.
// In "best pizza recipe", "best" and "recipe" are found here and "pizza" is left as the word that
// tells something. A word added here therefore stops counting as telling wherever this list is
// used, so names and subjects must stay out.
inline constexpr auto everyday = joined(definiteArticles, indefiniteArticles, possessives, functionWords, {
    // What is asked of Vebo
    "aiutami", "apri", "aprimi", "cerca", "cercami", "chiedi", "controlla", "dammi", "dimmi", "grazie",
    "guarda", "leggi", "mostra", "mostrami", "parlami", "qualcosa", "raccontami", "scrivi", "spiega",
    "spiegami", "trova", "trovami", "voglio", "vorrei",
    "ask", "check", "explain", "find", "good", "help", "look", "open", "play", "please", "read", "say",
    "show", "something", "talk", "tell", "thanks", "thing", "things", "write",
    // What people look for, and where
    "acquistare", "biglietti", "citta", "comprare", "consigli", "definizione", "differenza", "economico",
    "esempi", "foto", "giorno", "gratis", "guida", "idee", "immagini", "indirizzo", "informazioni", "lista",
    "mappa", "meteo", "migliore", "migliori", "notizie", "novita", "offerte", "oggi", "online", "opinioni",
    "orari", "orario", "pagina", "prezzi", "prezzo", "ricetta", "ricette", "risultati", "risultato",
    "ristoranti", "settimana", "sito", "significato", "storia", "testo", "traduzione", "ufficiale", "ultime",
    "vicino", "video",
    "user", "utente",
    "address", "advice", "article", "articles", "best", "book", "buy", "category", "cheap", "comparison",
    "date", "day", "definition", "difference", "download", "easy", "example", "examples", "facts", "file",
    "free", "game", "guide", "history", "home", "hours", "ideas", "image", "images", "info",
    "information", "item", "items", "latest", "list", "live", "lyrics", "map", "maps", "meaning", "menu",
    "music", "near", "nearby", "new", "news", "official", "opening", "page", "photo", "photos", "place",
    "places", "price", "prices", "products", "question", "questions", "recent", "recipe", "recipes",
    "restaurants", "result", "results", "review", "reviews", "schedule", "score", "shop", "site", "song",
    "store", "summary", "tickets", "time", "times", "tips", "today", "top", "translation", "tutorial",
    "watch", "way", "weather", "web", "website", "wiki", "week", "work", "world", "year",
    // Of amounts
    "bit", "leggermente", "little", "poco", "pochino", "slightly",
    // Of addresses
    "dir", "en", "hl", "html", "index", "k", "lang", "m", "mail", "php", "q", "query", "s", "search", "v",
    "www",
});

} // namespace vebo::V
