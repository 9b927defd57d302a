#pragma once

#include "model/jobs/phone_actions.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// The page of terminal sessions, jobs, the phone and what the agents have used.
class AgentsViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariantMap texts READ texts NOTIFY textsChanged)
    /// The address to which the phone subscribes.
    Q_PROPERTY(QString address READ address NOTIFY textsChanged)
    /// What came of a tap: the open notch shows no toast.
    Q_PROPERTY(QString outcome MEMBER outcome_ NOTIFY changed)

public:
    explicit AgentsViewModel(QObject *parent = nullptr);

    static QVariantMap texts();
    static QString address() {
        return topicAddress(Settings::shared().ntfyServer(), Settings::shared().ntfyTopic());
    }

    /// Connects the terminal sessions, or disconnects them.
    Q_INVOKABLE void tapConnection();
    Q_INVOKABLE void switchPhone(bool on) { ask(&PhoneActions::setPhoneApprovals, on); }
    Q_INVOKABLE void tapTest() { ask(&PhoneActions::sendPhoneTest); }

    Q_SIGNAL void textsChanged();

private:
    ModelParts parts() const override { return {&model().notch()}; }
    void refresh() override { outcome_ = model().notch().toast().value_or(Toast()).text; }

    QString outcome_;
};

} // namespace vebo
