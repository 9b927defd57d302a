#include "ui/pages/jobs_view_model.h"

#include "base/text.h"
#include "ui/pages/job_rows.h"

namespace vebo {

void JobsViewModel::refresh() {
    jobs_->assign(jobRows(model().jobs().jobChips()));
    const bool isEmpty = model().jobs().jobChips().isEmpty() && !model().jobs().run();
    setEmptyText(isEmpty ? localized("Nessun lavoro ancora. Di' «Ehi Vebo» e chiedimi qualcosa.",
                                     "No jobs yet. Say “Hey Vebo” and ask me something.")
                         : QString());
    if (model().jobs().run() != run_) {
        run_ = model().jobs().run();
        Q_EMIT runChanged();
    }
}

} // namespace vebo
