#include "ui/pages/expanded_view_model.h"

#include "model/jobs/session_actions.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"

namespace vebo {

ModelParts ExpandedViewModel::parts() const {
    return {&model().notch(), &model().voice(), &model().jobs()};
}

void ExpandedViewModel::refresh() {
    content_ = expandedContent(model());
    endSeenToast();
}

/// The closed notch doesn't show again what the open one has shown.
void ExpandedViewModel::endSeenToast() {
    Notch &notch = model().notch();
    const milliseconds now = model().clock().uptime();
    if (notch.isExpanded() && std::exchange(toast_, notch.toast()) != notch.toast())
        toastSince_ = now;
    else if (!notch.isExpanded() && toast_ && toast_ == notch.toast() && now - toastSince_ >= 1s)
        notch.setToast({});
}

void ExpandedViewModel::goBack() {
    if (const auto parent = parentOf(model().notch().page()))
        model().notch().go(*parent, NavDirection::pop);
}

void ExpandedViewModel::tapMicrophone() {
    Settings &settings = Settings::shared();
    settings.setWakeWordEnabled(!settings.wakeWordEnabled());
}

void ExpandedViewModel::tapJobs() {
    if (model().notch().page() == NotchPage::jobs)
        model().notch().popToRoot();
    else
        model().notch().navigate(NotchPage::jobs);
}

void ExpandedViewModel::tapHistory() {
    if (model().notch().page() == NotchPage::history)
        model().notch().popToRoot();
    else if (auto *actions = model().actions<SessionActions>()) {
        if (model().notch().takesTyping()) // where a page that comes by itself would wait
            model().notch().navigate(NotchPage::history);
        actions->openHistory(model().jobs().historyProject());
    }
}

void ExpandedViewModel::tapOpenApp() {
    NotchActions *actions = model().actions();
    if (actions && actions->openChatApp())
        model().notch().collapse();
}

void ExpandedViewModel::tapSettings() {
    if (isSettings(model().notch().page()))
        model().notch().popToRoot();
    else
        model().notch().navigate(NotchPage::settings);
}

void ExpandedViewModel::tapClose() {
    NotchActions *actions = model().actions();
    if (actions && model().notch().page() == NotchPage::reply)
        actions->skipReply();
    else
        model().notch().collapse();
}

} // namespace vebo
