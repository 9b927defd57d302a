#include "platform/playback.h"

#include "platform/music/music_link.h"
#include "system/line_buffer.h"
#include "system/process/child_process.h"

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
        send("pause");
    }

    void resume(double seconds) override {
        if (state_ != State::paused)
            return;
        if (process_)
            send("resume");
        else if (load())
            seek(seconds);
        enter(State::playing);
    }

    void seek(double seconds) override { send("seek " + QByteArray::number(seconds, 'f', 3)); }

    void stop() override {
        enter(State::idle);
        send("stop");
    }

private:
    enum class State { idle, starting, playing, paused };

    bool isSilent() const { return state_ == State::idle || state_ == State::paused; }
    void launch() {
        if (process_)
            return;
        songs_ = 0;
        received_ = {};
        process_ = std::make_unique<ChildProcess>();
        process_->onOutput = [this](const QByteArray &bytes) {
            received_.append(bytes);
            while (const auto line = received_.takeLine())
                receive(*line);
        };
        process_->onExit = [this](int) { giveUp(Error::Code::unavailable); };
        if (!process_->startHelper("vebo-player"))
            process_.reset();
    }

    bool load() {
        launch();
        ++songs_;
        send("play " + MusicLink::fromPath(file_));
        return process_ != nullptr;
    }

    void enter(State state) {
        state_ = state;
        deadline_.reset();
        if (process_ || !isSilent())
            deadline_ =
                clock_.after(isSilent() ? 60s : 15s, [this] { giveUp(Error::Code::timedOut); });
    }

    void send(const QByteArray &order) {
        if (process_)
            process_->write(order + '\n');
    }

    void receive(const QByteArray &line) {
        const QByteArrayList words = line.split(' ');
        if (words.value(0).toInt() != songs_ || state_ == State::idle)
            return;
        const QByteArray news = words.value(1);
        const double seconds = words.value(2).toDouble();
        if (news == "plays" && state_ == State::starting) {
            enter(State::playing);
            started_.complete(seconds);
        } else if (news == "at" && state_ == State::playing) {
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
        enter(State::idle);
        if (before == State::starting && !outcome)
            started_.complete(std::unexpected(outcome.error()));
        else if (before != State::idle)
            onEnd(outcome);
    }

    void giveUp(Error::Code why) {
        process_.reset();
        if (!isSilent())
            finish(failure(why, {}));
    }

    Clock &clock_;
    std::unique_ptr<ChildProcess> process_;
    LineBuffer received_;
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
