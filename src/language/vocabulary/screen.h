#pragma once

#include "language/vocabulary/phrase.h"

/// Drawing, pointing things out on the screen and acting there.
namespace vebo::V {

inline constexpr Phrase aboutTheScreen[] = {
    "questo errore", "quest errore", "sullo schermo", "sul mio schermo", "quello che vedo",
    "cosa vedo", "questa schermata", "questo warning",
    "this error", "on screen", "on my screen", "on the screen", "what i m looking at",
    "what im looking at", "this warning",
};

inline constexpr Phrase wordsThatNameNoControl[] = {
    "come", "dove", "cosa", "faccio", "fare", "posso", "puoi", "mostrami", "dimmi", "voglio",
    "vorrei", "della", "dello", "delle", "degli", "nella", "nello", "nelle", "questo", "questa",
    "quello", "quella", "sono", "per", "con", "una", "uno", "gli", "che", "mio", "mia", "miei", "mie",
    "how", "where", "what", "the", "can", "show", "this", "that", "with", "for", "and", "want",
    "please", "your", "you", "into", "from",
};

inline constexpr Phrase drawingVerbs[] = {"disegna", "disegnami", "illustra", "draw", "sketch"};

inline constexpr Phrase agentAlone[] = {
    "fallo per me", "do it for me", "do this for me", "do that for me",
};

/// Nobody has or does these but with a computer: how it is done can be shown on the screen.
inline constexpr Phrase onComputers[] = {
    "file", "pdf", "app", "browser", "email", "documento", "password", "software", "modulo", "impostazioni",
    "pagina", "cartella", "grafico", "tabella", "tabelle", "celle",
    "carattere", "formula", "screenshot", "account",
    "esporta", "esportare", "installa", "installare", "installazione", "rinomina", "rinominare",
    "files", "document", "form", "settings", "page", "folder", "chart", "spreadsheet", "font",
    "export", "exporting", "install", "installing", "cells", "rename", "renaming", "download", "downloading", "upload",
    "uploading",
};
/// The same where nothing else is said, unlike "to save money".
inline constexpr Phrase onComputersAlone[] = {
    "salva", "salvare", "stampa", "stampare", "copia", "copiare", "incolla", "incollare", "copia e incolla",
    "save", "print", "copy", "paste", "copy and paste", "undo", "scroll",
};

/// What a screen is made of: makes "where is" a question about the screen.
inline constexpr Phrase uiWords[] = {
    "pulsante", "bottone", "tasto", "menu", "opzione", "opzioni", "impostazione", "impostazioni",
    "icona", "campo", "barra", "scheda", "finestra", "interruttore", "levetta", "pannello",
    "preferenze",
    "link", "button", "setting", "settings", "option", "options", "icon", "field", "toolbar",
    "sidebar", "panel", "switch", "toggle", "tab", "preferences",
};

/// Make "how do I" a question about the screen.
inline constexpr Phrase herePhrases[] = {
    "qui", "da qui", "in questa app", "in questa pagina", "su questa pagina", "sullo schermo",
    "here", "in this app", "on this page", "on screen", "on my screen",
};

} // namespace vebo::V
