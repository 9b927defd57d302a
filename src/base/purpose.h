#pragma once

#include <utility>

namespace vebo {

/// What the lines that run now are for: a number that whoever began the work has given it, such as
/// that of the user's request, or 0. A task keeps it through all its waits, and hands it on to
/// whatever it starts.
class Purpose {
public:
    /// Until this is gone.
    explicit Purpose(int purpose)
        : before_(std::exchange(now_, purpose)) {}
    ~Purpose() { now_ = before_; }
    Purpose(const Purpose &) = delete;
    Purpose &operator=(const Purpose &) = delete;

    static int now() { return now_; }
    /// For the rest of the task, or else until whoever has called it is through.
    static void change(int purpose) { now_ = purpose; }

private:
    static inline int now_ = 0;
    int before_;
};

} // namespace vebo
