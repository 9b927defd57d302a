/*
 * Gets the tags and covers of music files from the helper vebo-tags, so that a file which crashes
 * or hangs it costs only that process. A Reader is one run: its output goes through a channel that
 * closes when the helper exits or stays silent too long, and callers read until nothing more
 * comes. tags uses one run for many files and starts another after a failure, while a cover takes
 * a run of its own.
 */
#include "platform/music_files.h"

#include "platform/music/music_link.h"
#include "system/line_buffer.h"
#include "system/process/child_process.h"

namespace vebo::MusicFiles {

namespace {

constexpr milliseconds patience = 15s; // a sleeping disk has to spin up

/// One run of vebo-tags.
class Reader {
public:
    explicit Reader(Clock &clock)
        : clock_(clock) {
        process_.onOutput = [this](const QByteArray &bytes) {
            output_.push(bytes);
            expectOutput();
        };
        process_.onExit = [this](int) { output_.close(); };
    }

    Result<> start(const QStringList &arguments) {
        expectOutput();
        return process_.startHelper("vebo-tags", arguments);
    }
    ChildProcess &process() { return process_; }

    /// What it writes next; nothing once it has ended, or hangs.
    auto next() const { return output_.next(); }

private:
    void expectOutput() {
        // The new call takes the place of the one before, so the 15 s count from the latest output
        // and a long run isn't cut off while it keeps writing.
        impatience_ = clock_.after(patience, [this] { output_.close(); });
    }

    Clock &clock_;
    Channel<QByteArray> output_;
    DelayedCall impatience_;
    // Declared last and so destroyed first, while the channel that its callbacks use still exists.
    ChildProcess process_;
};

MusicTags readTags(const QByteArray &line) {
    // value() gives an empty string for a field that isn't there. "1", "Song" and "Ann" between
    // tabs give sound, title and artist, and leave album and genre empty.
    const QStringList fields = QString::fromUtf8(line).split('\t');
    return {.title = fields.value(1),
            .artist = fields.value(2),
            .album = fields.value(3),
            .genre = fields.value(4),
            .hasSound = fields.value(0) == "1"};
}

Task<QImage> readCover(Clock &clock, QStringList arguments, QByteArray input) {
    Reader reader(clock);
    if (!reader.start(arguments))
        co_return QImage();
    reader.process().write(input);
    reader.process().closeInput();
    QByteArray pixels;
    while (const auto bytes = co_await reader.next())
        pixels += *bytes;
    QImage cover(MusicLink::coverSide, MusicLink::coverSide, QImage::Format_RGB32);
    // The pixels come bare, with no size of their own. Anything but the exact length of the
    // square, as from a run that broke off, gives a null image.
    if (pixels.size() != cover.sizeInBytes())
        co_return QImage();
    std::ranges::copy(pixels, cover.bits());
    co_return cover;
}

} // namespace

Task<Result<QList<MusicTags>>> tags(Clock &clock, QStringList files) {
    constexpr qsizetype batch = 500; // keeps each turn of the main thread short
    QList<MusicTags> all;
    while (all.size() < files.size()) {
        Reader reader(clock);
        CO_TRY(reader.start({}));
        LineBuffer lines;
        // Answers come in the order of the questions, so all.size() is also the index of the next
        // file to be answered, and asked runs at most 500 ahead of it. Of 1200 files, 0 to 499 go
        // out first; once 120 answers are in, 500 to 619 follow.
        for (qsizetype asked = all.size(); all.size() < files.size();) {
            QByteArray questions;
            for (; asked < std::min(all.size() + batch, files.size()); ++asked)
                questions += MusicLink::fromPath(files[asked]) + '\n';
            reader.process().write(questions);
            const auto bytes = co_await reader.next();
            if (!bytes) { // this file was too much for it: another one goes on with the next
                // With files 0 to 41 answered, file 42 gets empty tags and the next helper starts
                // at 43. This keeps the list in step with files, and sees to it that each run gets
                // at least one file further.
                all.append(MusicTags());
                break;
            }
            lines.append(*bytes);
            while (const auto line = lines.takeLine())
                all.append(readTags(*line));
        }
    }
    co_return all;
}

Task<QImage> cover(Clock &clock, QString file) {
    return readCover(clock, {"cover", file}, {});
}

Task<QImage> coverFromBytes(Clock &clock, QByteArray picture) {
    return readCover(clock, {"cover"}, picture);
}

} // namespace vebo::MusicFiles
