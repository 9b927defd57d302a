/*
 * Plays one song at a time by sending lines of text to the helper vebo-player and reading its
 * news. The public methods and receive move state_ between idle, starting, playing and paused, and
 * entering a state also sets the one deadline, after which the helper is stopped. play waits on
 * started_ for the song to sound or fail; later news goes out through onPosition and onEnd.
 */
#include "platform/playback.h"

#include "platform/music/music_link.h"
#include "system/process/helper_process.h"

namespace vebo {

namespace {

/// Lets vebo-player do it, which runs only while music sounds, and a minute longer: Qt Multimedia
/// is too heavy for Vebo itself, and a decoder may crash.
class PlayerProcess : public Playback {
public:
    explicit PlayerProcess(Clock &clock)
        : clock_(clock) {}

    void prepare() override {
        launch();
        // Entering idle again starts its 60 s anew, so that a helper started ahead of need doesn't
        // stay for good.
        if (state_ == State::idle)
            enter(State::idle);
    }

    Task<Result<double>> play(QString file) override {
        file_ = file;
        if (!load())
            co_return failure(Error::Code::unavailable, {}, "vebo-player can't be started");
        started_ = {};
        enter(State::starting);
        co_return co_await started_;
    }

    void pause() override {
        if (state_ != State::playing)
            return;
        enter(State::paused);
        player_.send("pause");
    }

    void resume(double seconds) override {
        if (state_ != State::paused)
            return;
        // After 60 s of pause the helper is gone. A new one is then given the file again and sent
        // to the place; its "plays" is passed over, as the state is no longer starting.
        if (player_.isRunning())
            player_.send("resume");
        else if (load())
            seek(seconds);
        enter(State::playing);
    }

    void seek(double seconds) override {
        player_.send("seek " + QByteArray::number(seconds, 'f', 3));
    }

    void stop() override {
        enter(State::idle);
        player_.send("stop");
    }

private:
    enum class State { idle, starting, playing, paused };

    bool isSilent() const { return state_ == State::idle || state_ == State::paused; }
    void launch() {
        if (player_.isRunning())
            return;
        // The count starts over with each process, because receive matches the helper's numbers
        // against it.
        songs_ = 0;
        player_.start();
    }

    bool load() {
        launch();
        ++songs_;
        player_.send("play " + MusicLink::fromPath(file_));
        return player_.isRunning();
    }

    void enter(State state) {
        state_ = state;
        deadline_.reset();
        // Starting and playing allow 15 s until the next sign of life, even if no process runs, so
        // that a song can't hang for ever. Idle and paused keep a running helper for 60 s.
        if (player_.isRunning() || !isSilent())
            deadline_ =
                clock_.after(isSilent() ? 60s : 15s, [this] { giveUp(Error::Code::timedOut); });
    }

    void receive(const QByteArray &line) {
        const QByteArrayList words = line.split(' ');
        // A line holds the song's number, the news and the seconds, as in "3 at 12.5". If song 3
        // has been asked for, late news of song 2 is dropped here, and so is whatever comes after
        // a stop.
        if (words.value(0).toInt() != songs_ || state_ == State::idle)
            return;
        const QByteArray news = words.value(1);
        const double seconds = words.value(2).toDouble();
        if (news == "plays" && state_ == State::starting) {
            enter(State::playing);
            started_.complete(seconds);
        } else if (news == "at" && state_ == State::playing) {
            // The state stays the same; this only starts the 15 s over.
            enter(State::playing);
            onPosition(seconds);
        } else if (news == "ended") {
            finish({});
        } else if (news == "unplayable") {
            finish(failure(Error::Code::invalid, {}));
        } else if (news == "no-output") {
            giveUp(Error::Code::notFound); // the next one may find a sound server
        }
    }

    void finish(const Result<> &outcome) {
        const State before = state_;
        // Idle comes before anyone is told, so that a song which onEnd starts isn't undone here. A
        // failure while starting answers play and isn't told to onEnd as well.
        enter(State::idle);
        if (before == State::starting && !outcome)
            started_.complete(std::unexpected(outcome.error()));
        else if (before != State::idle)
            onEnd(outcome);
    }

    void giveUp(Error::Code why) {
        player_.stop();
        // While silent, the helper goes without a word. Paused stays paused, which lets resume
        // load the song into a new process.
        if (!isSilent())
            finish(failure(why, {}));
    }

    Clock &clock_;
    HelperProcess player_{"vebo-player", [this](const QByteArray &line) { receive(line); },
                          [this] { giveUp(Error::Code::unavailable); }};
    int songs_ = 0; ///< that this process was asked to play
    QString file_;
    State state_ = State::idle;
    Completion<Result<double>> started_;
    DelayedCall deadline_; ///< for a sign of life, or while silent for more to play
};

} // namespace
std::unique_ptr<Playback> Playback::ofSystem(Clock &clock) {
    return std::make_unique<PlayerProcess>(clock);
}

} // namespace vebo
