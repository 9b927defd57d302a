#pragma once

#include "model/state/jobs_state.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// A line of a job's changes as the page shows it.
struct DiffLineContent {
    Q_GADGET
    Q_PROPERTY(QString text MEMBER text)
    Q_PROPERTY(QColor color MEMBER color)
    Q_PROPERTY(QColor background MEMBER background)
    Q_PROPERTY(bool isHeader MEMBER isHeader)

public:
    QString text;
    QColor color;
    QColor background = Qt::transparent;
    bool isHeader = false;

    bool operator==(const DiffLineContent &) const = default;
};

DiffLineContent diffLineContent(const DiffLine &line);

/// The page with the changes of a job.
class DiffViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    VEBO_OBSERVABLE(QVariantList, lines, setLines, {})

public:
    using ViewModel::ViewModel;

private:
    ModelParts parts() const override;
    void refresh() override { setLines(toList(model().jobs().diffLines(), diffLineContent)); }
};

} // namespace vebo
