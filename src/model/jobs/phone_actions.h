#pragma once

#include <QString>

namespace vebo {

/// Whether the agents' requests also go to the user's phone.
class PhoneActions {
public:
    virtual ~PhoneActions() = default;

    virtual void setPhoneApprovals(bool on) = 0;
    virtual void sendPhoneTest() = 0;
};

/// Where a topic is found on an ntfy server.
inline QString topicAddress(const QString &server, const QString &topic) {
    return server.chopped(server.endsWith('/') ? 1 : 0) + '/' + topic;
}

} // namespace vebo
