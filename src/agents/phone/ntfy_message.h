#pragma once

#include <QUrl>

#include "model/jobs/risk_classifier.h"

/// What goes to the phone through an ntfy server, and what comes back. The phone subscribes to the
/// topic; the buttons of a notification post to a second one.
namespace vebo::NtfyMessage {

/// Whoever knows it can read and answer requests.
QString newTopic();

/// The stream of the buttons' replies.
QUrl subscribeURL(const QString &server, const QString &topic);

QByteArray note(const QString &topic, const QString &title, const QString &message,
                const QString &tag = "white_check_mark");

struct Permission {
    QString server;
    QString topic;
    QString key; ///< by which the reply names it; without spaces
    QString title;
    QString message;
    Risk risk; ///< with one, it can only be denied

    /// So it is also when not all of it has room there.
    bool canBeAllowed() const;
};
QByteArray permission(const Permission &request);

struct Reply {
    bool allows = false;
    QString key;
};
/// Nothing for any other line of the stream.
std::optional<Reply> parseReply(const QByteArray &line);

} // namespace vebo::NtfyMessage
