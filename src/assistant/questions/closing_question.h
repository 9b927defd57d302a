#pragma once

#include <functional>

#include "base/clock.h"
#include "model/questions/open_matter.h"

namespace vebo {

/// A brain's answer has ended in a question: a mere yes or no is for the brain.
class ClosingQuestion : public OpenMatter {
public:
    explicit ClosingQuestion(Clock &clock)
        : clock_(clock) {}

    std::function<void(const QString &text)> onAnswer;

    void ask() { askedUntil_ = until_ = clock_.uptime() + 60s; }

    /// Whether the next words may complete the request before them, whatever they are.
    bool takeAnswer() {
        const auto until = std::exchange(askedUntil_, std::nullopt);
        return until && clock_.uptime() < *until;
    }

    bool isOpen() const override { return until_ && clock_.uptime() < *until_; }
    void end() override { until_.reset(); }
    Reception take(const UserWords &words) override {
        if (!words.areForThis() || !words.isBareAnswer())
            return Reception::notMine;
        end();
        onAnswer(words.text);
        return Reception::answered;
    }

private:
    Clock &clock_;
    std::optional<milliseconds> until_;
    std::optional<milliseconds> askedUntil_;
};

} // namespace vebo
