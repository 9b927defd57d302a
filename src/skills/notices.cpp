/*
 * Keeps news on show until it has been seen. tell() and leave() both go through add(), which
 * starts a watch that looks once a second and ends when no notice is left. A pass marks the
 * notices as missed while the user is away; otherwise it repeats the missed ones and counts their
 * time on show. The notch decides what is still there: its noticesChanged signal leads to
 * forgetDismissed(), which drops notices and runs their callbacks.
 */
#include "skills/notices.h"

#include "model/notch/notch.h"
#include "model/state/voice_state.h"
#include "platform/presence.h"

namespace vebo {

Notices::Notices(SkillIO &io, const Presence &presence)
    : io_(io)
    , presence_(presence) {
    connect(&io.model().notch(), &Notch::noticesChanged, this, &Notices::forgetDismissed);
}

void Notices::tell(const Toast &notice, Seen seen) {
    add({.toast = notice, .seen = std::move(seen)});
    io_.history().add({History::Kind::news, notice.text});
    io_.speak(notice.text, SpeechKind::status);
}

void Notices::leave(const Toast &notice) {
    add({.toast = notice, .isMissed = true});
}

void Notices::add(Notice notice) {
    notice.toldAt = io_.clock().uptime();
    notices_ += notice;
    io_.model().notch().showNotice(notice.toast);
    if (!watching_.isRunning())
        watching_.start(watch());
}

Task<> Notices::watch() {
    constexpr milliseconds pause = 1s;
    while (!notices_.isEmpty()) {
        co_await io_.clock().pause(pause);
        if (io_.model().voice().userAway())
            for (Notice &notice : notices_)
                notice.isMissed = true;
        else {
            tellAgain();
            noteShown(pause);
        }
    }
}

// An idle time shorter than the time since the telling means input after it: told at 100 s, now
// 130 s, idle for 20 s, so somebody moved at 110 s.
void Notices::tellAgain() {
    QStringList missed;
    for (Notice &notice : notices_)
        // One who is about to leave gives signs too, but not after the news.
        if (notice.isMissed && presence_.sinceLastInput() < io_.clock().uptime() - notice.toldAt) {
            missed += notice.toast.text;
            notice.isMissed = false;
            // Starts the comparison anew, so noteShown() in this same pass doesn't count the old
            // input.
            notice.toldAt = io_.clock().uptime();
        }
    if (!missed.isEmpty())
        io_.speak(missed.join(' '), SpeechKind::status);
}

/// Seen is what was on show for a while to somebody who has moved since it was told.
void Notices::noteShown(milliseconds time) {
    const Notch &notch = io_.model().notch();
    const bool isListOpen = notch.isOn(NotchPage::home);
    const bool isNewestOnShow = notch.phase() == NotchPhase::toast && !notch.toast();
    QStringList seen;
    for (Notice &notice : notices_) {
        const bool isOnShow =
            isListOpen || (isNewestOnShow && notch.notices().last() == notice.toast);
        if (isOnShow && presence_.sinceLastInput() < io_.clock().uptime() - notice.toldAt)
            notice.shownFor += time;
        if (notice.shownFor >= 8s)
            seen += notice.toast.text;
    }
    // Dismissing can come back through forgetDismissed(), which shortens notices_, so it waits
    // until the loop over them is done.
    for (const QString &text : seen)
        io_.model().notch().dismissNotice(text);
}

void Notices::forgetDismissed() {
    QList<Seen> seen;
    notices_.removeIf([&](const Notice &notice) {
        const bool isDismissed = !io_.model().notch().notices().contains(notice.toast);
        if (isDismissed && notice.seen)
            seen += notice.seen;
        return isDismissed;
    });
    // Called after the removal, as a callback may tell more news and so change the list.
    for (const Seen &note : seen)
        note();
}

} // namespace vebo
