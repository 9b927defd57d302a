#pragma once

#include <coroutine>
#include <list>
#include <memory>
#include <optional>
#include <utility>

#include "base/purpose.h"

/// Work that waits without blocking.
///
/// A function that returns Task<T> is a coroutine: it starts when it is awaited or handed to a
/// TaskSlot, and waits with co_await. **A Task owns its frame: destroying it destroys the frame
/// where it waits, with all its locals and every Task it was waiting for, so no later line runs.**
///
/// All of it lives on the main thread. Give a coroutine its arguments by value, and never make one
/// from a lambda that captures: the captures die before the coroutine does.
namespace vebo {

template <typename T = void>
class Task;

namespace detail {

/// What the frames of one running task share, from the slot's own down to the innermost.
class TaskRun {
public:
    explicit TaskRun(std::coroutine_handle<> outermost)
        : outermost_(outermost) {}
    TaskRun(const TaskRun &) = delete;
    TaskRun &operator=(const TaskRun &) = delete;

    /// Goes on at `frame` until the next wait. `ended` is called when that was the end.
    static void go(const std::shared_ptr<TaskRun> &self, std::coroutine_handle<> frame);

    /// Destroys the frames, or, called from a line of the task itself, has them destroyed as soon
    /// as that line waits.
    void drop();

    bool isDropped() const { return dropped_; }
    bool isOver() const { return !outermost_; }

private:
    void destroy();

    std::coroutine_handle<> outermost_;
    int purpose_ = Purpose::now();
    bool running_ = false;
    bool dropped_ = false;
};

struct PromiseBase {
    std::shared_ptr<TaskRun> run;
    std::coroutine_handle<> waiting; ///< the coroutine that awaits this one

    std::suspend_always initial_suspend() noexcept { return {}; }

    struct ReturnToWaiting {
        bool await_ready() noexcept { return false; }
        template <typename Promise>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> ended) noexcept {
            const PromiseBase &promise = ended.promise();
            if (!promise.waiting || promise.run->isDropped())
                return std::noop_coroutine();
            return promise.waiting;
        }
        void await_resume() noexcept {}
    };
    ReturnToWaiting final_suspend() noexcept { return {}; }
    [[noreturn]] void unhandled_exception() { std::terminate(); }
};

template <typename T>
struct Promise : PromiseBase {
    std::optional<T> value;
    Task<T> get_return_object();
    template <typename U>
    void return_value(U &&returned) {
        value.emplace(std::forward<U>(returned));
    }
    T take() { return *std::move(value); }
};

template <>
struct Promise<void> : PromiseBase {
    Task<void> get_return_object();
    void return_void() {}
    void take() {}
};

} // namespace detail

template <typename T>
class [[nodiscard]] Task {
public:
    using promise_type = detail::Promise<T>;

    Task(Task &&other) noexcept
        : frame_(std::exchange(other.frame_, {})) {}
    Task &operator=(Task &&other) noexcept {
        std::swap(frame_, other.frame_);
        return *this;
    }
    ~Task() {
        if (frame_)
            frame_.destroy();
    }

    bool await_ready() const noexcept { return false; }
    template <typename Promise>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> waiting) noexcept {
        if (waiting.promise().run->isDropped())
            return std::noop_coroutine();
        frame_.promise().run = waiting.promise().run;
        frame_.promise().waiting = waiting;
        return frame_;
    }
    T await_resume() { return frame_.promise().take(); }

private:
    friend promise_type;
    friend class TaskSlot;
    explicit Task(std::coroutine_handle<promise_type> frame)
        : frame_(frame) {}

    std::coroutine_handle<promise_type> frame_;
};

template <typename T>
Task<T> detail::Promise<T>::get_return_object() {
    return Task<T>(std::coroutine_handle<Promise>::from_promise(*this));
}
inline Task<void> detail::Promise<void>::get_return_object() {
    return Task<void>(std::coroutine_handle<Promise>::from_promise(*this));
}

/// Ends the task here when one of its own lines has stopped it:
///
///     onSentence(text); // may stop this very task
///     co_await Checkpoint();
struct Checkpoint {
    bool await_ready() const noexcept { return false; }
    template <typename Promise>
    bool await_suspend(std::coroutine_handle<Promise> frame) const noexcept {
        return frame.promise().run->isDropped();
    }
    void await_resume() const noexcept {}
};

/// A task that has its value already.
template <typename T>
Task<T> ready(T value) {
    co_return value;
}

/// Holds one running task. Starting the next one, or destroying the slot, ends it.
///
/// A task may end itself through its slot: the lines up to its next wait still run.
class TaskSlot {
public:
    TaskSlot() = default;
    explicit TaskSlot(Task<> task) { start(std::move(task)); }
    TaskSlot(const TaskSlot &) = delete;
    TaskSlot &operator=(const TaskSlot &) = delete;
    ~TaskSlot() { stop(); }

    void start(Task<> task);
    void stop();
    bool isRunning() const { return run_ && !run_->isOver(); }

private:
    std::shared_ptr<detail::TaskRun> run_;
};

/// Holds any number of running tasks, and ends those still running with itself.
class TaskGroup {
public:
    void start(Task<> task);
    /// For work that tells by itself what came of it.
    template <typename T>
    void start(Task<T> task) {
        start(withoutValue(std::move(task)));
    }
    void stop() { slots_.clear(); }

private:
    template <typename T>
    static Task<> withoutValue(Task<T> task) {
        (void)co_await task;
    }

    std::list<TaskSlot> slots_;
};

} // namespace vebo
