#pragma once

#include "platform/desktop.h"

namespace vebo {

struct FakeScreen;

/// A desktop in memory, which does everything at once and notes it: "start Files", "close 3".
struct FakeDesktop : Desktop {
    FakeDesktop();

    QStringList notes;
    std::optional<Error::Code> fault; ///< with which everything fails

    QList<AppEntry> installed;
    QList<AppWindow> openWindows;
    std::optional<double> loudness = 0.5;
    bool isMuted = false;
    BatteryState charge{80, false};
    bool showsFolders = true;
    int brightness = 50;
    bool dark = false, wifi = true, bluetooth = false, isSilent = false;
    std::optional<QString> selection, clipboard;
    std::optional<quint32> selectionOwner; ///< a window; absent: any
    bool isClipboardSecret = false;
    bool takesCopies = true;                     ///< onto the clipboard
    std::weak_ptr<std::function<void()>> onCopy; ///< of whoever watches the clipboard
    std::shared_ptr<FakeScreen> screen;
    int musicVolume = 60;
    MusicPrograms::Listener otherPlayerTells; ///< of its track, when a test calls it
    Playback *ownPlayback = nullptr;          ///< each of its songs lasts 200 seconds

    /// As the user does in another program.
    void copy(const QString &copied);

    /// The notes since the last time.
    QStringList takeNotes() { return std::exchange(notes, {}); }

    Result<> perform(const QString &note);
};

} // namespace vebo
