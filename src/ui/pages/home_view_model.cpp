#include "ui/pages/home_view_model.h"

#include "model/jobs/session_actions.h"
#include "model/settings.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "ui/pages/job_rows.h"

namespace vebo {

HomeViewModel::HomeViewModel(QObject *parent)
    : ViewModel(parent) {
    for (const RowList *list : {timers_, jobs_})
        connect(list, &RowList::rowsRemoved, this, [this] { model().notch().settle(); });
}

ModelParts HomeViewModel::parts() const {
    return {&model().notch(),  &model().voice(),    &model().jobs(),
            &model().brains(), &model().everyday(), &model().stealth()};
}

void HomeViewModel::refresh() {
    setTitle(homeTitle(model()));
    timers_->assign(timerRows(model().everyday().timers()));
    jobs_->assign(jobRows(homeJobs(model())));
    setProjects(toList(homeProjects(model())));
    setSuggestions(toList(homeSuggestions(model())));
}

void HomeViewModel::tapMicrophone() {
    Settings &settings = Settings::shared();
    settings.setWakeWordEnabled(!settings.wakeWordEnabled());
}

void HomeViewModel::tapJob(int id) {
    ask(&NotchActions::focusJob, id);
    model().notch().navigate(NotchPage::jobs);
}

void HomeViewModel::tapProject(int row) {
    const auto project = projects().value(row).value<ProjectRowContent>();
    ask(&NotchActions::focusProject, project.name);
    ask(&SessionActions::openHistory, project.path);
}

void HomeViewModel::tapSuggestion(int row) {
    const auto suggestion = suggestions().value(row).value<HomeSuggestion>();
    NotchActions *actions = model().actions();
    if (suggestion.offer == HomeOffer::setUpBrains) {
        model().notch().navigate(NotchPage::ai);
    } else if (actions && suggestion.offer == HomeOffer::showMe) {
        actions->talkOn(suggestion.utterance); // the user ends the sentence
    } else if (actions) {
        model().notch().collapse();
        actions->handleUtterance(suggestion.utterance);
    }
}

} // namespace vebo
