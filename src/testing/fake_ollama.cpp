/*
 * Answers the HTTP requests of a model's client from what the test has set. answer() chooses by
 * path; chats and downloads become an Answer, which a timer takes through its steps, writing JSON
 * lines as chunks until the last, empty one. An Answer deletes itself at its end or when its
 * connection goes. Meanwhile it stands in answers_, so that goOn() reaches those that wait and
 * open() can count them.
 */
#include "testing/fake_ollama.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QTimer>

namespace vebo {

const char *const FakeOllama::usage = R"(
  STATUS             refuses with that status
or, joined by "|", what it does one after the other:
  say TEXT           a piece of the answer
  slowly TEXT        the same word by word
  quickly TEXT       word by word without a pause
  call NAME JSON     asks for a tool, with whatever arguments
  raw LINE           anything at all
  huge               two megabytes in one line
  wait [SECONDS]     nothing, until it is told to go on
  cut                breaks the connection
The end follows by itself.)";

namespace {

QByteArray line(const QJsonObject &message, bool done = false) {
    return QJsonDocument(QJsonObject{{"message", message}, {"done", done}})
               .toJson(QJsonDocument::Compact) +
           '\n';
}

QByteArray call(const QString &name, const QString &arguments) {
    const QJsonDocument json = QJsonDocument::fromJson(arguments.toUtf8());
    // Arguments that are no JSON object go out as a string, so that malformed ones can be sent:
    // {"a": 1} stays an object, while [1] arrives as text.
    const QJsonValue value = json.isObject() ? QJsonValue(json.object()) : QJsonValue(arguments);
    return line(
        {{"content", ""},
         {"tool_calls", QJsonArray{QJsonObject{
                            {"function", QJsonObject{{"name", name}, {"arguments", value}}}}}}});
}

} // namespace

/// One answer on its way. It belongs to its connection.
class FakeOllama::Answer : public QObject {
public:
    // With marked, a line whose "done" is true comes before the last chunk; with silent, the last
    // chunk comes alone.
    enum class End { marked, silent };

    Answer(FakeOllama &server, QTcpSocket &connection, const QStringList &steps,
           End end = End::marked)
        : QObject(&connection)
        , server_(server)
        , connection_(connection)
        , steps_(steps)
        , end_(end) {
        server_.answers_.append(this);
        // The parent would delete it only together with the socket; this ends it as soon as the
        // connection does.
        connect(&connection, &QTcpSocket::disconnected, this, [this] { delete this; });
        connect(&timer_, &QTimer::timeout, this, &Answer::step);
        goOn();
    }
    ~Answer() override { server_.answers_.removeOne(this); }

    /// One step after the other, so that each arrives by itself.
    void goOn() { timer_.start(1); }

private:
    void step() {
        if (steps_.isEmpty()) {
            if (end_ == End::marked)
                send(line({{"content", ""}}, true));
            send({}); // the last chunk
            delete this;
            return;
        }
        // Must come before the verbs, since "slowly" and "wait" set the timer anew.
        goOn(); // a pause lasts for one step
        const QString step = steps_.takeFirst();
        const QString verb = step.section(' ', 0, 0);
        const QString rest = step.section(' ', 1);
        if (verb == "say") {
            send(line({{"content", rest}}));
        } else if (verb == "slowly") {
            send(line({{"content", rest.section(' ', 0, 0) + ' '}}));
            // "slowly All good." sends "All " and puts "slowly good." before the remaining steps,
            // to run 80 ms later.
            if (const QString words = rest.section(' ', 1); !words.isEmpty())
                steps_.prepend("slowly " + words);
            timer_.start(80);
        } else if (verb == "quickly") {
            for (const QString &word : rest.split(' ', Qt::SkipEmptyParts))
                send(line({{"content", word + ' '}}));
        } else if (verb == "call") {
            send(call(rest.section(' ', 0, 0), rest.section(' ', 1)));
        } else if (verb == "raw") {
            send(rest.toUtf8() + '\n');
        } else if (verb == "huge") {
            send(line({{"content", QString(2 << 20, 'a')}}));
        } else if (verb == "wait") {
            // Without seconds, or with 0, the timer stays stopped until goOn(). It is settled
            // before onWait runs, so that a handler may call goOn() at once.
            timer_.stop();
            if (const int seconds = rest.toInt())
                timer_.start(seconds * 1000);
            if (server_.onWait)
                server_.onWait();
        } else if (verb == "cut") {
            // This emits disconnected at once, which deletes this object, so nothing after it may
            // touch a member.
            connection_.abort();
        }
    }

    void send(const QByteArray &bytes) {
        // The status line waits for the first bytes: a leading "wait" holds back even that, and a
        // leading "cut" closes without any.
        if (!std::exchange(hasBegun_, true))
            connection_.write("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n");
        // Sizes are in hex, so 26 bytes go out under "1a". Empty bytes give "0", which ends the
        // body, so they may come only at the end.
        connection_.write(QByteArray::number(bytes.size(), 16) + "\r\n" + bytes + "\r\n");
    }

    FakeOllama &server_;
    QTcpSocket &connection_;
    QStringList steps_;
    End end_;
    QTimer timer_;
    bool hasBegun_ = false;
};

FakeOllama::FakeOllama(quint16 port)
    : server_(std::bind_front(&FakeOllama::answer, this), port) {}

void FakeOllama::goOn() {
    // This just restarts timers. No step runs inside the loop, so answers_ doesn't change under
    // it.
    for (Answer *answer : answers_)
        answer->goOn();
}

void FakeOllama::answer(const QByteArray &request, QTcpSocket &connection) {
    connection.setSocketOption(QAbstractSocket::LowDelayOption, 1);
    const QByteArray path = request.split(' ').value(1);
    const QJsonObject body =
        QJsonDocument::fromJson(request.sliced(request.indexOf("\r\n\r\n") + 4)).object();
    if (path == "/api/version") {
        HttpServer::send(connection, R"({"version": "0.0.0"})");
    } else if (path == "/api/tags") {
        QJsonArray list;
        for (const QString &model : models)
            list.append(QJsonObject{{"name", model}});
        HttpServer::send(connection, QJsonDocument(QJsonObject{{"models", list}}).toJson());
    } else if (path == "/api/pull") {
        answerPull(body["model"].toString(), connection);
    } else if (path == "/api/chat") {
        answerQuestion(body, connection);
    } else {
        HttpServer::send(connection, {}, "404 Not Found");
    }
}

void FakeOllama::answerPull(const QString &model, QTcpSocket &connection) {
    QStringList steps;
    // A line of JSON is sent as it is; others, such as "wait", are steps already.
    for (const QString &progress : pullLines)
        steps += progress.startsWith('{') ? "raw " + progress : progress;
    // The model is listed as soon as the request comes, before the first line is sent.
    if (pullLines.join(' ').contains("success"))
        models += model;
    new Answer(*this, connection, steps, Answer::End::silent);
}

void FakeOllama::answerQuestion(const QJsonObject &question, QTcpSocket &connection) {
    questions.append(question);
    const bool isLoading = question["options"]["num_predict"] == 1;
    // With {"503", "say Yes"} the first question is refused and the later ones hear "Yes". With no
    // manners the text is empty, which is no status and has no steps, so the answer is just its
    // end.
    const QString manner = isLoading            ? loading
                           : manners.size() > 1 ? manners.takeFirst()
                                                : manners.value(0);
    // The manner is chosen by now, so a handler that changes manners affects later questions, but
    // its changes to models or takesTools still count for this one.
    if (onQuestion)
        onQuestion();
    const QString model = question["model"].toString();
    if (!models.contains(model))
        HttpServer::send(connection, "{\"error\": \"model '" + model.toUtf8() + "' not found\"}",
                         "404 Not Found");
    else if (!takesTools && !question["tools"].toArray().isEmpty())
        HttpServer::send(connection,
                         "{\"error\": \"" + model.toUtf8() + " does not support tools\"}",
                         "400 Bad Request");
    else if (const int status = manner.toInt())
        HttpServer::send(connection, R"({"error": "as asked"})",
                         QByteArray::number(status) + " No");
    else
        new Answer(*this, connection, manner.split('|', Qt::SkipEmptyParts));
}

} // namespace vebo
