#pragma once

#include <QJsonObject>

#include "testing/http_server.h"

namespace vebo {

/// A local model server on the loopback address.
class FakeOllama {
public:
    /// The manners in which it answers.
    static const char *const usage;

    explicit FakeOllama(quint16 port = 0);

    bool isListening() const { return server_.isListening(); }
    QUrl address() const { return server_.url({}); }

    QStringList models{"qwen3.5:4b"};
    /// How it answers: one manner for each of the next questions, the last one for all that follow.
    QStringList manners{"say All good. |say Perché no?"};
    bool takesTools = true;
    QString loading;       ///< how it answers requests for a single word, which only load the model
    QStringList pullLines; ///< the progress of a download, with "wait" or "cut" between its lines

    QList<QJsonObject> questions; ///< all that came, as they stand in the requests
    std::function<void()> onQuestion;
    std::function<void()> onWait;

    /// Ends the waiting.
    void goOn();
    /// How many answers are neither at their end nor given up by who asked.
    qsizetype open() const { return answers_.size(); }

private:
    class Answer;

    void answer(const QByteArray &request, QTcpSocket &connection);
    void answerPull(const QString &model, QTcpSocket &connection);
    void answerQuestion(const QJsonObject &question, QTcpSocket &connection);

    QList<Answer *> answers_; ///< they leave it when the server's connections end
    HttpServer server_;
};

} // namespace vebo
