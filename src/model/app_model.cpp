#include "model/app_model.h"

#include <cmath>

#include "model/notch_actions.h"

namespace vebo {

namespace {

MascotBrain brainOf(AITarget agent) {
    return mascotBrainOf(QString(agentEntry(agent).family));
}

} // namespace

AppModel::AppModel(Clock &clock)
    : clock_(clock) {
    connect(this, &AppModel::pageChanged, this, [this] { setComposing(false); });
    // Queued, so that what was typed has gone its way first.
    for (const auto signal :
         {&AppModel::isExpandedChanged, &AppModel::pageChanged, &AppModel::composingChanged})
        connect(this, signal, this, &AppModel::openWaitingPage, Qt::QueuedConnection);
    for (const auto signal :
         {&AppModel::isExpandedChanged, &AppModel::pageChanged, &AppModel::replyDraftChanged})
        connect(this, signal, this, &AppModel::giveTimeToReply);
    connect(this, &AppModel::replyPromptChanged, this, [this] { setReplyDraft({}); });
}

void AppModel::giveTimeToReply() {
    timeToReply_.reset();
    if (isExpanded_ && page_ == NotchPage::reply)
        timeToReply_ = clock_.after(60s, [this] { endTimeToReply(); });
}

void AppModel::endTimeToReply() {
    timeToReply_.reset();
    Q_EMIT changed();
}

NotchActions *AppModel::actions() const {
    return actions<NotchActions>();
}

void AppModel::setRun(std::shared_ptr<RunViewModel> run) {
    if (run_ == run)
        return;
    if (run_)
        run_->disconnect(this);
    run_ = std::move(run);
    if (run_) {
        connect(run_.get(), &RunViewModel::changed, this, &AppModel::changed);
        connect(run_.get(), &RunViewModel::statusChanged, this, [this] {
            if (userAway_ && !isExpanded_) // nobody has seen or heard how it ended
                run_->setUnseen(true);
        });
    }
    Q_EMIT runChanged();
    Q_EMIT changed();
}

NotchPhase AppModel::phase() const {
    using enum NotchPhase;
    if (isExpanded_)
        return expanded;
    if (isListening_)
        return listening;
    if (band_)
        return band;
    if (speechCaption_)
        return speaking;
    if (toast_)
        return toast;
    if (isThinking_ || runningCount_ > 0 || stealth_)
        return compact;
    if (run_ &&
        (run_->status() == RunViewModel::Status::running || run_->unseen() || run_->permission()))
        return compact;
    if (nowPlaying_ && nowPlaying_->playing)
        return music;
    return isHovering_ ? hover : idle;
}

double AppModel::pageHeight() const {
    if (page_ == NotchPage::jobs && isAsked()) {
        const PermissionRequest &request = *run_->permission();
        if (!request.questions.isEmpty() || request.plan)
            return 480;
    }
    constexpr double tallest = 470; // for pages that grow with their content
    const double own = height(page_);
    return std::min(std::max(own, pageFits_.value(page_)), std::max(own, tallest));
}

std::optional<MascotBrain> AppModel::mascotBrain() const {
    if (run_ && !isThinking_ && !speechCaption_ && runningCount_ > 0)
        return brainOf(run_->target());
    if (activeBrain_)
        return activeBrain_;
    return run_ ? std::optional(brainOf(run_->target())) : std::nullopt;
}

MascotMood AppModel::mascotMood() const {
    using enum MascotMood;
    using Status = RunViewModel::Status;
    const bool isWaiting =
        (run_ && run_->permission()) ||
        std::ranges::find(jobChips_, JobState::waiting, &JobChip::state) != jobChips_.end();
    const auto hasNewsOf = [&](Status status) {
        return run_ && run_->unseen() && run_->status() == status;
    };

    if (isListening_)
        return listening;
    if (isWaiting)
        return waiting;
    if (speechCaption_)
        return speaking;
    if ((toast_ && toast_->isError) || hasNewsOf(Status::failed))
        return error;
    if (isThinking_ || runningCount_ > 0)
        return thinking;
    if (toast_ || hasNewsOf(Status::done))
        return done;
    return idle;
}

bool AppModel::takesTyping() const {
    if (!isExpanded_)
        return false;
    switch (page_) {
    case NotchPage::reply:
        return true;
    case NotchPage::conversation:
    case NotchPage::jobs:
        return composing_;
    default:
        return false;
    }
}

void AppModel::fit(NotchPage page, double height) {
    const double whole = std::ceil(height);
    if (std::abs(pageFits_.value(page) - whole) <= 1)
        return; // or a page that measures itself again would never come to rest
    PageFits fits = pageFits_;
    fits[page] = whole;
    setPageFits(fits);
}

void AppModel::showToast(Toast toast, milliseconds duration) {
    setToast(std::move(toast));
    toastEnd_ = clock_.after(duration, [this] { setToast({}); });
}

void AppModel::go(NotchPage page, NavDirection direction) {
    setNavDirection(direction);
    const auto change = [this, page] {
        setPage(page);
        Q_EMIT motionStarted("page " + enumName(page));
    };
    QMetaObject::invokeMethod(this, change, Qt::QueuedConnection);
}

void AppModel::navigate(NotchPage page) {
    if (page != page_)
        go(page, NavDirection::push);
}

void AppModel::popToRoot() {
    if (page_ != NotchPage::home)
        go(NotchPage::home, NavDirection::pop);
}

void AppModel::open(NotchPage page) {
    if (takesTyping() && page != page_) {
        waitingPage_ = page;
        return;
    }
    if (page == NotchPage::reply && showsCard())
        waitingPage_ = NotchPage::jobs;
    if (isExpanded_)
        navigate(page);
    else
        setPage(page);
    expand();
}

void AppModel::openWaitingPage() {
    if (!waitingPage_ || takesTyping())
        return;
    const NotchPage page = *std::exchange(waitingPage_, {});
    // A card goes first. A job's first words and a question of Vebo's are stale by now.
    if (isAsked())
        open(NotchPage::jobs);
    else if (page != NotchPage::jobs && page != NotchPage::reply)
        open(page);
}

void AppModel::expand() {
    timedCollapse_.reset();
    if (!isExpanded_) {
        setIsExpanded(true);
        Q_EMIT motionStarted("expand");
    }
    if (run_)
        run_->setUnseen(false);
}

void AppModel::collapse() {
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

void AppModel::tapNotch() {
    if (isExpanded_)
        collapse();
    else if (setupCard_)
        open(NotchPage::setup);
    else if (phase() == NotchPhase::music)
        open(NotchPage::music);
    else
        expand();
}

void AppModel::setHovering(bool hovering) {
    if (hovering == isHovering_)
        return;
    setIsHovering(hovering);
    if (hovering)
        timedCollapse_.reset();
    else if (isExpanded_)
        scheduleCollapse(isSettings(page_) || isReading(page_) ? 2500ms : 1000ms);
}

/// Meanwhile the user works elsewhere, such as in the browser.
bool AppModel::staysOpen() const {
    return isPinned_ || isAsked() || showsSetupCard();
}

void AppModel::pressedElsewhere() {
    if (!staysOpen())
        collapse();
}

void AppModel::scheduleCollapse(milliseconds delay) {
    timedCollapse_ = clock_.after(delay, [this] {
        if (!isHovering_ && !staysOpen() && !composing_ && !takesKeys() &&
            page_ != NotchPage::onboarding)
            collapse();
    });
}

void AppModel::fit(const QString &page, double height) {
    if (const auto known = enumFromName<NotchPage>(page))
        fit(*known, height);
}

void AppModel::go(const QString &page, const QString &direction) {
    const auto known = enumFromName<NotchPage>(page);
    if (known)
        go(*known, enumFromName<NavDirection>(direction).value_or(NavDirection::push));
}

void AppModel::navigate(const QString &page) {
    if (const auto known = enumFromName<NotchPage>(page))
        navigate(*known);
}

} // namespace vebo
