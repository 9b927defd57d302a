/*
 * Translates Italian and English words for settings panes and folders into the page name or the
 * FolderKind they stand for. Several words may lead to one value, as "suono" and "audio" both do
 * to "sound". The keys are written as normalized text is, in lower case, without accents and with
 * a space for a hyphen: "accessibilita", "wi fi". A key spelled otherwise would not equal such
 * text.
 */
#pragma once

#include "language/vocabulary/small_words.h"
#include "model/deeds/values.h"

/// Settings panes and folders.
namespace vebo::V {

/// Join a verb to the name of a pane or folder.
inline constexpr auto linkWords = joined(definiteArticles, belonging, {
    "per", "mac", "sistema", "my", "for", "of", "to", "system",
});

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
    {"stampanti", "printers"}, {"printers", "printers"}, {"printer", "printers"},
    {"utenti", "users"}, {"users", "users"},
    {"data e ora", "date"}, {"date and time", "date"},
};

// Singular and plural need a row each where both are said, as with "download" and "downloads",
// since a key stands for itself alone.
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

// The nouns for a folder as such. Neither is a key in `folders`, so alone they don't tell which
// one is meant.
inline constexpr Phrase folderWords[] = {"cartella", "folder"};

/// What is named in "chiudi questa finestra" is no program.
inline constexpr Phrase frontWindow[] = {"finestra", "questa finestra", "window", "this window"};

} // namespace vebo::V
