/*
 * Times how long a collection of 20,000 songs takes to be read, how long one song takes to be
 * found in it, and how long a request takes to be heard. The benchmarks share one temporary folder
 * of generated files, made on first use during a benchmark's setup, so its cost stays out of the
 * timed loops. One known song is the expected answer when reading and searching, which turns a
 * wrong result into an error instead of a fast figure.
 */
#include <random>

#include <benchmark/benchmark.h>
#include <QDir>
#include <QTemporaryDir>

#include "model/tests/fake_skill_io.h"
#include "platform/desktop.h"
#include "skills/music/music_controls.h"
#include "skills/music/music_player.h"
#include "skills/music/music_skill.h"
#include "testing/loudspeakers.h"
#include "testing/run_task.h"
#include "testing/songs.h"

using namespace vebo;

namespace {

constexpr int songCount = 20'000;

/// Tagged MP3s, ten to an album and forty to an artist; the one to look for comes last.
const QString &largeFolder() {
    static const QTemporaryDir folder;
    static const QString path = [] {
        // The fixed seed gives the same names on each run, so that figures can be compared.
        std::mt19937 random(1);
        const auto words = [&](int count) {
            static const QStringList syllables =
                QString("la ve nor to mi ra sun del cor be light an so ri ght ma").split(' ');
            QString text;
            // Two syllables make a word: a space follows the second of each pair and the last
            // space is trimmed off, so words(3) joins six syllables.
            for (int i = 0; i < 2 * count; ++i)
                text += syllables[qsizetype(random() % 16)] + (i % 2 ? " " : "");
            return text.trimmed();
        };
        // One short sound is made once and serves for all the generated files; zz.mp3 is written
        // again below with its real tag.
        const QByteArray sound = contentOf(writeSong(folder.filePath("zz.mp3"), {}, 0.3));
        const auto field = [](const QString &text) { return text.toLatin1().leftJustified(30, 0); };
        QString artist, album;
        for (int i = 0; i < songCount - 1; ++i) {
            // Song 0 starts an artist and an album, song 10 only an album, song 40 both again.
            artist = i % 40 ? artist : words(2);
            album = i % 10 ? album : words(2);
            // An ID3v1 tag is the last 128 bytes of a file: 3 for TAG and three fields of 30 make
            // 93, and zeros fill the other 35.
            const QByteArray tag = "TAG" + field(words(3)) + field(artist) + field(album);
            writeFile(folder.filePath(QString("%1/%2/%3.mp3").arg(artist, album).arg(i)),
                      sound + tag.leftJustified(128, 0));
        }
        writeSong(folder.filePath("zz.mp3"), {"Vento del Nord", "Marta Rossi"}, 5);
        return folder.path();
    }();
    return path;
}

void musicLibraryIsRead(benchmark::State &state) {
    SystemClock clock;
    const QString &folder = largeFolder();
    for ([[maybe_unused]] auto _ : state) {
        // A new library each time, so that no iteration profits from what the one before held in
        // memory.
        MusicLibrary library(clock, folder);
        const Tracks tracks = runTask(library.tracks(), 5min);
        if (tracks.size() != songCount || tracks.last().name != "Vento del Nord")
            state.SkipWithError("the songs were not read");
    }
}
// The processor's time is that of the main thread.
BENCHMARK(musicLibraryIsRead)->Iterations(3)->Unit(benchmark::kMillisecond);

void songIsFound(benchmark::State &state, const char *query) {
    SystemClock clock;
    MusicLibrary library(clock, largeFolder());
    // Read once before the loop, which then times the search alone.
    const Tracks tracks = runTask(library.tracks(), 5min);
    for ([[maybe_unused]] auto _ : state)
        if (findTracks(query, tracks).name != "Vento del Nord")
            state.SkipWithError("the song was not found");
}
BENCHMARK_CAPTURE(songIsFound, exactly, "Vento del Nord")
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(songIsFound, misheard, "vento del nort")
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(songIsFound, withArtist, "vento del nord di Marta Rossi")
    ->Iterations(20)
    ->Unit(benchmark::kMillisecond);

/// From the request to the loudspeakers, once library and playback are loaded.
void songSounds(benchmark::State &state) {
    if (!qEnvironmentVariableIsSet("VEBO_DESKTOP"))
        return state.SkipWithError(
            "only in the private desktop: src/testing/with-desktop vebo-bench");
    SystemClock clock;
    FakeSkillIO io(clock);
    Desktop desktop = Desktop::real(clock);
    MusicPlayer player(clock, desktop);
    const MusicControls controls(io, player);
    MusicSkill music(io, player, *desktop.applications, {.folder = largeFolder()});
    Loudspeakers speakers;
    const auto secondsToSound = [&] {
        // Cleared before the request, or the wait below would be content with the sound of the
        // round before.
        speakers.firstSound.reset();
        const auto asked = std::chrono::steady_clock::now();
        TaskSlot playing;
        // The skill is a parameter and not a capture: a coroutine keeps its parameters, while
        // captures would go with the temporary lambda.
        playing.start([](MusicSkill &skill) -> Task<> {
            co_await skill.perform(deed::PlayMusic{"Vento del Nord"});
        }(music));
        if (!waitUntil([&] { return speakers.firstSound.has_value(); }, 60s))
            state.SkipWithError("nothing was heard");
        // If nothing was heard, this is asked minus asked, so zero.
        const std::chrono::duration<double> taken = speakers.firstSound.value_or(asked) - asked;
        runTask(clock.pause(200ms));
        player.queue().pause();
        runTask(clock.pause(700ms)); // until all is silent
        return taken.count();
    };
    // The first round also loads library and playback, so it is reported apart and the loop times
    // later rounds.
    state.counters["firstTimeSeconds"] = secondsToSound();
    for ([[maybe_unused]] auto _ : state)
        state.SetIterationTime(secondsToSound());
}
BENCHMARK(songSounds)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

} // namespace
