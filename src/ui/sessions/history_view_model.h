#pragma once

#include "model/state/jobs_state.h"
#include "ui/kit/row_list.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// The sessions of the chosen project, or else of all projects; the newest first.
QList<SessionSummary> historySessions(const AppModel &model);

/// The page of the coding agents' past sessions.
class HistoryViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    /// The chips that narrow the history to one project, after that for all.
    Q_PROPERTY(vebo::RowList *projects MEMBER projects_ CONSTANT)
    Q_PROPERTY(vebo::RowList *sessions MEMBER sessions_ CONSTANT)
    VEBO_OBSERVABLE(QString, emptyText, setEmptyText, {}) ///< where there is nothing to show

private:
    ModelParts parts() const override { return {&model().jobs()}; }
    void refresh() override;
    QList<Row> projectRows() const;
    QList<Row> sessionRows() const;

    RowList *projects_ = new RowList(this);
    RowList *sessions_ = new RowList(this);
};

} // namespace vebo
