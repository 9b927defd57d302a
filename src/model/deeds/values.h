#pragma once

#include <optional>
#include <variant>

#include <QDateTime>
#include <QStringList>

/// What deeds and intents can carry besides text and numbers.
namespace vebo {

/// Whether something new is for one time, or the first of many: Vebo sets only that, and says so.
enum class Wanted { once, again };

/// The identifiers of just those events, timers … that are meant; empty until somebody has looked.
struct Found {
    QStringList identifiers;
    QDateTime start =
        {}; ///< to which an event or a reminder moves, as the deed's own words tell it

    bool operator==(const Found &) const = default;
};

struct VolumeChange {
    enum class Kind { set, up, down, mute, unmute };

    Kind kind = Kind::set;
    int level = 0; ///< 0 to 100, for `set` alone

    bool operator==(const VolumeChange &) const = default;
};

enum class MediaKey { playPause, play, pause, next, previous, restart };

enum class ClockQuestion { time, date };

enum class MusicMood { calm, energetic, focus, happy };

enum class GitCommand { summary, show, commit, push, commitAndPush, pr, merge, undo };

/// Where the text stands that the user means by "this".
enum class LookSource { screen, selection, clipboard };

/// Where a text belongs that a brain has written.
enum class WritePlace {
    page,   ///< on one of Vebo's own
    marked, ///< there too, to be put in the place of what is marked
    latest, ///< in the place of Vebo's last text, wherever that stands
    cursor, ///< where the user types
};

enum class FileKind { any, pdf, image, document, folder, presentation, spreadsheet };

enum class WindowAction {
    left,
    right,
    top,
    bottom,
    maximize,
    center,
    minimize,
    fullscreen,
    nextDisplay,
};

enum class FolderKind {
    downloads,
    documents,
    desktop,
    cloud,
    pictures,
    music,
    applications,
    home,
    notes, ///< that Vebo has taken
};

enum class BrowserAction { newTab, closeTab, reopenTab, back, forward, reload };

/// Something to do with the selected text.
struct SelectionTask {
    enum class Kind { translate, rewrite, reply, explain };

    Kind kind = Kind::explain;
    /// The target language of `translate`, the instruction of `rewrite` and `reply`.
    std::optional<QString> detail;

    bool operator==(const SelectionTask &) const = default;
};

/// What Vebo writes down for the user.
enum class EntryKind { event, reminder, note };

/// A command on the music library.
namespace music {

struct Enqueue {
    QString what;
    bool next = false; ///< right after the current track, otherwise at the end

    bool operator==(const Enqueue &) const = default;
};

struct Favorite {
    bool on = true; ///< marks the current track, or takes the mark away

    bool operator==(const Favorite &) const = default;
};

struct AddToPlaylist {
    QString playlist;

    bool operator==(const AddToPlaylist &) const = default;
};

struct MakePlaylist {
    QString query;
    std::optional<QString> name;

    bool operator==(const MakePlaylist &) const = default;
};

struct PlayPlaylist {
    QString playlist;

    bool operator==(const PlayPlaylist &) const = default;
};

struct SaveToLibrary {
    bool operator==(const SaveToLibrary &) const = default;
};

} // namespace music

using MusicAction = std::variant<music::Enqueue, music::Favorite, music::AddToPlaylist,
                                 music::MakePlaylist, music::PlayPlaylist, music::SaveToLibrary>;

} // namespace vebo
