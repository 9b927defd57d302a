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

inline constexpr Meaning<FileKind> fileKinds[] = {
    {"file", FileKind::any}, {"files", FileKind::any},
    {"pdf", FileKind::pdf},
    {"foto", FileKind::image}, {"immagine", FileKind::image}, {"immagini", FileKind::image},
    {"image", FileKind::image}, {"images", FileKind::image}, {"photo", FileKind::image},
    {"photos", FileKind::image}, {"picture", FileKind::image}, {"pictures", FileKind::image},
    {"documento", FileKind::document}, {"documenti", FileKind::document},
    {"document", FileKind::document}, {"documents", FileKind::document},
    {"cartella", FileKind::folder}, {"cartelle", FileKind::folder}, {"folder", FileKind::folder},
    {"folders", FileKind::folder},
    {"presentazione", FileKind::presentation}, {"presentazioni", FileKind::presentation},
    {"slide", FileKind::presentation}, {"slides", FileKind::presentation},
    {"presentation", FileKind::presentation},
    {"presentations", FileKind::presentation}, {"spreadsheets", FileKind::spreadsheet},
    {"foglio", FileKind::spreadsheet}, {"fogli", FileKind::spreadsheet},
    {"spreadsheet", FileKind::spreadsheet},
};

inline constexpr auto quantities = joined(indefiniteArticles, {"tutti", "tutte", "all", "any"});

inline constexpr Phrase relatives[] = {"che", "cui", "that", "which", "where"};

/// Behind them stands the name itself: "the file called budget".
inline constexpr Phrase nameMarkers[] = {
    "che si chiama", "che si chiamano", "chiamato", "chiamata", "di nome",
    "called", "named", "that is called", "that s called",
};

/// What people keep in files and look for by its name: "find the invoice from May".
inline constexpr Phrase paperWords[] = {
    "fattura", "fatture", "bolletta", "bollette", "ricevuta", "ricevute", "contratto", "contratti",
    "lettera", "lettere", "curriculum", "cv", "preventivo", "tesi", "relazione", "scontrino", "dichiarazione",
    "invoice", "invoices", "bill", "bills", "receipt", "receipts", "contract", "contracts",
    "letter", "letters", "resume", "thesis", "essay", "report", "statement",
};

} // namespace vebo::V
