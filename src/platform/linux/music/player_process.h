#pragma once

#include "platform/playback.h"
#include "system/line_buffer.h"
#include "system/process/child_process.h"

namespace vebo {

/// Lets vebo-player do it, which runs only while music sounds, and a minute longer: Qt Multimedia
/// is too heavy for Vebo itself, and a decoder may crash.
class PlayerProcess : public Playback {
public:
    explicit PlayerProcess(Clock &clock)
        : clock_(clock) {}

    void prepare() override;
    Task<Result<double>> play(QString file) override;
    void pause() override;
    void resume(double seconds) override;
    void seek(double seconds) override;
    void stop() override;

private:
    enum class State { idle, starting, playing, paused };

    bool isSilent() const { return state_ == State::idle || state_ == State::paused; }
    void launch();
    bool load();
    void enter(State state);
    void send(const QByteArray &order);
    void receive(const QByteArray &line);
    void finish(const Result<> &outcome);
    void giveUp(Error::Code why);

    Clock &clock_;
    std::unique_ptr<ChildProcess> process_;
    LineBuffer received_;
    int songs_ = 0; ///< that this process was asked to play
    QString file_;
    State state_ = State::idle;
    Completion<Result<double>> started_;
    DelayedCall deadline_; ///< for a sign of life, or while silent for more to play
};

} // namespace vebo
