#include "brains/online/upper_backend.h"

#include <QRegularExpression>
#include <QTemporaryFile>

#include "base/json.h"
#include "brains/answer_stream.h"
#include "brains/online/upper_protocol.h"
#include "system/agent_programs/claude_stream.h"
#include "system/agent_programs/private_folder.h"
#include "system/process/cli_environment.h"
#include "system/process/cli_process.h"

namespace vebo {

namespace {

using Kind = UpperError::Kind;

/// The whole conversation as one message, with the pictures of the last one.
QString inputLine(const QList<ChatMessage> &messages, Language language) {
    QJsonArray blocks;
    for (const QString &image : messages.isEmpty() ? QStringList() : messages.last().images)
        blocks.append(QJsonObject{
            {"type", "image"},
            {"source",
             QJsonObject{{"type", "base64"}, {"media_type", "image/jpeg"}, {"data", image}}}});
    blocks.append(
        QJsonObject{{"type", "text"}, {"text", UpperProtocol::transcript(messages, language)}});
    return Json::compact(
        {{"type", "user"}, {"message", QJsonObject{{"role", "user"}, {"content", blocks}}}});
}

/// Whether only the user can mend it: the program isn't signed in, or not allowed.
bool isAboutAccess(const QString &message) {
    static const QRegularExpression words("disabled|login|api key|not logged|authenticate",
                                          QRegularExpression::CaseInsensitiveOption);
    return message.contains(words);
}

/// The program would try again for minutes. One failure may be chance.
std::optional<UpperError> failureOf(const claude::Retry &retry) {
    const int status = retry.reason.section(' ', 0, 0).toInt();
    if (status == 401)
        return UpperError{Kind::blocked, retry.reason, status};
    if (retry.attempt < 2)
        return std::nullopt;
    return status ? UpperError{Kind::http, retry.reason, status}
                  : UpperError{Kind::silent, retry.reason};
}

/// Gathers an answer from the lines of the program.
struct Reading {
    TextHandler onText;
    qsizetype longest = 0;
    UpperReply reply;
    bool isStreamed = false;

    void add(const QString &text) {
        reply.isCutOff |= reply.text.size() + text.size() > longest;
        if (reply.isCutOff)
            return;
        reply.text += text;
        onText(text);
    }

    /// What has come of it, once it is known.
    std::optional<UpperResult> take(const QString &line) {
        std::optional<claude::Result> result;
        for (const ClaudeStreamEvent &event : ClaudeStreamParser::parse(line)) {
            if (const auto *delta = std::get_if<claude::TextDelta>(&event)) {
                isStreamed = true;
                add(delta->text);
            } else if (const auto *whole = std::get_if<claude::AssistantText>(&event)) {
                if (!isStreamed)
                    add(whole->text);
            } else if (const auto *usage = std::get_if<claude::Usage>(&event)) {
                reply.usage = TokenUsage{usage->inputTokens, usage->outputTokens};
            } else if (const auto *end = std::get_if<claude::Result>(&event)) {
                result = *end;
            } else if (const auto *retry = std::get_if<claude::Retry>(&event)) {
                if (auto failure = failureOf(*retry))
                    return std::unexpected(*failure);
            }
        }
        if (reply.isCutOff)
            return reply;
        if (!result)
            return std::nullopt;
        if (result->isError) {
            const QString message = result->text.value_or("Claude error");
            return upperFailure(isAboutAccess(message) ? Kind::blocked : Kind::failed, message);
        }
        if (reply.text.isEmpty())
            add(result->text.value_or(QString()));
        return reply;
    }

    UpperResult atExit(int status, const QString &errorOutput) const {
        if (status == 0 && !reply.text.isEmpty())
            return reply;
        const QString reason = CLIProcess::lastErrorLine(errorOutput);
        return upperFailure(Kind::failed,
                            reason.isEmpty() ? QString("claude exited %1").arg(status) : reason);
    }
};

} // namespace

static Task<UpperResult> ask(QString model, Language language, QString system,
                             QList<ChatMessage> messages, int maxTokens, TextHandler onText) {
    const QString program = co_await CLIEnvironment::find("claude");
    if (program.isEmpty())
        co_return upperFailure(Kind::blocked, "Claude Code non è installato");

    // Other users of the computer can read a command line, but not this file.
    const PrivateFolder folder;
    QTemporaryFile prompt(folder.filePath("prompt-XXXXXX"));
    const QByteArray bytes = system.toUtf8();
    if (!prompt.open() || prompt.write(bytes) != bytes.size() || !prompt.flush())
        co_return upperFailure(Kind::failed, prompt.errorString());

    const QStringList arguments =
        QString("-p --input-format stream-json --output-format stream-json --verbose "
                "--include-partial-messages --no-session-persistence --strict-mcp-config "
                "--max-turns 1 --model")
            .split(' ')
        << model << "--tools" << "" << "--setting-sources" << "" << "--system-prompt-file"
        << prompt.fileName();
    const Completion<UpperResult> end;
    Reading reading{std::move(onText), AnswerStream::longest(maxTokens)};
    CLIProcess process(program, arguments, folder.path(), true);
    process.onLine = [&reading, end](const QString &line) {
        if (end.isComplete())
            return;
        reading.onText({});
        if (auto result = reading.take(line))
            end.complete(std::move(*result));
    };
    process.onExit = [&reading, end](int status, const QString &errorOutput) {
        end.complete(reading.atExit(status, errorOutput));
    };
    if (const auto started = process.start(); !started)
        co_return upperFailure(Kind::failed, started.error().message);
    process.write(inputLine(messages, language));
    process.closeStdin();
    co_return co_await end;
}

UpperBackend claudeBackend(const QString &model, Language language) {
    return std::bind_front(ask, model, language);
}

} // namespace vebo
