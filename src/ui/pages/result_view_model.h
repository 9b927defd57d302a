#pragma once

#include "model/notch/toast.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// The page with a text that Vebo has written.
class ResultViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString copyLabel READ copyLabel NOTIFY changed)
    Q_PROPERTY(QString replaceLabel READ replaceLabel NOTIFY changed)
    Q_PROPERTY(QString notice READ notice NOTIFY changed)
    Q_PROPERTY(bool isTrouble READ isTrouble NOTIFY changed)

public:
    using ViewModel::ViewModel;

    static QString copyLabel();
    static QString replaceLabel();
    QString notice() const { return toast_.text; }
    bool isTrouble() const { return toast_.isError; }

    Q_INVOKABLE void copy();
    Q_INVOKABLE void replace();

private:
    ModelParts parts() const override;
    void refresh() override;

    Toast toast_;
};

} // namespace vebo
