#include "platform/linux/music/player_process.h"

#include <QCoreApplication>

#include "platform/music/music_link.h"

namespace vebo {

void PlayerProcess::prepare() {
    launch();
    if (state_ == State::idle)
        enter(State::idle);
}

void PlayerProcess::launch() {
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
    if (!process_->start({.program = QCoreApplication::applicationDirPath() + "/vebo-player",
                          .environment = QProcessEnvironment::systemEnvironment(),
                          .keepsInputOpen = true}))
        process_.reset();
}

bool PlayerProcess::load() {
    launch();
    ++songs_;
    send("play " + MusicLink::fromPath(file_));
    return process_ != nullptr;
}

Task<Result<double>> PlayerProcess::play(QString file) {
    file_ = file;
    if (!load())
        co_return failure(Error::Code::unavailable, {}, "vebo-player can't be started");
    started_ = {};
    enter(State::starting);
    co_return co_await started_;
}

void PlayerProcess::pause() {
    if (state_ != State::playing)
        return;
    enter(State::paused);
    send("pause");
}

void PlayerProcess::resume(double seconds) {
    if (state_ != State::paused)
        return;
    if (process_)
        send("resume");
    else if (load())
        seek(seconds);
    enter(State::playing);
}

void PlayerProcess::seek(double seconds) {
    send("seek " + QByteArray::number(seconds, 'f', 3));
}

void PlayerProcess::stop() {
    enter(State::idle);
    send("stop");
}

void PlayerProcess::enter(State state) {
    state_ = state;
    deadline_.reset();
    if (process_ || !isSilent())
        deadline_ = clock_.after(isSilent() ? 60s : 15s, [this] { giveUp(Error::Code::timedOut); });
}

void PlayerProcess::send(const QByteArray &order) {
    if (process_)
        process_->write(order + '\n');
}

void PlayerProcess::receive(const QByteArray &line) {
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

void PlayerProcess::finish(const Result<> &outcome) {
    const State before = state_;
    enter(State::idle);
    if (before == State::starting && !outcome)
        started_.complete(std::unexpected(outcome.error()));
    else if (before != State::idle)
        onEnd(outcome);
}

void PlayerProcess::giveUp(Error::Code why) {
    process_.reset();
    if (!isSilent())
        finish(failure(why, {}));
}

} // namespace vebo
