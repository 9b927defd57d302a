#pragma once

#include <QString>
#include <QUrl>

#include "model/deeds/effect.h"
#include "model/deeds/reads.h"
#include "model/deeds/values.h"

/// Programs, pages, windows and folders. A program is named as the user or a brain says it.
namespace vebo::deed {

struct OpenApp {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::lasting;
    QString app;
    bool operator==(const OpenApp &) const = default;
};
struct QuitApp {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::lasting;
    QString app;
    bool operator==(const QuitApp &) const = default;
};
struct SwitchToApp {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::none;
    QString app;
    bool operator==(const SwitchToApp &) const = default;
};
struct HideApp {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    QString app;
    bool operator==(const HideApp &) const = default;
};

struct OpenURL {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::sending;
    QUrl url;
    bool operator==(const OpenURL &) const = default;
};
struct WebSearch {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::sending;
    QString query;
    bool operator==(const WebSearch &) const = default;
};
struct YoutubeSearch {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::sending;
    QString query;
    bool operator==(const YoutubeSearch &) const = default;
};
struct Browser {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    BrowserAction action;
    bool operator==(const Browser &) const = default;
};

struct Window {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    WindowAction action;
    bool operator==(const Window &) const = default;
};
struct OpenFolder {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::none;
    FolderKind folder;
    bool operator==(const OpenFolder &) const = default;
};
struct NewFolder {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    bool operator==(const NewFolder &) const = default;
};
struct LastDownload {
    static constexpr Reads reads = Reads::foreignTexts;
    static constexpr Effect effect = Effect::lasting;
    bool operator==(const LastDownload &) const = default;
};
struct Screenshot {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    bool operator==(const Screenshot &) const = default;
};

} // namespace vebo::deed
