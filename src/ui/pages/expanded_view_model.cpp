#include "ui/pages/expanded_view_model.h"

#include "model/jobs/session_actions.h"
#include "model/notch_actions.h"
#include "model/settings.h"

namespace vebo {

void ExpandedViewModel::goBack() {
    if (const auto parent = parentOf(model().page()))
        model().go(*parent, NavDirection::pop);
}

void ExpandedViewModel::tapMicrophone() {
    Settings &settings = Settings::shared();
    settings.setWakeWordEnabled(!settings.wakeWordEnabled());
}

void ExpandedViewModel::tapTalk() {
    if (NotchActions *actions = model().actions())
        actions->talk();
}

void ExpandedViewModel::tapJobs() {
    if (model().page() == NotchPage::jobs)
        model().popToRoot();
    else
        model().navigate(NotchPage::jobs);
}

void ExpandedViewModel::tapHistory() {
    if (model().page() == NotchPage::history)
        model().popToRoot();
    else if (auto *actions = model().actions<SessionActions>())
        actions->openHistory(model().historyProject());
}

void ExpandedViewModel::tapStop() {
    if (NotchActions *actions = model().actions())
        actions->stopShownRun();
}

void ExpandedViewModel::tapOpenApp() {
    NotchActions *actions = model().actions();
    if (actions && actions->openChatApp())
        model().collapse();
}

void ExpandedViewModel::tapSettings() {
    if (isSettings(model().page()))
        model().popToRoot();
    else
        model().navigate(NotchPage::settings);
}

} // namespace vebo
