#pragma once

#include <QCoreApplication>
#include <QThreadPool>

#include "base/completion.h"

namespace vebo {

/// Runs `work` in another thread and waits for what it gives.
///
/// `work` may touch nothing but its own copies. When the waiting task ends first, the thread still
/// finishes the work, and its result is dropped.
template <typename Work, typename Value = std::invoke_result_t<Work>>
Task<Value> inThread(Work work) {
    const Completion<Value> done;
    QThreadPool::globalInstance()->start([work = std::move(work), done]() mutable {
        const auto post = [](auto call) {
            QMetaObject::invokeMethod(QCoreApplication::instance(), std::move(call),
                                      Qt::QueuedConnection);
        };
        if constexpr (std::is_void_v<Value>) {
            work();
            post([done] { done.complete(); });
        } else {
            post([done, value = work()]() mutable { done.complete(std::move(value)); });
        }
    });
    co_return co_await done;
}

} // namespace vebo
