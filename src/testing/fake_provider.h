#pragma once

#include <QMap>

#include "testing/http_server.h"

namespace vebo {

/// All online providers of language models at once, on the loopback address. The first part of a
/// request's path is the host that it was meant for.
class FakeProvider {
public:
    FakeProvider();

    QString address() const { return server_.url({}).toString(); }

    /// How a host answers: one manner for each of its next requests, the last one for all that
    /// follow. "api.groq.com/models" concerns that path alone. "*" is any host, whose list of
    /// models takes no manner from the next question. A manner is a status such as "429", with
    /// seconds to wait in "429:5"; "redirect"; or what is sent one after the other, such as
    /// "text+rest+stall".
    void setManners(const QString &host, const QStringList &manners) { manners_[host] = manners; }

    struct Request {
        QString host;
        QString path;
        QByteArray head; ///< as it came, with all headers
        QByteArray body;
    };
    QList<Request> requests; ///< all that came
    std::function<void(const Request &, const QString &manner)> onRequest;
    std::function<void()> onStall; ///< an answer has stopped in the middle

    QString refusal = "refused as asked"; ///< what it says with a status
    QStringList models{"model-a"};        ///< the list that each provider gives
    QString firstSentence = "All good. "; ///< what "text" says
    QString rest = "Perché no?";          ///< what "rest" says

private:
    void answer(const QByteArray &bytes, QTcpSocket &connection);
    QString manner(const Request &request);
    void stream(const QString &manner, QTcpSocket &connection);

    QMap<QString, QStringList> manners_;
    HttpServer server_;
};

} // namespace vebo
