#include "assistant/jobs/jobs_page.h"

#include "model/notch/notch.h"
#include "model/state/jobs_state.h"

namespace vebo {

JobsPage::JobsPage(AppModel &model)
    : model_(model) {
    connect(&model.notch(), &Notch::isExpandedChanged, this, &JobsPage::expandedChanged);
}

void JobsPage::openUnlessInUse() {
    if (model_.notch().isExpanded() && model_.notch().page() != NotchPage::home)
        return;
    isNews_ = true;
    model_.notch().open(NotchPage::jobs);
    isNews_ = false;
}

void JobsPage::expandedChanged() {
    closing_.stop();
    const bool isByItself = isNews_ || model_.jobs().isAsked();
    if (!model_.notch().isExpanded() || model_.notch().page() != NotchPage::jobs || !isByItself)
        return;
    followRun();
    closing_.start(closeWhenQuiet());
}

void JobsPage::followRun() {
    lastNews_ = model_.clock().uptime();
    disconnect(news_);
    run_ = model_.jobs().run().get();
    if (run_)
        news_ = connect(run_, &RunViewModel::transcriptChanged, this,
                        [this] { lastNews_ = model_.clock().uptime(); });
}

Task<> JobsPage::closeWhenQuiet() {
    Notch &notch = model_.notch();
    while (notch.page() == NotchPage::jobs) {
        co_await model_.clock().pause(1s);
        if (model_.jobs().run().get() != run_)
            followRun();
        if (model_.jobs().isAsked() || notch.isHovering())
            lastNews_ = model_.clock().uptime();
        if (model_.clock().uptime() - lastNews_ >= 10s)
            notch.scheduleCollapse(0ms); // unless something else keeps it open
    }
}

} // namespace vebo
