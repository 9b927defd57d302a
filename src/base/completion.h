#pragma once

#include <deque>
#include <optional>
#include <type_traits>
#include <variant>

#include "base/task.h"

/// How something from outside, a signal or a callback, reaches a coroutine that waits for it.
namespace vebo {

namespace detail {

/// The place where one coroutine waits.
class Parking : public std::enable_shared_from_this<Parking> {
public:
    void park(std::coroutine_handle<> frame, std::shared_ptr<TaskRun> run);
    void leave();

    /// Lets the coroutine go on, from the event loop and never inside this call: its next lines
    /// may well destroy whatever called.
    void wake();

private:
    std::coroutine_handle<> frame_;
    std::shared_ptr<TaskRun> run_;
    int visit_ = 0; ///< tells a late wake-up from one for the coroutine that waits now
};

/// `State` is a Parking with isReady() and take().
template <typename State>
class Wait {
public:
    explicit Wait(std::shared_ptr<State> state)
        : state_(std::move(state)) {}
    Wait(const Wait &) = delete;
    Wait &operator=(const Wait &) = delete;
    ~Wait() {
        if (parked_)
            state_->leave();
    }

    bool await_ready() const { return false; }
    template <typename Promise>
    bool await_suspend(std::coroutine_handle<Promise> frame) {
        const std::shared_ptr<TaskRun> &run = frame.promise().run;
        if (state_->isReady() && !run->isDropped())
            return false;
        state_->park(frame, run);
        return parked_ = true;
    }
    auto await_resume() { return state_->take(); }

private:
    std::shared_ptr<State> state_;
    bool parked_ = false;
};

} // namespace detail

/// One value that comes once. Copies share it, so a callback can keep one:
///
///     Completion<int> answer;
///     dialog.onClosed = [answer](int button) { answer.complete(button); };
///     const int button = co_await answer;
template <typename T = void>
class Completion {
    using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;
    struct State : detail::Parking {
        std::optional<Value> value;
        bool isReady() const { return value.has_value(); }
        T take() {
            if constexpr (!std::is_void_v<T>)
                return *std::move(value);
        }
    };

public:
    /// Only the first call counts.
    void complete(Value value = {}) const {
        if (state_->value)
            return;
        state_->value = std::move(value);
        state_->wake();
    }
    bool isComplete() const { return state_->isReady(); }
    T take() const { return state_->take(); } ///< for callers that are no coroutine

    auto operator co_await() const { return detail::Wait<State>(state_); }

private:
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

/// Hands on what the work gives. Whoever waits for `end` may leave, and the work goes on.
template <typename T, typename Given>
Task<> complete(Completion<T> end, Task<Given> work) {
    if constexpr (std::is_void_v<Given>) {
        co_await work;
        end.complete();
    } else {
        end.complete(co_await work);
    }
}

/// Values that come one after the other, until it is closed. Copies share them.
template <typename T>
class Channel {
    struct State : detail::Parking {
        std::deque<T> values;
        bool closed = false;
        bool isReady() const { return closed || !values.empty(); }
        std::optional<T> take() {
            if (values.empty())
                return std::nullopt;
            std::optional<T> first(std::move(values.front()));
            values.pop_front();
            return first;
        }
    };

public:
    void push(T value) const {
        if (state_->closed)
            return;
        state_->values.push_back(std::move(value));
        state_->wake();
    }
    void close() const {
        state_->closed = true;
        state_->wake();
    }

    /// The next value, or nothing once the channel is closed and empty.
    auto next() const { return detail::Wait<State>(state_); }

private:
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

} // namespace vebo
