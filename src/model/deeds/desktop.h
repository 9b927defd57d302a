#pragma once

#include <QString>
#include <QUrl>

#include "model/deeds/deed_case.h"
#include "model/deeds/values.h"

/// Programs, pages, windows and folders. A program is named as the user or a brain says it.
namespace vebo::deed {

struct OpenApp {
    VEBO_DEED(OpenApp, nothing, reversible)
    QString app;
};
struct QuitApp {
    VEBO_DEED(QuitApp, nothing, taking)
    QString app;
    Found found = {}; ///< its windows, or the one in front
};
struct SwitchToApp {
    VEBO_DEED(SwitchToApp, nothing, reversible)
    QString app;
};
struct HideApp {
    VEBO_DEED(HideApp, nothing, reversible)
    QString app;
};

struct OpenURL {
    VEBO_DEED(OpenURL, nothing, sending)
    QUrl url;
};
struct WebSearch {
    VEBO_DEED(WebSearch, nothing, sending)
    QString query;
};
struct YoutubeSearch {
    VEBO_DEED(YoutubeSearch, nothing, sending)
    QString query;
};
struct Browser {
    VEBO_DEED(Browser, nothing, reversible)
    BrowserAction action;
};

struct Window {
    VEBO_DEED(Window, nothing, reversible)
    WindowAction action;
};
struct OpenFolder {
    VEBO_DEED(OpenFolder, nothing, reversible)
    FolderKind folder;
};
struct NewFolder {
    VEBO_DEED(NewFolder, nothing, reversible)
};
struct LastDownload {
    VEBO_DEED(LastDownload, foreignTexts, lasting)
};
struct Screenshot {
    VEBO_DEED(Screenshot, nothing, reversible)
};

} // namespace vebo::deed
