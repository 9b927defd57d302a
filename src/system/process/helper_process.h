#pragma once

#include <memory>

#include "system/line_buffer.h"
#include "system/process/child_process.h"

namespace vebo {

/// One of Vebo's own helpers that takes orders and tells news, a line each. It can be started again
/// after its end; any callback may stop it.
class HelperProcess {
public:
    HelperProcess(QString program, std::function<void(const QByteArray &line)> onLine,
                  std::function<void()> onExit)
        : program_(std::move(program))
        , onLine_(std::move(onLine))
        , onExit_(std::move(onExit)) {}

    bool isRunning() const { return process_ != nullptr; }
    /// False when that fails.
    bool start() {
        received_ = {};
        process_ = std::make_unique<ChildProcess>();
        process_->onOutput = [this](const QByteArray &bytes) { receive(bytes); };
        process_->onExit = [this](int) { onExit_(); };
        if (!process_->startHelper(program_))
            process_.reset();
        return isRunning();
    }
    void stop() { process_.reset(); }
    /// Does nothing while it doesn't run.
    void send(const QByteArray &line) {
        if (process_)
            process_->write(line + '\n');
    }

private:
    void receive(const QByteArray &bytes) {
        received_.append(bytes);
        while (const auto line = received_.takeLine())
            onLine_(*line);
    }

    QString program_;
    std::function<void(const QByteArray &)> onLine_;
    std::function<void()> onExit_;
    LineBuffer received_;
    std::unique_ptr<ChildProcess> process_;
};

} // namespace vebo
