#pragma once

#include <QColor>

#include "base/observable.h"
#include "base/text.h"
#include "model/app_model.h"
#include "model/jobs/job_chip.h"
#include "model/notch/home_suggestions.h"
#include "model/notch/notch.h"
#include "model/notch_actions.h"
#include "model/values/vebo_timer.h"
#include "ui/kit/row_list.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// The lines at the top of the home page.
struct HomeTitle {
    Q_GADGET
    VEBO_SHOWN(QString, headline)
    VEBO_SHOWN(QString, microphoneSymbol)
    VEBO_SHOWN(QColor, microphoneColor)
    VEBO_SHOWN(QString, microphone)

    bool operator==(const HomeTitle &) const = default;
};

HomeTitle homeTitle(const AppModel &model);
QList<Row> timerRows(const QList<VeboTimer> &timers);

/// Recent projects, where no job is active.
QList<Row> homeProjects(const AppModel &model);
/// At most three of the active jobs.
QList<JobChip> homeJobs(const AppModel &model);

/// The home page. Its lists change only when what they show does, so that a row stays under the
/// finger that presses it.
class HomeViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    VEBO_OBSERVABLE(vebo::HomeTitle, title, setTitle, {})
    Q_PROPERTY(vebo::RowList *timers MEMBER timers_ CONSTANT)
    Q_PROPERTY(vebo::RowList *jobs MEMBER jobs_ CONSTANT)
    Q_PROPERTY(vebo::RowList *projects MEMBER projects_ CONSTANT)
    VEBO_OBSERVABLE(QVariantList, suggestions, setSuggestions, {})

public:
    HomeViewModel();

    Q_INVOKABLE void tapJob(int id);
    Q_INVOKABLE void tapProject(const QString &name, const QString &path);
    Q_INVOKABLE void tapSuggestion(int row);

private:
    ModelParts parts() const override;
    void refresh() override;

    RowList *timers_ = new RowList(this);
    RowList *jobs_ = new RowList(this);
    RowList *projects_ = new RowList(this);
};

} // namespace vebo
