/*
 * Writes small songs and pictures into a temporary folder and reads their tags and covers back
 * through `MusicFiles`. Tags come as a list in the order of the files, with an entry for a file
 * that can't be read too. Its time limits run on a manual clock, so a test can let one pass at
 * once.
 */
#include "platform/music_files.h"

#include <QTemporaryDir>
#include <sys/stat.h>

#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "testing/songs.h"

using namespace vebo;

namespace {

struct MusicFilesTest : testing::Test {
    QString at(const QString &name) const { return folder.filePath(name); }
    QImage coverOf(const QString &name) { return runTask(MusicFiles::cover(clock, at(name))); }

    ManualClock clock;
    QTemporaryDir folder;
};

TEST_F(MusicFilesTest, ReadsTheTagsOfEachFormat) {
    // Only its name is that of a song. It still gets its place in the list, so the four songs
    // after it make five.
    QStringList files{writeFile(at("notes.mp3"), "no music")};
    // The names have an accent, a line break and a "#", which must all survive the way to the
    // reader. The tab in the title comes back as a space.
    for (const QString ending : {"mp3", "flac", "ogg", "wav"})
        files +=
            writeSong(at("così\n#1." + ending), {"Vento\tdel Nord", "Marta", "Inverno", "Jazz"});
    const QList<MusicTags> tags = runTask(MusicFiles::tags(clock, files)).value();
    ASSERT_EQ(tags.size(), 5);
    EXPECT_FALSE(tags[0].hasSound);
    for (const MusicTags &song : tags.sliced(1)) {
        EXPECT_TRUE(song.hasSound);
        EXPECT_EQ(QStringList({song.title, song.artist, song.album, song.genre}),
                  QStringList({"Vento del Nord", "Marta", "Inverno", "Jazz"}));
    }
}

TEST_F(MusicFilesTest, GoesOnAfterAFileThatHangs) {
    // Reading a pipe waits for ever.
    ASSERT_EQ(mkfifo(qPrintable(at("pipe.mp3")), 0400), 0);
    const QStringList files{at("pipe.mp3"), writeSong(at("a.flac"), {"After"})};
    std::optional<Result<QList<MusicTags>>> tags;
    // The lambda is gone after this statement while its coroutine still runs, so the work and the
    // result come in as parameters, not as captures.
    const TaskSlot reading([](auto work, auto &result) -> Task<> {
        result = co_await work;
    }(MusicFiles::tags(clock, files), tags));
    clock.advance(15s);
    ASSERT_TRUE(waitUntil([&] { return tags.has_value(); }));
    EXPECT_FALSE(tags->value().at(0).hasSound);
    EXPECT_EQ(tags->value().at(1).title, "After");
}

TEST_F(MusicFilesTest, FindsACoverInTheFileOrBesideIt) {
    writeSong(at("plain.mp3"));
    addCover(writeSong(at("own.mp3")), Qt::red);
    EXPECT_TRUE(coverOf("plain.mp3").isNull());

    // Lies beside both songs, but the red cover inside own.mp3 goes first.
    writeFile(at("Cover.png"), plainPicture(Qt::blue));
    EXPECT_EQ(coverOf("own.mp3").pixelColor(9, 9), Qt::red);
    EXPECT_EQ(coverOf("plain.mp3").pixelColor(9, 9), Qt::blue);
    EXPECT_EQ(coverOf("Cover.png").size(), QSize(288, 288));
    EXPECT_EQ(runTask(MusicFiles::coverFromBytes(clock, plainPicture(Qt::green))).pixelColor(9, 9),
              Qt::green);
}

TEST_F(MusicFilesTest, LeavesAHugeCoverAlone) {
    // At one bit a pixel this takes only 12.5 MB here, though it has 100 million pixels.
    QImage huge(10'000, 10'000, QImage::Format_Mono);
    huge.fill(0);
    ASSERT_TRUE(huge.save(at("cover.png")));
    EXPECT_TRUE(coverOf("cover.png").isNull());
}

} // namespace
