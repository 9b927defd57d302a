#pragma once

#include <QObject>

#include "agents/phone/phone_bridge.h"
#include "model/jobs/phone_actions.h"

namespace vebo {

class AppModel;
class Approvals;
class Presence;
struct Asker;

/// Sends the agents' requests to the phone of a user who is away, and brings the answers back.
/// Nothing destructive can be allowed from there.
class PhoneApprovals : public QObject, public PhoneActions {
public:
    PhoneApprovals(AppModel &model, Approvals &approvals, const Presence &presence);

    /// From now on it follows the settings.
    void start();

    /// News that a user at the computer hears anyway.
    void tellIfAway(const QString &news);

    void setPhoneApprovals(bool on) override;
    void sendPhoneTest() override;

private:
    struct Offer {
        QString requestID;
        bool canBeAllowed = false;
    };

    void listen();
    bool isAway() const;
    Task<> notify(Asker asker);
    QByteArray document(const Asker &asker, const QString &key);
    void take(const NtfyMessage::Reply &reply);
    Task<bool> publish(const QByteArray &document);
    Task<> test();

    AppModel &model_;
    Approvals &approvals_;
    const Presence &presence_;
    /// By the key that their buttons send. They stay there when the request is gone.
    QMap<QString, Offer> offers_;
    PhoneBridge bridge_;
    TaskGroup sending_;
};

} // namespace vebo
