#pragma once

#include "base/clock.h"
#include "model/notch/toast.h"

namespace vebo {

class SkillIO;

/// How the guide talks: each line is said and shown.
class GuideVoice {
public:
    GuideVoice(SkillIO &io, Clock &clock);

    /// Told as soon as a line has been handed over.
    std::function<void()> onSay;

    void say(const QString &text);
    /// Says it at once. The result ends when the line has been said, or cut short.
    Completion<> sayWhole(const QString &text);
    /// For how long a line is shown.
    static milliseconds readingTime(const QString &line);

    /// Stays for its 3 seconds, also when a line is said meanwhile.
    void notice(const Toast &toast);
    /// A question that is over shall not look as if it still waited.
    void takeBack(const QString &question);
    bool isUserTyping() const;

private:
    void speak(const QString &text, std::function<void()> then);

    SkillIO &io_;
    Clock &clock_;
    milliseconds noticeEnd_{};
    DelayedCall lineAfterNotice_;
    DelayedCall read_;
};

} // namespace vebo
