#pragma once

#include "language/vocabulary/small_words.h"
#include "model/deeds/values.h"

/// Files, the web and applications.
namespace vebo::V {

inline constexpr Phrase programWords[] = {"app", "applicazione", "programma", "application"};

/// Stand before the name of a program in a request.
inline constexpr auto beforePrograms = joined(definiteArticles, programWords);

/// Say nothing about which program is meant: "my", "the calculator app".
inline constexpr auto aroundPrograms = joined(
    definiteArticles, indefiniteArticles, possessives, programWords, {"di", "program"});

// Web addresses that are spoken as host names

inline constexpr Phrase dotWords[] = {"punto", "dot"};

inline constexpr Phrase topLevelDomains[] = {
    "com", "it", "org", "net", "io", "dev", "ai", "app", "co", "eu", "me", "tv", "uk", "de", "fr",
    "es", "edu", "gov", "info", "xyz",
};

// Files

inline constexpr Phrase fileKindWords[] = {
    "file", "documento", "documenti", "pdf", "foto", "immagine", "immagini", "cartella", "cartelle",
    "presentazione", "presentazioni", "slide", "foglio", "fogli",
    "files", "document", "documents", "image", "images", "photo", "photos", "picture", "pictures",
    "folder", "folders", "presentation", "presentations", "spreadsheet", "spreadsheets", "slides",
};

/// Without an entry here, a word means any kind.
inline constexpr Meaning<FileKind> fileKinds[] = {
    {"pdf", FileKind::pdf},
    {"foto", FileKind::image}, {"immagine", FileKind::image}, {"immagini", FileKind::image},
    {"image", FileKind::image}, {"images", FileKind::image}, {"photo", FileKind::image},
    {"photos", FileKind::image}, {"picture", FileKind::image}, {"pictures", FileKind::image},
    {"screenshot", FileKind::image},
    {"documento", FileKind::document}, {"documenti", FileKind::document},
    {"document", FileKind::document}, {"documents", FileKind::document},
    {"doc", FileKind::document},
    {"cartella", FileKind::folder}, {"cartelle", FileKind::folder}, {"folder", FileKind::folder},
    {"folders", FileKind::folder},
    {"presentazione", FileKind::presentation}, {"presentazioni", FileKind::presentation},
    {"slide", FileKind::presentation}, {"slides", FileKind::presentation},
    {"presentation", FileKind::presentation}, {"keynote", FileKind::presentation},
    {"presentations", FileKind::presentation}, {"spreadsheets", FileKind::spreadsheet},
    {"foglio", FileKind::spreadsheet}, {"fogli", FileKind::spreadsheet},
    {"excel", FileKind::spreadsheet}, {"spreadsheet", FileKind::spreadsheet},
    {"tabella", FileKind::spreadsheet},
};

inline constexpr auto fileConnectors = joined(belonging, definiteArticles, possessives, {
    "d", "da", "dal", "dalla", "dall", "al", "alla", "all", "sul", "sulla", "sulle", "sui", "su", "che",
    "si", "chiama", "chiamato", "chiamata", "con", "nome",
    "about", "on", "for", "named", "called", "with", "of", "from", "to",
});

inline constexpr auto quantities = joined(indefiniteArticles, {"tutti", "tutte", "all", "any"});

inline constexpr Phrase relatives[] = {"che", "cui", "that", "which", "where"};

/// They tell of a file instead of naming it.
inline constexpr Phrase descriptive[] = {
    "ho", "hai", "ha", "abbiamo", "hanno", "ieri", "oggi", "scorso", "scorsa", "ultimo", "ultima",
    "recente", "recenti",
    "i", "we", "he", "she", "they", "you", "was", "were", "yesterday", "today", "last", "latest",
    "newest", "recent",
};

/// What people keep in files and look for by its name: "find the invoice from May".
inline constexpr Phrase paperWords[] = {
    "fattura", "fatture", "bolletta", "bollette", "ricevuta", "ricevute", "contratto", "contratti",
    "lettera", "lettere", "curriculum", "cv", "preventivo", "tesi", "relazione", "scontrino", "dichiarazione",
    "invoice", "invoices", "bill", "bills", "receipt", "receipts", "contract", "contracts",
    "letter", "letters", "resume", "thesis", "essay", "report", "statement",
};

/// The place in a list of results; -1 is the last.
inline constexpr Meaning<int> ordinals[] = {
    {"primo", 0}, {"prima", 0}, {"first", 0}, {"1", 0},
    {"secondo", 1}, {"seconda", 1}, {"second", 1}, {"2", 1},
    {"terzo", 2}, {"terza", 2}, {"third", 2}, {"3", 2},
    {"quarto", 3}, {"quarta", 3}, {"fourth", 3}, {"4", 3},
    {"quinto", 4}, {"quinta", 4}, {"fifth", 4}, {"5", 4},
    {"ultimo", -1}, {"ultima", -1}, {"last", -1},
};

} // namespace vebo::V
