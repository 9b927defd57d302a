#include "ui/pages/jobs_view_model.h"

#include "base/text.h"
#include "model/notch_actions.h"
#include "model/state/jobs_state.h"
#include "ui/pages/job_content.h"

namespace vebo {

ModelParts JobsViewModel::parts() const {
    return {&model().jobs()};
}

void JobsViewModel::refresh() {
    jobs_->assign(jobContents(model().jobs().jobChips(), userLanguage()));
    const bool isEmpty = model().jobs().jobChips().isEmpty() && !model().jobs().run();
    setEmptyText(isEmpty ? localized("Nessun lavoro ancora. Di' «Ehi Vebo» e chiedimi qualcosa.",
                                     "No jobs yet. Say “Hey Vebo” and ask me something.")
                         : QString());
    if (model().jobs().run() != run_) {
        run_ = model().jobs().run();
        Q_EMIT runChanged();
    }
}

void JobsViewModel::tapJob(int id) {
    if (NotchActions *actions = model().actions())
        actions->focusJob(id);
}

} // namespace vebo
