#pragma once

#include "language/vocabulary/phrase.h"
#include "model/deeds/values.h"

/// Settings panes, folders, windows and the browser.
namespace vebo::V {

// clang-format off

inline constexpr Phrase settingsWords[] = {"impostazioni", "preferenze", "settings", "preferences"};

/// Join a verb to the name of a pane or folder.
inline constexpr Phrase linkWords[] = {
    "l", "la", "il", "lo", "le", "i", "gli", "di", "del", "della", "delle", "dei", "dello", "per",
    "mac", "sistema",
    "the", "my", "for", "of", "to", "system",
};

/// The name of a pane and that of its page in the settings.
inline constexpr Meaning<Phrase> settingsPanes[] = {
    {"wifi", "wifi"}, {"wi fi", "wifi"},
    {"bluetooth", "bluetooth"},
    {"rete", "network"}, {"network", "network"},
    {"notifiche", "notifications"}, {"notifications", "notifications"},
    {"suono", "sound"}, {"audio", "sound"}, {"sound", "sound"},
    {"focus", "focus"}, {"non disturbare", "focus"}, {"do not disturb", "focus"},
    {"generali", "general"}, {"general", "general"},
    {"aspetto", "appearance"}, {"appearance", "appearance"},
    {"accessibilita", "accessibility"}, {"accessibility", "accessibility"},
    {"privacy", "privacy"},
    {"schermo", "displays"}, {"monitor", "displays"}, {"display", "displays"},
    {"displays", "displays"},
    {"sfondo", "wallpaper"}, {"wallpaper", "wallpaper"},
    {"batteria", "battery"}, {"battery", "battery"},
    {"tastiera", "keyboard"}, {"keyboard", "keyboard"},
    {"mouse", "mouse"},
    {"trackpad", "trackpad"}, {"touchpad", "trackpad"},
    {"stampanti", "printers"}, {"printers", "printers"},
    {"utenti", "users"}, {"users", "users"},
    {"data e ora", "date"}, {"date and time", "date"},
};

inline constexpr Meaning<FolderKind> folders[] = {
    {"download", FolderKind::downloads}, {"downloads", FolderKind::downloads},
    {"documenti", FolderKind::documents}, {"documents", FolderKind::documents},
    {"scrivania", FolderKind::desktop}, {"desktop", FolderKind::desktop},
    {"icloud", FolderKind::cloud},
    {"immagini", FolderKind::pictures}, {"pictures", FolderKind::pictures},
    {"musica", FolderKind::music}, {"music", FolderKind::music},
    {"applicazioni", FolderKind::applications}, {"applications", FolderKind::applications},
    {"home", FolderKind::home},
};

inline constexpr Phrase folderWords[] = {"cartella", "folder"};

inline constexpr Phrase newFolder[] = {
    "nuova cartella", "crea una cartella", "crea una nuova cartella", "fai una nuova cartella",
    "new folder", "create a folder", "create a new folder", "make a new folder",
};

inline constexpr Phrase lastDownload[] = {
    "mostrami l ultimo download", "ultimo download", "l ultimo file scaricato",
    "mostrami l ultimo file scaricato", "dov e l ultimo download", "apri l ultimo download",
    "apri l ultimo file scaricato",
    "show my last download", "last download", "latest download", "show me my last download",
    "open my last download", "open the last download", "open my latest download",
};

/// Where a window goes.
inline constexpr Meaning<WindowAction> directions[] = {
    {"altro schermo", WindowAction::nextDisplay}, {"altro monitor", WindowAction::nextDisplay},
    {"next display", WindowAction::nextDisplay}, {"next screen", WindowAction::nextDisplay},
    {"other screen", WindowAction::nextDisplay},
    {"schermo intero", WindowAction::fullscreen}, {"full screen", WindowAction::fullscreen},
    {"fullscreen", WindowAction::fullscreen},
    {"sinistra", WindowAction::left}, {"left", WindowAction::left},
    {"destra", WindowAction::right}, {"right", WindowAction::right},
    {"alto", WindowAction::top}, {"top", WindowAction::top},
    {"basso", WindowAction::bottom}, {"bottom", WindowAction::bottom},
    {"massimizza", WindowAction::maximize}, {"maximize", WindowAction::maximize},
    {"centra", WindowAction::center}, {"centro", WindowAction::center},
    {"center", WindowAction::center},
    {"minimizza", WindowAction::minimize}, {"minimize", WindowAction::minimize},
};

/// May stand before and behind a direction.
inline constexpr Phrase windowWords[] = {
    "sull", "nell", "metti", "sposta", "porta", "a", "al", "all", "allo", "in", "la", "l", "questa",
    "di", "finestra", "meta", "esci", "da", "dallo",
    "move", "put", "make", "it", "exit", "leave", "to", "on", "the", "this", "of", "window", "half",
};

/// One of these must be there, except for the actions that name no side.
inline constexpr Phrase windowObjects[] = {"finestra", "meta", "window", "half"};

/// What is named in "chiudi questa finestra" is no program.
inline constexpr Phrase frontWindow[] = {"finestra", "questa finestra", "window", "this window"};

// The browser

inline constexpr Phrase browserNewTab[] = {
    "nuova scheda", "apri una nuova scheda", "apri una scheda",
    "new tab", "open a new tab",
};

inline constexpr Phrase browserCloseTab[] = {
    "chiudi la scheda", "chiudi scheda", "chiudi questa scheda",
    "close tab", "close the tab", "close this tab",
};

inline constexpr Phrase browserReopenTab[] = {
    "riapri la scheda", "riapri la scheda chiusa", "riapri l ultima scheda",
    "reopen tab", "reopen the tab", "reopen closed tab", "reopen the last tab",
};

inline constexpr Phrase browserBack[] = {
    "torna indietro", "pagina precedente",
    "go back", "previous page",
};

inline constexpr Phrase browserForward[] = {"pagina successiva", "go forward", "next page"};

inline constexpr Phrase browserReload[] = {
    "ricarica", "ricarica la pagina", "aggiorna la pagina",
    "reload", "reload the page", "refresh", "refresh the page",
};

// clang-format on

} // namespace vebo::V
