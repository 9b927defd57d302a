#pragma once

#include "model/state/jobs_state.h"
#include "ui/kit/row_list.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// Coding jobs as AgentRow and JobChipView show them.
QList<Row> jobRows(const QList<JobChip> &chips);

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
    void refresh() override;

    RowList *jobs_ = new RowList(this);
    std::shared_ptr<RunViewModel> run_;
};

} // namespace vebo
