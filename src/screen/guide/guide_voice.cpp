/*
 * Says lines aloud and shows them as toasts on the notch. Everything said goes through speak,
 * which hands the line to SkillIO at once but holds its toast back while a notice still has time
 * left. Asking for a typed answer also opens the reply page; freeKeyboard, called again and again,
 * closes it once it has been idle, comparing the draft with the one it saw the last time.
 */
#include "screen/guide/guide_voice.h"

#include "base/characters.h"
#include "language/spoken_text.h"
#include "model/notch/notch.h"
#include "model/questions/question.h"
#include "model/skill_io.h"
#include "model/state/stealth_state.h"

namespace vebo {

void GuideVoice::ask(const QString &question, OpenMatter &about) {
    speak(question, {}, &about, SpeechKind::clarification);
}

void GuideVoice::askToType(OpenMatter &about) {
    ask(askingToType(), about);
    io_.model().notch().open(NotchPage::reply);
}

Completion<> GuideVoice::sayWhole(const QString &text, Where shown) {
    // Speech that is stopped drops what was to follow it without calling it.
    const Completion<> said;
    // This pointer holds nothing but its deleter, which runs when the last copy is gone. The
    // closures keep copies, so a dropped one still ends the wait.
    const std::shared_ptr<void> whenDropped(nullptr, [said](void *) { said.complete(); });
    if (io_.model().stealth().isOn()) // the line is there to be read
        read_ = io_.clock().after(2500ms, [said, whenDropped] { said.complete(); });
    speak(text, [said, whenDropped] { said.complete(); }, nullptr, SpeechKind::answer, shown);
    return said;
}

milliseconds GuideVoice::readingTime(const QString &line) {
    // 22 characters give 1000 + 2500 ms, so 3.5 s; from 143 characters on the limit of 9 s holds.
    return std::min<milliseconds>(milliseconds(1000 * characterCount(line) / 22 + 2500), 9s);
}

void GuideVoice::speak(const QString &text, std::function<void()> then, OpenMatter *about,
                       SpeechKind kind, Where shown) {
    const QString line = about ? text : SpokenText::clean(text); // a question is told whole
    const auto show = [this, line, shown] {
        if (shown == Where::notch)
            io_.model().notch().showToast({line, "cursorarrow.rays"}, readingTime(line));
    };
    lineAfterNotice_.reset();
    // One second after a notice 2 s are left, so the toast waits that long while the speech
    // begins.
    if (const milliseconds left = noticeEnd_ - io_.clock().uptime(); left > 0ms)
        lineAfterNotice_ = io_.clock().after(left, show);
    else
        show();
    io_.speak(line, kind, std::move(then), about);
}

void GuideVoice::notice(const Toast &toast) {
    constexpr milliseconds duration = 3s;
    noticeEnd_ = io_.clock().uptime() + duration;
    io_.model().notch().showToast(toast, duration);
}

void GuideVoice::takeBack(const QString &question) {
    AppModel &model = io_.model();
    lineAfterNotice_.reset();
    noticeEnd_ = {};
    if (model.notch().toast() && model.notch().toast()->text == question)
        model.notch().setToast({});
    if (model.notch().isExpanded() && model.notch().page() == NotchPage::reply &&
        model.notch().replyPrompt() == question)
        model.notch().collapse();
}

void GuideVoice::freeKeyboard() {
    constexpr milliseconds enough = 5s;
    Notch &notch = io_.model().notch();
    const milliseconds now = io_.clock().uptime();
    // A gap of a second or more between calls, or a changed draft, starts the 5 idle seconds anew.
    const bool goesOn = lastWanted_ && now - *lastWanted_ < 1s && notch.replyDraft() == draft_;
    lastWanted_ = now;
    draft_ = notch.replyDraft();
    if (!goesOn || !idleSince_)
        idleSince_ = now;
    // A draft with text in it keeps the page open however long it rests, unless the page has been
    // left.
    if (!notch.isReplyPageLeft() && (!draft_.isEmpty() || now - *idleSince_ < enough))
        return;
    notch.setUsesKeyboard(false);
    if (notch.takesTyping() && !notch.composing())
        notch.collapse();
}

void GuideVoice::leaveKeyboard() {
    io_.model().notch().setLeavesKeyboard(true);
}

bool GuideVoice::isUserTyping() const {
    return io_.model().notch().takesTyping() && !io_.model().notch().replyDraft().isEmpty();
}

} // namespace vebo
