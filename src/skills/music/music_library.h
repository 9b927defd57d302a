#pragma once

#include "base/clock.h"
#include "skills/music/listening_history.h"
#include "skills/music/music_names.h"

namespace vebo {

/// The songs of the music folder. Nothing is read before it is asked for.
class MusicLibrary {
public:
    MusicLibrary(Clock &clock, QString folder)
        : clock_(clock)
        , folder_(std::move(folder)) {}

    const QString &folder() const { return folder_; }
    /// Of what was read last; of nothing before that.
    const MusicNames &names() const { return names_; }

    /// Sorted by their paths. A listing that holds any is kept for six hours.
    Task<Tracks> tracks();
    /// Looks into the folder now; only the files that are new or changed are opened.
    Task<Tracks> freshTracks();

    /// For these files, wherever they lie; those that don't exist are left out.
    Task<Tracks> describe(QStringList files);

    Result<> setFavorite(const QString &id, bool isFavorite);
    void countPlay(const QString &id);

private:
    Task<> read();
    ListeningHistory &history();

    Clock &clock_;
    QString folder_;
    std::optional<ListeningHistory> history_;
    Tracks tracks_;
    MusicNames names_;
    milliseconds readAt_{};
    std::vector<Completion<>> waiting_;
    TaskSlot reading_; ///< goes on when who asked has left: the next one needs it, too
};

} // namespace vebo
