#pragma once

#include "base/completion.h"
#include "model/deeds/deed_outcome.h"
#include "model/deeds/music.h"
#include "model/history.h"
#include "skills/music/apple_music_catalog.h"
#include "skills/music/music_library.h"
#include "skills/music/track_search.h"

namespace vebo {

class Applications;
class MusicPlayer;
class SkillIO;

/// Finds the music that is asked for, and keeps favourites and playlists. Each request tells the
/// user by itself what came of it.
class MusicSkill {
public:
    struct Places {
        QString folder;
        QUrl catalog;

        static Places ofUser();
    };

    MusicSkill(SkillIO &io, MusicPlayer &player, Applications &applications, const Places &places);

    /// Reads the library, unless it is known, so that a request may soon name what it has.
    void readNames();
    const MusicNames &names() const { return library_.names(); }

    /// A song that isn't in the library is looked up, and its page opened, unless the wish forbids
    /// it.
    Task<DeedOutcome> perform(deed::PlayMusic wish);
    Task<DeedOutcome> perform(deed::PlayMix wish);
    Task<DeedOutcome> perform(deed::Music wish);

    /// What is still being looked for isn't played. False when there is no such thing.
    bool cancel();
    /// Pauses the music, whichever player plays it. False when there is none.
    bool pause();

private:
    /// A failure's message is the sentence to say.
    using Request = Task<Result<>>;

    Task<DeedOutcome> play(Request request);
    Task<> playUntil(Request request, Completion<DeedOutcome> end);
    Task<DeedOutcome> finish(Request request);
    Request playByName(deed::PlayMusic wish);
    Request openInCatalog(QString query);
    Request playMixOf(deed::PlayMix wish);
    Request perform(music::PlayPlaylist action);
    Request perform(music::Enqueue action);
    Request perform(music::MakePlaylist action);
    Request perform(music::AddToPlaylist action);
    Request perform(music::Favorite action);
    Request perform(music::SaveToLibrary action);

    Task<Tracks> tracks();
    Task<FoundTracks> find(QString query, bool isAlbum = false);
    Task<Result<FoundTracks>> findEach(QString query);
    Task<Result<Tracks>> mix(deed::PlayMix wish);
    Result<QString> currentFile() const;
    void confirm(const QString &text);

    SkillIO &io_;
    MusicPlayer &player_;
    Applications &applications_;
    MusicLibrary library_;
    AppleMusicCatalog catalog_;
    bool catalogHintShown_ = false;
    TaskSlot playing_; ///< the latest wish holds
    Completion<DeedOutcome> playEnd_;
    TaskGroup others_;
};

} // namespace vebo
