#pragma once

#include "ui/kit/view_model.h"

namespace vebo {

/// The page with a text that Vebo has written.
class ResultViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString copyLabel READ copyLabel NOTIFY changed)
    Q_PROPERTY(QString replaceLabel READ replaceLabel NOTIFY changed)

public:
    using ViewModel::ViewModel;

    static QString copyLabel();
    static QString replaceLabel();

    Q_INVOKABLE void copy();
    Q_INVOKABLE void replace();

private:
    void refresh() override {}
};

} // namespace vebo
