#pragma once

#include <functional>

#include "base/clock.h"
#include "language/offer.h"
#include "model/questions/open_matter.h"

namespace vebo {

/// An answer has asked or offered something: a mere yes or no is for whoever has given it, a brain
/// or an agent.
class ClosingQuestion : public OpenMatter {
public:
    explicit ClosingQuestion(Clock &clock)
        : clock_(clock) {}

    std::function<void(const QString &text)> onAnswer;

    /// A part of the answer to that request is about to be said.
    void hear(const QString &words, int request) {
        if (std::exchange(request_, request) != request)
            answer_.clear(), heard_.clear();
        answer_ += words + ' ';
        hasOffered_ = isOpen_ = !Offer::lastIn(answer_).isEmpty();
        heardAt_ = clock_.uptime();
    }
    /// The voice has come to it.
    void begin(const QString &words) { heard_ += words + ' '; }
    /// What was heard of the last answer, if it has asked or offered something: the next words may
    /// complete the request before them, whatever they are.
    QString takeOffer() {
        const bool hasOffered = std::exchange(hasOffered_, false);
        return hasOffered && isRecent() ? heard_.trimmed() : QString();
    }

    bool isOpen() const override { return isOpen_ && isRecent(); }
    QString question() const override { return Offer::lastIn(answer_); }
    void end() override { isOpen_ = false; }
    Reception take(const UserWords &words) override {
        if (!words.areForThis() || !words.isBareAnswer())
            return Reception::notMine;
        end();
        onAnswer(words.text);
        return Reception::answered;
    }

private:
    bool isRecent() const { return clock_.uptime() < heardAt_ + 60s; }

    Clock &clock_;
    std::optional<int> request_; ///< which was answered last
    QString answer_, heard_;
    bool hasOffered_ = false, isOpen_ = false;
    milliseconds heardAt_{};
};

} // namespace vebo
