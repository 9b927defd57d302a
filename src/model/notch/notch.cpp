/*
 * Works out what the notch shows from its own state and the parts of the model, and moves it
 * between its pages, open and closed. phase(), mascotBrain() and mascotMood() keep nothing: they
 * read the state anew at each call, and the first case that holds wins. open() goes to a page or,
 * while the user is typing, keeps it in waitingPage_ until openWaitingPage() gets its turn. Timed
 * changes are calls of the clock held in members, so that a later event can replace or drop them.
 */
#include "model/notch/notch.h"

#include <cmath>

#include "model/app_model.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
#include "model/state/setup_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"

namespace vebo {

static MascotBrain brainOf(AITarget agent) {
    return mascotBrainOf(QString(agentEntry(agent).family));
}

Notch::Notch(Clock &clock, const AppModel &model)
    : clock_(clock)
    , model_(model) {
    for (const ModelPart *part :
         ModelParts{this, &model_.voice(), &model_.stealth(), &model_.music(), &model_.jobs(),
                    &model_.everyday(), &model_.brains()})
        connect(part, &ModelPart::changed, this, &Notch::lookChanged);
    connect(&model_.jobs(), &JobsState::runStatusChanged, this, &Notch::noteEndOfRun);
    // A new page starts without composing, so takesTyping() is false on the conversation and jobs
    // pages until that is set again.
    connect(this, &Notch::pageChanged, this, [this] { setComposing(false); });
    connect(this, &Notch::isExpandedChanged, this, &Notch::settle);
    connect(this, &Notch::pageChanged, this, &Notch::settle);
    // Queued, so that what was typed has gone its way first.
    for (const auto signal :
         {&Notch::isExpandedChanged, &Notch::pageChanged, &Notch::composingChanged})
        connect(this, signal, this, &Notch::openWaitingPage, Qt::QueuedConnection);
    // Each change of the draft starts the minute anew, so it runs out only after 60 s without
    // typing.
    for (const auto signal :
         {&Notch::isExpandedChanged, &Notch::pageChanged, &Notch::replyDraftChanged})
        connect(this, signal, this, &Notch::giveTimeToReply);
    connect(this, &Notch::replyDraftChanged, this, [this] { pasted_.follow(replyDraft_); });
    connect(this, &Notch::replyPromptChanged, this, [this] { setReplyDraft({}); });
}

void Notch::settle() {
    settling_ = clock_.after(400ms, [this] {
        settling_.reset();
        Q_EMIT settlingChanged();
    });
    Q_EMIT settlingChanged();
}

void Notch::giveTimeToReply() {
    timeToReply_.reset();
    if (isExpanded_ && page_ == NotchPage::reply)
        timeToReply_ = clock_.after(60s, [this] {
            // Cleared before the signal, so that whoever hears it finds the time over.
            timeToReply_.reset();
            Q_EMIT changed();
        });
}

void Notch::noteEndOfRun() {
    if (model_.voice().userAway() && !isExpanded_) // nobody has seen or heard how it ended
        model_.jobs().run()->setUnseen(true);
}

// The order is the rank. A ringing alarm or a job's question still shows when isCovered_ is set,
// but thinking, running jobs and music don't. Music that plays while a job runs gives compact.
NotchPhase Notch::phase() const {
    using enum NotchPhase;
    if (isExpanded_)
        return expanded;
    if (model_.voice().isListening())
        return listening;
    if (model_.stealth().band())
        return band;
    if (model_.voice().speechCaption())
        return speaking;
    if (shownToast())
        return toast;
    if (waitsForUser())
        return compact;
    if (isCovered_)
        return idle;
    if (model_.voice().isThinking() || model_.stealth().isOn())
        return compact;
    if (restsThin_ && !isHovering_ &&
        !model_.music().musicBanner()) // which names a song that begins
        return idle;
    const RunViewModel *run = model_.jobs().run().get();
    if (model_.jobs().runningCount() > 0 || (run && run->status() == RunViewModel::Status::running))
        return compact;
    if (model_.music().nowPlaying() && model_.music().nowPlaying()->playing)
        return music;
    return isHovering_ ? hover : idle;
}

/// Something rings, asks or has news.
bool Notch::waitsForUser() const {
    const RunViewModel *run = model_.jobs().run().get();
    return model_.everyday().alarmRinging() || model_.jobs().isWaiting() || (run && run->unseen());
}

double Notch::pageHeight() const {
    if (page_ == NotchPage::jobs && model_.jobs().isAsked()) {
        // isAsked() has to mean that there is a run with a permission, as both are used here
        // without a check.
        const PermissionRequest &request = *model_.jobs().run()->permission();
        if (!request.questions.isEmpty() || request.plan)
            return 480;
        constexpr qsizetype longText = 300;
        // A summary of 200 characters and a detail of 150 make 350, so the page gets 520.
        if (request.summary.size() + request.detail.value_or(QString()).size() > longText)
            return 520;
    }
    constexpr double tallest = 470; // for pages that grow with their content
    const double own = height(page_);
    // The page's own height is the least it gets, and content can stretch it to 470: own 300 and
    // content 600 give 470, while an own height of 520 stays 520.
    return std::min(std::max(own, pageFits_.value(page_)), std::max(own, tallest));
}

// While a job runs and Vebo neither thinks nor speaks, the job's agent counts before the active
// brain. With no active brain it is used even after the job is over.
std::optional<MascotBrain> Notch::mascotBrain() const {
    const RunViewModel *run = model_.jobs().run().get();
    if (run && !model_.voice().isThinking() && !model_.voice().speechCaption() &&
        model_.jobs().runningCount() > 0)
        return brainOf(run->target());
    if (model_.brains().activeBrain())
        return model_.brains().activeBrain();
    return run ? std::optional(brainOf(run->target())) : std::nullopt;
}

MascotMood Notch::mascotMood() const {
    using enum MascotMood;
    using Status = RunViewModel::Status;
    const RunViewModel *run = model_.jobs().run().get();
    const auto hasNewsOf = [&](Status status) {
        return run && run->unseen() && run->status() == status;
    };

    if (model_.voice().isListening())
        return listening;
    if (model_.jobs().isWaiting())
        return waiting;
    if (model_.voice().speechCaption())
        return speaking;
    // An error shows even while something runs, but a good toast stays behind thinking. Only
    // toast_ counts here, not the notices.
    if ((toast_ && toast_->isError) || hasNewsOf(Status::failed))
        return error;
    if (model_.voice().isThinking() || model_.jobs().runningCount() > 0)
        return thinking;
    if (toast_ || hasNewsOf(Status::done))
        return done;
    return idle;
}

bool Notch::takesTyping() const {
    if (!isExpanded_)
        return false;
    // The reply page takes keys as soon as it is open, unless leavesKeyboard_ is set; the other
    // two only while something is composed.
    switch (page_) {
    case NotchPage::reply:
        return !leavesKeyboard_;
    case NotchPage::conversation:
    case NotchPage::jobs:
        return composing_;
    default:
        return false;
    }
}

void Notch::fit(NotchPage page, double height) {
    const double whole = std::ceil(height);
    // A height of 312.4 becomes 313, and with 312 kept from before nothing changes.
    if (std::abs(pageFits_.value(page) - whole) <= 1)
        return; // or a page that measures itself again would never come to rest
    PageFits fits = pageFits_;
    fits[page] = whole;
    setPageFits(fits);
}

void Notch::showToast(Toast toast, milliseconds duration) {
    setToast(std::move(toast));
    // A new toast replaces this call too, so that the end of the one before can't cut it short.
    toastEnd_ = clock_.after(duration, [this] { setToast({}); });
}

void Notch::showNotice(const Toast &notice) {
    QList<Toast> notices = notices_;
    // Taking out an equal one first keeps the list free of doubles and puts this notice last,
    // where shownToast() looks.
    notices.removeAll(notice);
    setNotices(notices << notice);
}

void Notch::dismissNotice(const QString &text) {
    QList<Toast> notices = notices_;
    notices.removeIf([&](const Toast &notice) { return notice.text == text; });
    setNotices(notices);
}

std::optional<Toast> Notch::shownToast() const {
    return toast_ || notices_.isEmpty() ? toast_ : std::optional(notices_.last());
}

void Notch::go(NotchPage page, NavDirection direction) {
    setNavDirection(direction);
    const auto change = [this, page] {
        setPage(page);
        Q_EMIT motionStarted("page " + enumName(page));
    };
    // page_ is still the old one when go() returns. The change comes from the event loop, after
    // the direction has been set.
    QMetaObject::invokeMethod(this, change, Qt::QueuedConnection);
}

void Notch::navigate(NotchPage page) {
    if (page != page_)
        go(page, NavDirection::push);
}

void Notch::popToRoot() {
    if (page_ != NotchPage::home)
        go(NotchPage::home, NavDirection::pop);
}

void Notch::open(NotchPage page) {
    // Only one page can wait, and a later one takes its place.
    if (takesTyping() && page != page_) {
        waitingPage_ = page;
        return;
    }
    // The card gives way to the reply page and comes back through openWaitingPage(), if the job
    // still asks by then.
    if (page == NotchPage::reply && showsCard())
        waitingPage_ = NotchPage::jobs;
    // expand() sends this only for a closed notch, so an open one needs it here.
    if (isExpanded_ && page == NotchPage::reply)
        Q_EMIT replyPageOpening();
    if (isExpanded_)
        navigate(page);
    else
        setPage(page);
    expand();
}

void Notch::withhold(NotchPage page) {
    if (waitingPage_ == page)
        waitingPage_.reset();
}

void Notch::openForTyping() {
    // This comes first, as takesTyping() looks at it on the reply page.
    setLeavesKeyboard(false);
    if (takesTyping()) {
        Q_EMIT keyboardWanted();
        return;
    }
    open(NotchPage::reply);
}

void Notch::typeAhead(const QString &letters) {
    if (!isExpanded_) // by now
        return;
    openForTyping();
    setReplyDraft(replyDraft_ + letters);
}

void Notch::openWaitingPage() {
    if (!waitingPage_ || takesTyping())
        return;
    // The page is forgotten at once, whether it gets opened or not. Closing the notch ends typing
    // too, so a page that waited can open it again.
    const NotchPage page = *std::exchange(waitingPage_, {});
    // A card goes first. A job's first words and a question of Vebo's are stale by now.
    if (model_.jobs().isAsked())
        open(NotchPage::jobs);
    else if (page != NotchPage::jobs && page != NotchPage::reply)
        open(page);
}

void Notch::expand() {
    timedCollapse_.reset();
    if (!isExpanded_) {
        if (page_ == NotchPage::reply)
            Q_EMIT replyPageOpening();
        setIsExpanded(true);
        Q_EMIT motionStarted("expand");
    }
    if (model_.jobs().run())
        model_.jobs().run()->setUnseen(false);
}

void Notch::collapse() {
    timedCollapse_.reset();
    if (!isExpanded_)
        return;
    setIsExpanded(false);
    setUsesKeyboard(false);
    Q_EMIT motionStarted("collapse");
    // The notch closes on its page, and one that opens again at once still shows it.
    homeAfterCollapse_ = clock_.after(450ms, [this] {
        if (!isExpanded_)
            setPage(NotchPage::home);
    });
}

void Notch::tapNotch() {
    if (isExpanded_) {
        collapse();
    } else if (!notices_.isEmpty()) {
        const Toast notice = notices_.last();
        showToast(notice, 3s); // so that nobody taps it away unread
        dismissNotice(notice.text);
    } else if (model_.setup().setupCard()) {
        open(NotchPage::setup);
    } else if (phase() == NotchPhase::music) {
        open(NotchPage::music);
    } else {
        expand();
    }
}

void Notch::setHovering(bool hovering) {
    if (hovering == isHovering_)
        return;
    setIsHovering(hovering);
    // Coming back within the delay drops the call, and leaving again starts it anew.
    if (hovering)
        timedCollapse_.reset();
    else if (isExpanded_)
        scheduleCollapse(isSettings(page_) || isReading(page_) ? 2500ms : 1000ms);
}

bool Notch::showsCard() const {
    return isExpanded_ && page_ == NotchPage::jobs && model_.jobs().isAsked();
}

bool Notch::showsSetupCard() const {
    return isExpanded_ && page_ == NotchPage::setup && model_.setup().setupCard();
}

/// Meanwhile the user works elsewhere, such as in the browser.
bool Notch::staysOpen() const {
    return isPinned_ || model_.jobs().isAsked() || showsSetupCard();
}

void Notch::pressedElsewhere() {
    if (!staysOpen())
        collapse();
}

void Notch::scheduleCollapse(milliseconds delay) {
    timedCollapse_ = clock_.after(delay, [this] {
        // This is asked when the delay is over, so what was pinned or begun meanwhile keeps the
        // notch open. The call isn't repeated then.
        if (!isHovering_ && !staysOpen() && !composing_ && !takesKeys() &&
            page_ != NotchPage::onboarding)
            collapse();
    });
}

void Notch::fit(const QString &page, double height) {
    // A name that isn't one of a page is ignored, here and in navigate().
    if (const auto known = enumFromName<NotchPage>(page))
        fit(*known, height);
}

void Notch::navigate(const QString &page) {
    if (const auto known = enumFromName<NotchPage>(page))
        navigate(*known);
}

} // namespace vebo
