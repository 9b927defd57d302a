#pragma once

#include "model/notch/notch_page.h"
#include "ui/kit/row_list.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// A page that is made of rows: the one that the model shows when this is made.
class RowsViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(vebo::RowList *top MEMBER top_ CONSTANT)
    Q_PROPERTY(vebo::RowList *body MEMBER body_ CONSTANT)
    Q_PROPERTY(vebo::RowList *bottom MEMBER bottom_ CONSTANT)
    VEBO_OBSERVABLE(int, spacing, setSpacing, 0)

public:
    RowsViewModel();

    Q_INVOKABLE void refresh() override;

private:
    ModelParts parts() const override;

    std::optional<NotchPage> page_;
    QString unfolded_;
    RowList *top_ = new RowList(this);
    RowList *body_ = new RowList(this);
    RowList *bottom_ = new RowList(this);
};

} // namespace vebo
