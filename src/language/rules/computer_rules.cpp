/*
 * Recognises requests about settings panes, browser tabs, folders and windows. Each function works
 * alone and gives nothing where its words don't fit. Apart from the browser's fixed phrases, they
 * trim the words around the name, look the rest up in a table, and then check the untrimmed words
 * for one that makes the meaning plain.
 */
#include "language/rules/computer_rules.h"

#include <algorithm>

#include "language/vocabulary/computer.h"
#include "language/vocabulary/files.h"

namespace vebo::ComputerRules {

static const V::Phrase *settingsPaneNamed(const Words &words) {
    // Link words are trimmed twice because settings words may hide more of them: "le impostazioni
    // del wifi" becomes "impostazioni del wifi", "del wifi" and then "wifi".
    const Words name = words.trim(V::linkWords).trim(V::settingsWords).trim(V::linkWords);
    return meaningOf(name.text(), V::settingsPanes);
}

std::optional<QString> settingsPane(const Words &words) {
    const int verb = std::max(words.prefix(V::openVerbs), words.prefix(V::switchVerbs));
    const V::Phrase *pane = settingsPaneNamed(words.from(verb));
    if (!pane)
        pane = settingsPaneNamed(words); // "focus settings" begins with no verb
    // A pane's name isn't enough without a word for settings.
    if (!pane || !words.containsAnyOf(V::settingsWords))
        return std::nullopt;
    return QString::fromLatin1(pane->data(), static_cast<qsizetype>(pane->size()));
}

std::optional<BrowserAction> browser(const Words &words) {
    if (words.isOneOf(V::browserNewTab))
        return BrowserAction::newTab;
    if (words.isOneOf(V::browserCloseTab))
        return BrowserAction::closeTab;
    if (words.isOneOf(V::browserReopenTab))
        return BrowserAction::reopenTab;
    if (words.isOneOf(V::browserBack))
        return BrowserAction::back;
    if (words.isOneOf(V::browserForward))
        return BrowserAction::forward;
    if (words.isOneOf(V::browserReload))
        return BrowserAction::reload;
    return std::nullopt;
}

std::optional<FolderKind> folder(const Words &words) {
    const Words opened = words.after(V::openVerbs);
    const Words name = opened.trim(V::linkWords).trim(V::folderWords).trim(V::linkWords);
    const FolderKind *folder = meaningOf(name.text(), V::folders);
    if (!folder)
        return std::nullopt;
    // "apri musica" means the application.
    const bool isAlsoApplication = *folder == FolderKind::music || *folder == FolderKind::home;
    // Looks at the words before trimming, since the name has already lost its folder words.
    if (isAlsoApplication && !opened.containsAnyOf(V::folderWords))
        return std::nullopt;
    return *folder;
}

std::optional<WindowAction> window(const Words &words) {
    const WindowAction *action = meaningOf(words.trim(V::windowWords).text(), V::directions);
    if (!action)
        return std::nullopt;
    // These three are clear by themselves, but a mere direction could be about anything, so a
    // window must be named with it.
    const bool needsObject = *action != WindowAction::maximize &&
                             *action != WindowAction::minimize &&
                             *action != WindowAction::fullscreen;
    if (needsObject && !words.containsAnyOf(V::windowObjects))
        return std::nullopt;
    return *action;
}

} // namespace vebo::ComputerRules
