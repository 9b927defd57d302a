#pragma once

#include "base/clock.h"
#include "model/notch/mascot.h"
#include "model/notch/notch_layout.h"
#include "model/notch/notch_page.h"
#include "model/notch/pasted_parts.h"
#include "model/notch/toast.h"
#include "model/state/model_part.h"

namespace vebo {

/// What the notch looks like; the first that applies, in Notch::phase(), wins.
enum class NotchPhase {
    idle,
    hover,
    listening,
    speaking,
    compact, ///< something goes on: small signs beside the notch
    toast,
    band,
    expanded, ///< open, with a page
    music,
};

class AppModel;

/// The notch itself: what it looks like, how tall it is, and when it opens, waits, closes and
/// changes its page.
class Notch : public ModelPart {
    Q_OBJECT

public:
    using PageFits = QMap<NotchPage, double>;

private:
    VEBO_OBSERVABLE(QSizeF, size, setSize, QSizeF(190, 32)) ///< of the screen's notch
    VEBO_OBSERVABLE(bool, isExpanded, setIsExpanded, false)
    VEBO_OBSERVABLE_AS(QString, NotchPage, page, setPage, NotchPage::home)
    /// Which way the last change of the page went.
    VEBO_OBSERVABLE_AS(QString, NavDirection, navDirection, setNavDirection, NavDirection::push)
    VEBO_OBSERVABLE(bool, isHovering, setIsHovering, false)
    VEBO_OBSERVABLE(bool, isPinned, setIsPinned, false)   ///< keeps the open notch open
    VEBO_OBSERVABLE(bool, composing, setComposing, false) ///< the user is typing on a page
    /// The screen has no notch that hides its pixels anyway: at rest this one is a thin strip.
    VEBO_OBSERVABLE(bool, restsThin, setRestsThin, false)
    /// A program fills the screen: only what Vebo says or asks comes out.
    VEBO_OBSERVABLE(bool, isCovered, setIsCovered, false)
    /// The user goes through the open notch with Tab and Return.
    VEBO_OBSERVABLE(bool, usesKeyboard, setUsesKeyboard, false)
    /// They write in another program: the reply page opens without the keyboard, until they turn to
    /// it.
    VEBO_OBSERVABLE(bool, leavesKeyboard, setLeavesKeyboard, false)
    VEBO_OBSERVABLE_AS(QVariant, std::optional<Toast>, toast, setToast, {})
    /// What the user must not miss: on show until it is dismissed, the newest last.
    VEBO_OBSERVABLE_AS(QVariant, QList<Toast>, notices, setNotices, {})
    VEBO_OBSERVABLE_AS(QVariant, PageFits, pageFits, setPageFits, {}) ///< measured content heights

    /// The question on the reply page. What is typed there answers it, and nothing else.
    VEBO_OBSERVABLE(QString, replyPrompt, setReplyPrompt, {})
    VEBO_OBSERVABLE(QString, replyDraft, setReplyDraft, {}) ///< what was typed there so far

    VEBO_OBSERVABLE(bool, petOnStage, setPetOnStage, false)
    VEBO_OBSERVABLE(bool, buddyOut, setBuddyOut, false)
    /// Below 0 the pet sits on the left wing, above 0 on the right one.
    VEBO_OBSERVABLE(double, petSeat, setPetSeat, 0)

    Q_PROPERTY(double pageHeight READ pageHeight NOTIFY lookChanged)
    /// What is under the pointer has only just come there: a click is meant for what was there
    /// before, such as the second one of two.
    Q_PROPERTY(bool isSettling READ isSettling NOTIFY settlingChanged)
    Q_PROPERTY(QString mascotMood READ mascotMoodForView NOTIFY lookChanged)

public:
    Notch(Clock &clock, const AppModel &model);

    NotchPhase phase() const;
    /// Closed, and nothing but the thin strip or not even that.
    bool isPutAway() const { return (restsThin_ || isCovered_) && phase() == NotchPhase::idle; }
    double pageHeight() const;
    bool isOn(NotchPage page) const { return isExpanded_ && page_ == page; }
    std::optional<MascotBrain> mascotBrain() const;
    MascotMood mascotMood() const;
    /// Whether the page on show has a field to type into now.
    bool takesTyping() const;
    /// Nothing has been typed on the reply page for so long that nobody may be there. This
    /// part changes when that does.
    bool isReplyPageLeft() const { return isOn(NotchPage::reply) && !timeToReply_; }
    bool takesKeys() const { return takesTyping() || (isExpanded_ && usesKeyboard_); }
    /// The user can see the request of the run on show.
    bool showsCard() const;
    /// The user can see which provider is being set up.
    bool showsSetupCard() const;
    /// What of the reply draft may be others' words.
    QStringList pastedInReply() const { return pasted_.texts(); }
    /// What the black shape looks like now on a canvas of this size.
    NotchLayout layout(QSizeF canvas) const;

    bool isSettling() const { return bool(settling_); }
    void settle();

    /// A page has measured its content.
    void fit(NotchPage page, double height);
    Q_INVOKABLE void fit(const QString &page, double height);

    void showToast(Toast toast, milliseconds duration);
    void showError(const QString &text, const QString &symbol, milliseconds duration) {
        showToast({.text = text, .symbol = symbol, .isError = true}, duration);
    }
    void showNotice(const Toast &notice);
    Q_INVOKABLE void dismissNotice(const QString &text);
    /// The toast, or else the newest notice.
    std::optional<Toast> shownToast() const;

    /// Moves on to a page of the open notch; the view's transition learns the direction first.
    void go(NotchPage page, NavDirection direction);
    void navigate(NotchPage page);
    Q_INVOKABLE void popToRoot();
    /// Opens the notch on a page. While the user types on another one, it waits until they are
    /// done.
    void open(NotchPage page);
    /// If it waits for that, it no longer opens.
    void withhold(NotchPage page);
    /// Opens the page on which the user types a request. A field that they are in gets the keyboard
    /// again.
    Q_INVOKABLE void openForTyping();
    /// The user has begun to type where there is no field: it begins a request.
    void typeAhead(const QString &letters);
    Q_INVOKABLE void navigate(const QString &page);

    Q_INVOKABLE void expand();
    Q_INVOKABLE void collapse();
    /// A click on the notch.
    Q_INVOKABLE void tapNotch();
    /// The pointer has come or gone.
    void setHovering(bool hovering);
    /// A click into another application.
    void pressedElsewhere();
    /// Closes the notch after a while, unless something keeps it open then.
    void scheduleCollapse(milliseconds delay);

    /// This part has changed or another one that shows on the closed notch: what is heard, said,
    /// played or worked on.
    Q_SIGNAL void lookChanged();
    Q_SIGNAL void settlingChanged();
    /// The reply page is about to be shown, and needs to know what it asks.
    Q_SIGNAL void replyPageOpening();
    /// The page that takes typing is to get the keyboard again, wherever that has gone.
    Q_SIGNAL void keyboardWanted();
    /// Something on the notch starts to move; for measuring how smoothly.
    Q_SIGNAL void motionStarted(const QString &label);

private:
    std::optional<QString> dripText(NotchPhase phase) const;
    bool staysOpen() const;
    bool waitsForUser() const;
    void noteEndOfRun();
    void openWaitingPage();
    void giveTimeToReply();
    QString mascotMoodForView() const { return toView(mascotMood()); }

    Clock &clock_;
    const AppModel &model_;
    PastedParts pasted_;
    std::optional<NotchPage> waitingPage_; ///< until the typing has ended
    DelayedCall settling_;
    DelayedCall timeToReply_;
    DelayedCall toastEnd_;
    DelayedCall timedCollapse_;
    DelayedCall homeAfterCollapse_;
};

} // namespace vebo
