#pragma once

#include "base/text.h"
#include "model/state/jobs_state.h"
#include "ui/kit/row_list.h"
#include "ui/kit/view_model.h"
#include "ui/pages/job_rows.h"

namespace vebo {

/// The page of the coding jobs.
class JobsViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::RowList *jobs MEMBER jobs_ CONSTANT)
    Q_PROPERTY(vebo::RunViewModel *run READ run NOTIFY runChanged)
    VEBO_OBSERVABLE(QString, emptyText, setEmptyText, {}) ///< where there is nothing to show

public:
    RunViewModel *run() const { return run_.get(); }
    Q_SIGNAL void runChanged();

private:
    ModelParts parts() const override { return {&model().jobs()}; }
    void refresh() override {
        jobs_->assign(jobRows(model().jobs().jobChips()));
        const bool isEmpty = model().jobs().jobChips().isEmpty() && !model().jobs().run();
        setEmptyText(isEmpty
                         ? localized("Nessun lavoro ancora. Di' «Ehi Vebo» e chiedimi qualcosa.",
                                     "No jobs yet. Say “Hey Vebo” and ask me something.")
                         : QString());
        if (model().jobs().run() != run_) {
            run_ = model().jobs().run();
            Q_EMIT runChanged();
        }
    }

    RowList *jobs_ = new RowList(this);
    std::shared_ptr<RunViewModel> run_;
};

} // namespace vebo
