#pragma once

#include <QMap>
#include <QObject>

#include "base/clock.h"

class QLocalSocket;

namespace vebo {

/// One hook at the other end of the socket: it sends one HTTP request, and waits for the response.
/// It deletes itself when either side has closed.
class HookConnection : public QObject {
    Q_OBJECT

public:
    struct Request {
        QByteArray method;
        QByteArray path;
        QMap<QByteArray, QByteArray> headers; ///< by their names in lower case
        QByteArray body;
    };

    /// Takes the socket over.
    HookConnection(QLocalSocket *socket, Clock &clock, QObject *parent);

    bool isOpen() const;

    /// With an empty body the agent goes on as it would without Vebo.
    void answer(const QByteArray &body = {});
    void refuse();

    Q_SIGNAL void received(const vebo::HookConnection::Request &request);
    /// The hook has gone without its response.
    Q_SIGNAL void abandoned();

private:
    enum class State { reading, waiting, answered };

    void read();
    void respond(const QByteArray &status, const QByteArray &body);

    QLocalSocket *socket_;
    State state_ = State::reading;
    QByteArray bytes_;
    DelayedCall deadline_;
};

} // namespace vebo
