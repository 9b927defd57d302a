#pragma once

#include "base/observable.h"
#include "model/state/jobs_state.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// A line of a job's changes as the page shows it.
struct DiffLineContent {
    Q_GADGET
    VEBO_SHOWN(QString, text)
    VEBO_SHOWN(QColor, color)
    VEBO_SHOWN(QColor, background)
    VEBO_SHOWN(bool, isHeader)

    bool operator==(const DiffLineContent &) const = default;
};

/// The page with the changes of a job.
class DiffViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    VEBO_OBSERVABLE(QVariantList, lines, setLines, {})

private:
    ModelParts parts() const override { return {&model().jobs()}; }
    void refresh() override;
};

} // namespace vebo
