#pragma once

#include "ui/kit/view_model.h"

namespace vebo {

/// The page on which the user types an answer, or any request, instead of saying it.
class ReplyViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString placeholder READ placeholder NOTIFY changed)
    Q_PROPERTY(QString skipLabel READ skipLabel NOTIFY changed)
    Q_PROPERTY(QString sendLabel READ sendLabel NOTIFY changed)

public:
    using ViewModel::ViewModel;

    static QString placeholder();
    static QString skipLabel();
    static QString sendLabel();

    /// Closes the notch and hands over the text without the space around it. False when there is
    /// none; the field then keeps what was typed.
    Q_INVOKABLE bool send(const QString &typed);
    Q_INVOKABLE void stop();
    Q_INVOKABLE void skip();

private:
    ModelParts parts() const override { return {}; }
    void refresh() override {}
};

} // namespace vebo
