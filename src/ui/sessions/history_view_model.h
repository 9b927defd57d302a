#pragma once

#include "model/jobs/session_summary.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// A chip that narrows the history to one project.
struct ProjectChipContent {
    Q_GADGET
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(QString symbol MEMBER symbol)
    Q_PROPERTY(bool isChosen MEMBER isChosen)

public:
    std::optional<QString> path; ///< absent for all projects
    QString text;
    QString symbol;
    bool isChosen = false;

    bool operator==(const ProjectChipContent &) const = default;
};

struct SessionRowContent {
    Q_GADGET
    Q_PROPERTY(QString agent MEMBER agent)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString project MEMBER project)
    Q_PROPERTY(QDateTime updatedAt MEMBER updatedAt)

public:
    QString agent;
    QString title;
    QString project; ///< empty where all are of one
    QDateTime updatedAt;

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
    using ViewModel::ViewModel;

    Q_INVOKABLE void tapProject(int index);
    Q_INVOKABLE void tapSession(int row);

private:
    ModelParts parts() const override;
    void refresh() override;
};

} // namespace vebo
