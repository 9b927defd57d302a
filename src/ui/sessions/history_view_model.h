#pragma once

#include "base/observable.h"
#include "model/jobs/session_actions.h"
#include "model/jobs/session_summary.h"
#include "model/state/jobs_state.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// A chip that narrows the history to one project.
struct ProjectChipContent {
    Q_GADGET

public:
    std::optional<QString> path; ///< absent for all projects
    VEBO_SHOWN(QString, text)
    VEBO_SHOWN(QString, symbol)
    VEBO_SHOWN(bool, isChosen)

    bool operator==(const ProjectChipContent &) const = default;
};

struct SessionRowContent {
    Q_GADGET
    VEBO_SHOWN(QString, agent)
    VEBO_SHOWN(QString, title)
    VEBO_SHOWN(QString, project) ///< empty where all are of one
    VEBO_SHOWN(QDateTime, updatedAt)

    bool operator==(const SessionRowContent &) const = default;
};

QList<ProjectChipContent> historyProjects(const AppModel &model);
/// The sessions of the chosen project, or else of all projects; the newest first.
QList<SessionSummary> historySessions(const AppModel &model);

/// The page of the coding agents' past sessions.
class HistoryViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    VEBO_OBSERVABLE(QVariantList, projects, setProjects, {})
    VEBO_OBSERVABLE(QVariantList, sessions, setSessions, {})
    VEBO_OBSERVABLE(QString, emptyText, setEmptyText, {}) ///< where there is nothing to show

public:
    Q_INVOKABLE void tapProject(int index) {
        ask(&SessionActions::openHistory, historyProjects(model()).value(index).path);
    }
    Q_INVOKABLE void tapSession(int row);

private:
    ModelParts parts() const override { return {&model().jobs()}; }
    void refresh() override;
};

} // namespace vebo
