#pragma once

#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <QEventLoop>
#include <QTimer>

#include "base/completion.h"

namespace vebo {

/// Runs the event loop until the condition holds; false when that takes too long.
template <typename Condition>
bool waitUntil(Condition condition, std::chrono::milliseconds limit = std::chrono::seconds(10)) {
    QElapsedTimer timer;
    timer.start();
    QTimer look; // also when no event comes
    look.start(5);
    while (!condition()) {
        if (timer.elapsed() >= limit.count())
            return false;
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
    return true;
}

/// Runs a task to its end and gives its value.
template <typename T>
T runTask(Task<T> task, std::chrono::milliseconds limit = std::chrono::seconds(30)) {
    Completion<T> end;
    const TaskSlot slot(complete(end, std::move(task)));
    if (!waitUntil([&] { return end.isComplete(); }, limit)) {
        ADD_FAILURE() << "the task did not end in time";
        std::abort();
    }
    return end.take();
}

} // namespace vebo
