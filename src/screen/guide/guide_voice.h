#pragma once

#include "base/clock.h"
#include "model/notch/toast.h"
#include "model/values/speech_kind.h"

namespace vebo {

class OpenMatter;
class SkillIO;

/// How the guide talks: each line is said and shown.
class GuideVoice {
public:
    explicit GuideVoice(SkillIO &io)
        : io_(io) {}

    void say(const QString &text, OpenMatter *about = nullptr) { speak(text, {}, about); }
    void ask(const QString &question, OpenMatter &about);
    /// Somebody else may have agreed to it.
    void askToType(OpenMatter &about);
    enum class Where { notch, elsewhere };
    /// Says it at once. The result ends when the line has been said, or cut short. It is shown on
    /// the notch, unless somebody shows it elsewhere.
    Completion<> sayWhole(const QString &text, Where shown = Where::notch);
    /// For how long a line is shown.
    static milliseconds readingTime(const QString &line);

    /// Stays for its 3 seconds, also when a line is said meanwhile.
    void notice(const Toast &toast);
    /// A question that is over shall not look as if it still waited.
    void takeBack(const QString &question);
    bool isUserTyping() const;
    /// Closes the notch where it takes typing and nobody types. To be called again and again.
    void freeKeyboard();
    void leaveKeyboard();

private:
    void speak(const QString &text, std::function<void()> then, OpenMatter *about = nullptr,
               SpeechKind kind = SpeechKind::answer, Where shown = Where::notch);

    SkillIO &io_;
    milliseconds noticeEnd_{};
    DelayedCall lineAfterNotice_;
    DelayedCall read_;
    QString draft_; ///< when the keyboard was last wanted
    std::optional<milliseconds> idleSince_, lastWanted_;
};

} // namespace vebo
