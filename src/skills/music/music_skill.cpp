/*
 * Turns wishes about music into searches, queued songs, playlists and favourites, and their
 * results into a DeedOutcome. The requests are coroutines that yield a Result<>; finish() turns it
 * into the outcome, and play() adds a single slot for wishes that start music, so that a later one
 * overtakes an earlier one. Songs come from the library through find() or mix() and reach the
 * player's queue as a whole list. Searching, mixing and the work on playlist files run through
 * inThread() on captured copies, so that the members are used only outside those lambdas.
 */
#include "skills/music/music_skill.h"

#include <QDir>
#include <QRandomGenerator>
#include <QRegularExpression>

#include "base/enum_names.h"
#include "base/log.h"
#include "base/text.h"
#include "base/worker.h"
#include "language/music_mix.h"
#include "model/skill_io.h"
#include "platform/applications.h"
#include "skills/desktop/failure_text.h"
#include "skills/music/mix_builder.h"
#include "skills/music/music_folder.h"
#include "skills/music/music_player.h"
#include "skills/music/playlists.h"

namespace vebo {

// Given to whoever waits for a wish that another has replaced or cancel() has ended. It doesn't
// pass through io_.failed(), so the user isn't told of a failure.
static const DeedOutcome overtaken{.text = "stopped", .kind = DeedOutcome::Kind::refused};

static auto refusal(const QString &sentence) {
    return failure(Error::Code::notFound, sentence);
}

static auto cantFind(const QString &query) {
    return refusal(localized("Non trovo «%1».", "I can't find “%1”.").arg(query));
}

// The threshold comes from the caller: 0.7 to play a playlist, 0.85 to write to one. A name that
// scores 0.8 is thus good enough to be played, but not to be changed.
static Task<Result<LibraryPlaylist>> playlistCalled(QString name, QString folder,
                                                    double threshold) {
    if (const auto found =
            co_await inThread([=] { return Playlists::find(folder, name, threshold); }))
        co_return *found;
    co_return refusal(
        localized("Non trovo la playlist «%1».", "I can't find the playlist “%1”.").arg(name));
}

// All three texts go into one arg() call, which fills the places in a single pass: a playlist
// called “%2” keeps its name. Chained calls would put the number into it.
static QString summary(const QString &playlist, qsizetype songs) {
    return QString("Playlist %1: %2 %3")
        .arg(playlist, QString::number(songs),
             songs == 1 ? localized("brano", "song") : localized("brani", "songs"));
}

MusicSkill::Places MusicSkill::Places::ofUser() {
    return {MusicFolder::ofUser(), AppleMusicCatalog::usualAddress()};
}

MusicSkill::MusicSkill(SkillIO &io, MusicPlayer &player, Applications &applications,
                       const Places &places)
    : io_(io)
    , player_(player)
    , applications_(applications)
    , library_(io.clock(), places.folder)
    , catalog_(io.clock(), places.catalog) {
    // The queue calls this when a song has ended without an error, so one that was skipped isn't
    // counted. It holds `this`, and so the skill has to live as long as the queue may finish
    // songs.
    player_.queue().onPlayed = [this](const QString &id) { library_.countPlay(id); };
}

void MusicSkill::readNames() {
    // The library is a parameter and not a capture: the coroutine may go on after this function,
    // and the lambda with it, is gone, and its captures would be gone too.
    const auto read = [](MusicLibrary &library) -> Task<> { (void)co_await library.tracks(); };
    others_.start(read(library_));
}

Task<DeedOutcome> MusicSkill::perform(deed::PlayMusic wish) {
    if (wish.what.endsWith('?')) // "play jazz?"
        wish.what.chop(1);
    return play(playByName(wish));
}

Task<DeedOutcome> MusicSkill::perform(deed::PlayMix wish) {
    return play(playMixOf(wish));
}

Task<DeedOutcome> MusicSkill::perform(deed::Music wish) {
    // The wish ends with this function, perhaps before the request does, so each overload takes
    // its action by value.
    Request request = std::visit([this](const auto &one) { return perform(one); }, wish.action);
    // A playlist takes the slot for playing, as a song or a mix does. The other actions go around
    // it: marking a favourite neither stops a search that is under way nor is stopped by cancel().
    return std::holds_alternative<music::PlayPlaylist>(wish.action) ? play(std::move(request))
                                                                    : finish(std::move(request));
}

bool MusicSkill::cancel() {
    const bool wasLooking = playing_.isRunning();
    playing_.stop();
    // Once playUntil() is stopped it can't complete its end any more. Without this, play() would
    // wait for good.
    playEnd_.complete(overtaken);
    return wasLooking;
}

bool MusicSkill::pause() {
    // Asked before the command goes out, as the answer can't wait for it. True says only that
    // something was playing; whether the pause worked comes later, through finish().
    const bool wasPlaying = player_.isPlaying();
    if (wasPlaying)
        others_.start(finish(player_.command(MediaKey::pause)));
    return wasPlaying;
}

Task<DeedOutcome> MusicSkill::play(Request request) {
    // Copies of it share one state: playUntil() or cancel() completes a copy, and the wait at the
    // end of this function wakes.
    const Completion<DeedOutcome> end;
    // The new end is in its place before the old one completes, so that whatever the earlier
    // waiter does on waking, it can't find its own end there.
    std::exchange(playEnd_, end).complete(overtaken);
    player_.queue().prepare();
    playing_.start(playUntil(std::move(request), end));
    co_return co_await end;
}

Task<> MusicSkill::playUntil(Request request, Completion<DeedOutcome> end) {
    const DeedOutcome outcome = co_await finish(std::move(request));
    // Only music that was really asked for with success can be taken back. Taking it back means
    // pause(), and that counts as done even if nothing plays by then.
    if (outcome.kind == DeedOutcome::Kind::done)
        io_.history().add({History::Kind::deed, localized("la musica", "the music"), [this] {
                               pause();
                               return ready(Result<>());
                           }});
    end.complete(outcome);
}

// A failure is told here, once. A request therefore returns its sentence and doesn't report it
// too.
Task<DeedOutcome> MusicSkill::finish(Request request) {
    const Result<> outcome = co_await request;
    co_return outcome ? DeedOutcome{"ok"}
                      : io_.failed(outcome.error().message, outcome.error().code);
}

MusicSkill::Request MusicSkill::playByName(deed::PlayMusic wish) {
    const FoundTracks found = co_await find(wish.what, wish.isAlbum);
    // Nothing found leads two ways: a refusal when only owned music will do, otherwise the
    // catalogue.
    if (found.tracks.isEmpty() && wish.isOnlyOwned)
        co_return cantFind(wish.what);
    if (found.tracks.isEmpty())
        co_return co_await openInCatalog(wish.what);
    // Success means that the songs are queued, not that they sound. Trouble with playing them goes
    // to the queue's onFailure.
    player_.queue().play(found.tracks);
    co_return Result<>();
}

MusicSkill::Request MusicSkill::openInCatalog(QString query) {
    const Result<AppleMusicCatalog::Song> song = co_await catalog_.search(query);
    // Any failure of the search gets the same sentence as a song that doesn't exist; its code is
    // told apart only in the log.
    if (!song) {
        qCInfo(musicLog) << "nothing from the catalogue:" << enumName(song.error().code);
        co_return cantFind(query);
    }
    CO_TRY(explained(co_await applications_.open(song->page),
                     localized("Non trovo nessun browser.", "I can't find a browser.")));
    // exchange() returns the old value, so the first page opened by this object brings the
    // explanation, and later ones just the title.
    if (std::exchange(catalogHintShown_, true))
        io_.report({localized("Apro %1", "Opening %1").arg(song->title), "music.note"});
    else
        confirm(localized("I brani che non hai nella cartella della musica li apro nel browser.",
                          "Songs that aren't in your music folder open in the browser."));
    co_return Result<>();
}

MusicSkill::Request MusicSkill::playMixOf(deed::PlayMix wish) {
    // A mix that fails leaves the function before play() is called, so the queue keeps what it
    // had. The notice waits until the first song sounds.
    player_.queue().play(CO_TRY(co_await mix(wish)), [this] {
        io_.report({localized("Un mix per te", "A mix for you"), "music.note"});
    });
    co_return Result<>();
}

MusicSkill::Request MusicSkill::perform(music::PlayPlaylist action) {
    const LibraryPlaylist playlist =
        CO_TRY(co_await playlistCalled(action.playlist, library_.folder(), 0.7));
    Tracks songs =
        co_await library_.describe(co_await inThread([=] { return Playlists::songs(playlist); }));
    // Done before the summary counts them: if 12 tracks come back and 2 are damaged, it says 10
    // songs.
    songs.removeIf([](const LibraryTrack &song) { return song.isDamaged; });
    if (songs.isEmpty())
        co_return refusal(localized("Nella playlist %1 non c'è niente che io possa riprodurre.",
                                    "The playlist %1 has nothing that I can play.")
                              .arg(playlist.name));
    // The songs are copied and not moved, because the summary beside them reads their number and
    // the order of arguments isn't fixed.
    player_.queue().play(songs, [this, text = summary(playlist.name, songs.size())] {
        io_.report({text, "music.note"});
    });
    co_return Result<>();
}

MusicSkill::Request MusicSkill::perform(music::Enqueue action) {
    const FoundTracks found = co_await find(action.what);
    if (found.tracks.isEmpty())
        co_return cantFind(action.what);
    // isPlaying() may speak of another player, so this has to be asked first. Music that still
    // plays after this test can't be added to, and in silence the songs simply start.
    if (player_.catalogActive()) {
        player_.queue().add(found.tracks, action.next ? QueuePlace::next : QueuePlace::last);
        confirm((action.next ? localized("Subito dopo: %1", "Playing next: %1")
                             : localized("In coda: %1", "Queued: %1"))
                    .arg(found.name));
    } else if (player_.isPlaying()) {
        co_return refusal(localized("Non posso mettere in coda in un altro lettore.",
                                    "I can't add to another player's queue."));
    } else {
        player_.queue().play(found.tracks);
    }
    co_return Result<>();
}

MusicSkill::Request MusicSkill::perform(music::MakePlaylist action) {
    // A mix has no name of its own, so the words of the query stay as the playlist's name unless
    // the action gives one. findEach() replaces both the name and the tracks.
    FoundTracks found{.name = action.query};
    if (MusicMix::isVague(action.query))
        found.tracks = CO_TRY(co_await mix(MusicMix::wish(action.query)));
    else
        found = CO_TRY(co_await findEach(action.query));
    const QStringList songs = textsOf(found.tracks, &LibraryTrack::id);
    // findEach() fails by itself only when one of several names is missing. A single name that
    // isn't found comes back as an empty list and is caught here.
    if (songs.isEmpty())
        co_return cantFind(action.query);
    const auto create = [folder = library_.folder(), name = action.name.value_or(found.name),
                         songs] { return Playlists::create(folder, name, songs); };
    // The name is that of the playlist as created: “Mare” may have become “Mare 2”.
    confirm(summary(CO_TRY(explained(co_await inThread(create))).name, songs.size()));
    co_return Result<>();
}

MusicSkill::Request MusicSkill::perform(music::AddToPlaylist action) {
    // Read before the first wait, so that it is the song that was playing when the user spoke,
    // even if the next one starts meanwhile.
    const QString song = CO_TRY(currentFile());
    const LibraryPlaylist playlist =
        CO_TRY(co_await playlistCalled(action.playlist, library_.folder(), 0.85));
    // There are three results: a failure, false for a song that is there already, and true for one
    // just added. Looking and writing share one trip to the other thread.
    const auto append = [=]() -> Result<bool> {
        if (Playlists::songs(playlist).contains(song))
            return false;
        TRY(Playlists::append(playlist, song));
        return true;
    };
    const bool isNew = CO_TRY(explained(co_await inThread(append)));
    confirm((isNew ? localized("Aggiunta a %1", "Added to %1")
                   : localized("È già in %1", "Already in %1"))
                .arg(playlist.name));
    co_return Result<>();
}

MusicSkill::Request MusicSkill::perform(music::Favorite action) {
    const QString song = CO_TRY(currentFile());
    CO_TRY(explained(library_.setFavorite(song, action.on)));
    confirm(action.on ? localized("Aggiunta ai preferiti", "Added to favourites")
                      : localized("Tolta dai preferiti", "Removed from favourites"));
    co_return Result<>();
}

MusicSkill::Request MusicSkill::perform(music::SaveToLibrary) {
    const QString song = CO_TRY(currentFile());
    const QString folder = library_.folder();
    // The slash keeps out neighbours: with the folder /home/Music, the song /home/Music2/a.mp3
    // isn't in the library.
    if (song.startsWith(folder + '/')) {
        confirm(localized("È già nella tua libreria", "Already in your library"));
        co_return Result<>();
    }
    CO_TRY(explained(co_await inThread([=] { return MusicFolder::add(folder, song); })));
    confirm(localized("Salvata nella tua libreria", "Saved to your library"));
    // The user has the answer before the folder is read again; the reading lets later requests
    // find the new file.
    co_await library_.freshTracks();
    co_return Result<>();
}

Task<Tracks> MusicSkill::tracks() {
    // It lives as long as this coroutine. A library that is read in 1 s ends it before it speaks;
    // one that takes 3 s brings the message after 2 s.
    const DelayedCall excuse = io_.clock().after(2s, [this] {
        io_.confirm(localized("Leggo la tua musica…", "Reading your music…"), "music.note",
                    Announce::no);
    });
    co_return co_await library_.tracks();
}

Task<FoundTracks> MusicSkill::find(QString query, bool isAlbum) {
    const auto search = [query, isAlbum](const Tracks &library) {
        return inThread([=] { return findTracks(query, library, isAlbum); });
    };
    const FoundTracks found = co_await search(co_await tracks());
    // Only the first track's file is looked for. When it is gone, or nothing was found, the folder
    // is read anew, so a name that isn't in the library is searched for twice.
    if (!found.tracks.isEmpty() && QFile::exists(found.tracks.first().id))
        co_return found;
    // It may have come, or been moved, since the folder was read.
    co_return co_await search(co_await library_.freshTracks());
}

/// "Vento and Azzurro" are two songs, unless one is called so.
Task<Result<FoundTracks>> MusicSkill::findEach(QString query) {
    // Without the Unicode option an accented letter isn't part of a word for \b, and the last
    // letter of “idée” would count as the word “e” and split it.
    static const QRegularExpression between(R"(\s*(?:,|\b(?:e|ed|and)\b)\s*)",
                                            QRegularExpression::UseUnicodePropertiesOption);
    // “Vento, and Azzurro” matches twice in a row, at the comma and at “and”. The empty part
    // between them is dropped, which leaves two names.
    const QStringList wanted = query.split(between, Qt::SkipEmptyParts);
    if (wanted.size() < 2 || names().hasMusic(query))
        co_return co_await find(query);
    FoundTracks all{.name = query};
    for (const QString &name : wanted) {
        const FoundTracks found = co_await find(name);
        // All or nothing: one missing name ends the request and is the one told, rather than
        // leaving a playlist with a gap.
        if (found.tracks.isEmpty())
            co_return cantFind(name);
        all.tracks += found.tracks;
    }
    co_return all;
}

Task<Result<Tracks>> MusicSkill::mix(deed::PlayMix wish) {
    Tracks library = co_await tracks();
    // When no track is a favourite the wish falls back on the whole library instead of failing.
    const bool isOfFavorites =
        wish.isOfFavorites && std::ranges::any_of(library, &LibraryTrack::favorited);
    if (isOfFavorites)
        library.removeIf([](const LibraryTrack &track) { return !track.favorited; });
    // Favourites are asked for in full: 7 of them make a count of 7, whatever the usual count is.
    const int count = isOfFavorites ? int(library.size()) : MusicMix::usualCount;
    const int hour = io_.clock().now().time().hour();
    const quint64 seed = QRandomGenerator::global()->generate64();
    const Tracks chosen =
        co_await inThread([=] { return MusicMix::build(library, wish.mood, hour, count, seed); });
    if (chosen.isEmpty())
        co_return refusal(localized("Non trovo musica nella cartella «%1».",
                                    "I can't find any music in the folder “%1”.")
                              .arg(QDir(library_.folder()).dirName()));
    co_return chosen;
}

// Gives the path in the cleaned form that playlist entries have too, as AddToPlaylist compares
// them letter by letter. It fails when there is no track, or when the track isn't a song file.
Result<QString> MusicSkill::currentFile() const {
    if (!player_.hasTrack())
        return refusal(localized("Non c'è musica in riproduzione.", "Nothing is playing."));
    if (!MusicFolder::isSong(player_.file()))
        return refusal(localized("Posso farlo solo con i file di musica di questo computer.",
                                 "I can only do that with music files on this computer."));
    return QDir::cleanPath(player_.file());
}

void MusicSkill::confirm(const QString &text) {
    io_.confirm(text, "music.note", Announce::yes);
}

} // namespace vebo
