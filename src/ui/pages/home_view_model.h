#pragma once

#include "model/notch/notch.h"
#include "model/notch_actions.h"
#include "ui/kit/row_list.h"
#include "ui/kit/view_model.h"
#include "ui/pages/home_content.h"

namespace vebo {

/// The home page. Its lists change only when what they show does, so that a row stays under the
/// finger that presses it.
class HomeViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    VEBO_OBSERVABLE(vebo::HomeTitle, title, setTitle, {})
    Q_PROPERTY(vebo::RowList *timers MEMBER timers_ CONSTANT)
    Q_PROPERTY(vebo::RowList *jobs MEMBER jobs_ CONSTANT)
    VEBO_OBSERVABLE(QVariantList, projects, setProjects, {})
    VEBO_OBSERVABLE(QVariantList, suggestions, setSuggestions, {})

public:
    explicit HomeViewModel(QObject *parent = nullptr);

    Q_INVOKABLE void tapMicrophone();
    Q_INVOKABLE void tapJob(int id);
    Q_INVOKABLE void tapProject(int row);
    Q_INVOKABLE void tapSuggestion(int row);

private:
    ModelParts parts() const override;
    void refresh() override;

    RowList *timers_ = new RowList(this);
    RowList *jobs_ = new RowList(this);
};

} // namespace vebo
