// vebo-player: plays the files that Vebo names (see music_link.h), and ends with its input.

#include <QAudioDevice>
#include <QAudioOutput>
#include <QCoreApplication>
#include <QFile>
#include <QMediaDevices>
#include <QMediaPlayer>
#include <QSocketNotifier>
#include <QTimer>
#include <unistd.h>

#include "platform/music/music_link.h"
#include "system/line_buffer.h"

using namespace vebo;

namespace {

// Plays one song at a time and reports on it. Orders come in through obey() and news goes out
// through say(), each line with the count of songs so far. song_ is null until a play succeeds and
// after a stop, so whatever uses it must check or be called only while it is set.
class Player : public QObject {
public:
    Player() {
        connect(&devices_, &QMediaDevices::audioOutputsChanged, this, &Player::followMainOutput);
        connect(&heartbeat_, &QTimer::timeout, this, &Player::tellPosition);
        heartbeat_.setInterval(2000);
    }

    // Without a song, pause, resume and seek are ignored, as are unknown orders. Seconds become
    // milliseconds: "seek 12.5" goes to 12500.
    void obey(const QByteArray &order, const QByteArray &value) {
        if (order == "play")
            play(MusicLink::toPath(value));
        else if (order == "stop")
            stop();
        else if (song_ && order == "pause")
            pause();
        else if (song_ && order == "resume")
            resume();
        else if (song_ && order == "seek")
            song_->player.setPosition(qRound64(value.toDouble() * 1000));
    }

private:
    // Members are destroyed from the last to the first, so the player goes before the output and
    // the file that it uses. Keep this order.
    struct Song {
        QFile file;
        QAudioOutput output;
        QMediaPlayer player;
        qint64 toldPosition = 0;
    };

    void play(const QString &path) {
        // Counted before anything can fail, so that "no-output" and "unplayable" carry the number
        // of the play that they answer.
        ++songs_;
        stop();
        if (QMediaDevices::defaultAudioOutput().isNull())
            return say("no-output");
        song_ = std::make_unique<Song>();
        QMediaPlayer &player = song_->player;
        player.setAudioOutput(&song_->output);
        // Qt 6.4 can't open a file whose name has a space or an accent, so it gets the open file.
        song_->file.setFileName(path);
        const bool isOpen = song_->file.open(QFile::ReadOnly);
        if (isOpen)
            player.setSourceDevice(&song_->file, QUrl::fromLocalFile(path));
        // A file without sound, such as a silent video, is unplayable too.
        if (!isOpen || player.error() != QMediaPlayer::NoError || !player.hasAudio()) {
            stop();
            return say("unplayable");
        }
        connect(&player, &QMediaPlayer::mediaStatusChanged, this, [this](auto status) {
            if (status != QMediaPlayer::EndOfMedia)
                return;
            // Stops the heartbeat so that no position follows the end. The song itself stays,
            // since its player is still sending this signal.
            heartbeat_.stop();
            say("ended");
        });
        resume();
        // Positions come from the timer, through the event loop, so this line goes out before the
        // first of them.
        say("plays", double(player.duration()) / 1000);
    }

    void pause() {
        heartbeat_.stop();
        song_->player.pause();
    }

    void resume() {
        song_->player.play();
        heartbeat_.start();
    }

    void stop() {
        heartbeat_.stop();
        song_.reset();
    }

    /// Without the sound server the song stands still, and Vebo is to notice.
    void tellPosition() {
        // Says nothing when the position is the same as at the last beat, so silence is the sign
        // of a song that stands still.
        const qint64 position = song_->player.position();
        if (std::exchange(song_->toldPosition, position) != position)
            say("at", double(position) / 1000);
    }

    // Without a song there is nothing to move, as the next one starts with the default output
    // anyway.
    void followMainOutput() {
        if (song_)
            song_->output.setDevice(QMediaDevices::defaultAudioOutput());
    }

    // The number of seconds is written even where it means nothing, as in "2 ended 0.000"; a
    // position reads "2 at 12.500". dprintf has no buffer, so each line leaves at once, and
    // QByteArray::number uses a point whatever the locale.
    void say(const char *news, double seconds = 0) const {
        dprintf(STDOUT_FILENO, "%d %s %s\n", songs_, news,
                QByteArray::number(seconds, 'f', 3).constData());
    }

    QMediaDevices devices_;
    std::unique_ptr<Song> song_;
    QTimer heartbeat_;
    int songs_ = 0;
};

} // namespace

int main(int argc, char **argv) {
    // FFmpeg comes with Qt Multimedia's own package; GStreamer would need its decoders installed.
    qputenv("QT_MEDIA_BACKEND", "ffmpeg");
    // Both variables have to be set before Qt Multimedia and the sound client start up.
    qputenv("PULSE_PROP_OVERRIDE", "application.name=Vebo media.role=music");
    const QCoreApplication application(argc, argv);
    // Creating a player loads the backend now, so that the first song doesn't have to wait for it.
    const QMediaPlayer loadsTheDecoders;
    Player player;

    LineBuffer orders;
    const QSocketNotifier input(STDIN_FILENO, QSocketNotifier::Read);
    QObject::connect(&input, &QSocketNotifier::activated, [&] {
        char bytes[4096];
        const ssize_t count = read(STDIN_FILENO, bytes, sizeof bytes);
        // Zero is the end of the input and less is an error; either ends the program at once,
        // without running destructors.
        if (count <= 0)
            _exit(0);
        // One read may hold several orders or end within one, so bytes are gathered and whole
        // lines taken out.
        orders.append(QByteArray(bytes, count));
        while (const auto line = orders.takeLine()) {
            // A space can only separate the words, because paths arrive percent-encoded. An order
            // without a value gets an empty one.
            const QByteArrayList words = line->split(' ');
            player.obey(words.value(0), words.value(1));
        }
    });
    return QCoreApplication::exec();
}
