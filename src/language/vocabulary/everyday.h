#pragma once

#include "language/vocabulary/small_words.h"

/// Words that everybody uses, whatever they speak of. In a search or an address they tell nothing
/// of the user, and they are no site's own name in a request.
namespace vebo::V {

// clang-format off

/// They change little in what is meant, and brains put them in and leave them out.
inline constexpr auto linking = joined(definiteArticles, indefiniteArticles, possessives, {
    "di", "del", "della", "dell", "al", "da", "in", "nel", "nella", "su", "per", "e", "ed", "che", "utente",
    "ha", "si", "suo", "sua",
    "of", "to", "on", "for", "and", "that", "with", "is", "has", "user", "s", "his", "her",
});

inline constexpr auto everyday = joined(definiteArticles, indefiniteArticles, possessives, {
    // Small words
    "ad", "al", "alla", "alle", "agli", "ai", "che", "chi", "ci", "come", "con", "cosa", "cui", "da",
    "dal", "dalla", "del", "della", "di", "dove", "e", "ed", "in", "io", "ma", "mi", "nel", "nella",
    "non", "o", "per", "perche", "piu", "poi", "qual", "quale", "quali", "quando", "quanto", "quanti",
    "quello", "quella", "questo", "questa", "questi", "si", "sono", "su", "sua", "sul", "sulla",
    "suo", "ti", "tra", "tu", "tuo", "vi",
    "about", "all", "am", "and", "any", "are", "as", "at", "be", "been", "but", "by", "can",
    "could", "did", "do", "does", "for", "from", "had", "has", "have", "her", "here", "his", "how",
    "if", "into", "is", "it", "its", "just", "like", "me", "more", "most", "my", "no", "not", "now",
    "of", "on", "one", "or", "our", "out", "over", "should", "so", "some", "than", "that", "the",
    "their", "them", "then", "there", "these", "they", "this", "to", "too", "up", "us", "use", "very",
    "vs", "was", "we", "were", "what", "when", "where", "which", "who", "why", "will", "with", "would",
    "you", "your",
    // What is asked of Vebo
    "aiutami", "apri", "aprimi", "cerca", "cercami", "chiedi", "controlla", "dammi", "dimmi", "fai",
    "fammi", "grazie", "guarda", "leggi", "metti", "mostra", "mostrami", "parlami", "qualcosa",
    "raccontami", "scrivi", "spiega", "spiegami", "trova", "trovami", "vai", "voglio", "vorrei",
    "ask", "check", "explain", "find", "get", "give", "go", "good", "help", "look", "make", "need",
    "open", "play", "please", "put", "read", "say", "see", "show", "something", "take", "talk", "tell",
    "thanks", "thing", "things", "want", "write",
    // What people look for, and where
    "acquistare", "biglietti", "citta", "comprare", "consigli", "definizione", "differenza", "economico",
    "esempi", "foto", "gratis", "guida", "idee", "immagini", "indirizzo", "informazioni", "lista",
    "mappa", "meteo", "migliore", "migliori", "notizie", "novita", "offerte", "oggi", "online", "opinioni",
    "orari", "orario", "pagina", "prezzi", "prezzo", "ricetta", "ricette", "risultati", "risultato",
    "ristoranti", "settimana", "sito", "significato", "storia", "testo", "traduzione", "ufficiale", "ultime",
    "vicino", "video",
    "address", "advice", "article", "articles", "best", "book", "buy", "category", "cheap", "comparison",
    "date", "day", "definition", "difference", "download", "easy", "example", "examples", "facts", "file",
    "free", "game", "guide", "history", "home", "hours", "ideas", "image", "images", "info",
    "information", "item", "items", "latest", "list", "live", "lyrics", "map", "maps", "meaning", "menu",
    "music", "near", "nearby", "new", "news", "official", "opening", "page", "photo", "photos", "place",
    "places", "price", "prices", "products", "question", "questions", "recent", "recipe", "recipes",
    "restaurants", "result", "results", "review", "reviews", "schedule", "score", "shop", "site", "song",
    "store", "summary", "tickets", "time", "times", "tips", "today", "top", "translation", "tutorial",
    "watch", "weather", "web", "website", "wiki", "week", "work", "world", "year",
    // Of addresses
    "dir", "en", "hl", "html", "index", "k", "lang", "m", "php", "q", "query", "s", "search", "v",
    "www",
});

// clang-format on

} // namespace vebo::V
