#pragma once

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/notch_actions.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// The page on which the user types an answer, or any request, instead of saying it.
class ReplyViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString placeholder READ placeholder NOTIFY changed)
    Q_PROPERTY(QString skipLabel READ skipLabel NOTIFY changed)
    Q_PROPERTY(QString sendLabel READ sendLabel NOTIFY changed)
    /// Vebo has asked something. Else the user asks.
    VEBO_OBSERVABLE(bool, isAsked, setIsAsked, false)

public:
    using ViewModel::ViewModel;

    QString placeholder() const;
    static QString skipLabel() { return localized("Salta", "Skip"); }
    static QString sendLabel() { return localized("Invia", "Send"); }

    /// Closes the notch and hands over the text without the space around it. False when there is
    /// none; the field then keeps what was typed.
    Q_INVOKABLE bool send(const QString &typed);
    Q_INVOKABLE void stop() { ask(&NotchActions::stopConversation); }
    Q_INVOKABLE void skip() { ask(&NotchActions::skipReply); }

private:
    ModelParts parts() const override { return {&model().notch()}; }
    void refresh() override { setIsAsked(!model().notch().replyPrompt().isEmpty()); }
};

} // namespace vebo
