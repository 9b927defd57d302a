#include "ui/pages/jobs_view_model.h"

#include "base/text.h"
#include "model/notch_actions.h"
#include "ui/pages/job_content.h"

namespace vebo {

void JobsViewModel::refresh() {
    const Language language = userLanguage();
    setJobs(toList(model().jobChips(),
                   [=](const JobChip &chip) { return jobContent(chip, language); }));
    const bool isEmpty = model().jobChips().isEmpty() && !model().run();
    setEmptyText(isEmpty ? localized("Nessun lavoro ancora. Di' “Ehi Vebo” e chiedimi qualcosa.",
                                     "No jobs yet. Say “Hey Vebo” and ask me something.")
                         : QString());
    if (model().run() != run_) {
        run_ = model().run();
        Q_EMIT runChanged();
    }
}

void JobsViewModel::tapJob(int id) {
    if (NotchActions *actions = model().actions())
        actions->focusJob(id);
}

} // namespace vebo
