#include <QRegularExpression>

#include "base/text.h"
#include "brains/brains_log.h"
#include "brains/live_prompt.h"
#include "brains/local/local_brain.h"
#include "brains/thinking_filter.h"

namespace vebo {

namespace {

using Role = ChatMessage::Role;

} // namespace

/// Asks without a conversation and without tools.
Task<Result<>> LocalBrain::write(QList<ChatMessage> messages, int maxTokens, PieceHandler onPiece,
                                 QJsonObject schema) {
    if (!isReady())
        co_return failure(Error::Code::unavailable, {}, "not ready");
    OllamaAnswer answer = ask(messages, {}, maxTokens, schema);
    ThinkingFilter thinking;
    while (const auto chunk = CO_TRY(co_await answer.next()))
        if (const QString piece = thinking.feed(chunk->text); !piece.isEmpty()) {
            onPiece(piece);
            co_await Checkpoint();
        }
    if (const QString rest = thinking.flush(); !rest.isEmpty())
        onPiece(rest);
    co_return Result<>();
}

Task<std::optional<QString>> LocalBrain::see(Look look) {
    if (!isReady())
        co_return std::nullopt;
    const QList<ChatMessage> messages =
        QList<ChatMessage>{{Role::system, look.system}} + look.earlier +
        QList<ChatMessage>{{Role::user, look.request, {}, {look.image}}};
    const milliseconds start = clock_.uptime();
    QString text;
    const auto end = co_await write(messages, look.maxTokens, [&](const QString &piece) {
        text += piece;
        if (look.onPiece)
            look.onPiece(piece);
    });
    if (!end)
        qCWarning(brainLog) << "see failed:" << end.error().detail;
    qCInfo(brainLog) << "see:" << (clock_.uptime() - start).count() << "ms," << text.size()
                     << "chars";
    co_return text.isEmpty() ? std::nullopt : std::optional(text);
}

Task<std::optional<QString>> LocalBrain::complete(QString prompt, int maxTokens) {
    static const QRegularExpression lineBreak(R"(\R)");
    static const QRegularExpression around(R"(\A[\s"'`]+|[\s"'`]+\z)");
    QString text;
    const auto end = co_await write({{Role::user, prompt}}, maxTokens,
                                    [&](const QString &piece) { text += piece; });
    const QString line = text.split(lineBreak, Qt::SkipEmptyParts).value(0).remove(around);
    co_return end && !line.isEmpty() ? std::optional(line) : std::nullopt;
}

Task<Result<QString>> LocalBrain::respond(QString instructions, QString prompt,
                                          QJsonObject schema) {
    QString text;
    CO_TRY(co_await write(
        {{Role::system, instructions}, {Role::user, prompt}}, 300,
        [&](const QString &piece) { text += piece; }, schema));
    co_return text;
}

Task<bool> LocalBrain::answerLive(LiveQuestion question, PieceHandler onPiece) {
    constexpr qsizetype mostRecent = 3;
    QList<ChatMessage> messages{{Role::system, LivePrompt::answer(question)}};
    for (const auto &[asked, answer] :
         question.recent.last(std::min(question.recent.size(), mostRecent))) {
        messages.append({Role::user, asked});
        messages.append({Role::assistant, answer});
    }
    messages.append({Role::user, question.question});
    co_return co_await writeLive(messages, 200, std::move(onPiece));
}

Task<bool> LocalBrain::explainLive(LiveQuestion question, QString answer, PieceHandler onPiece) {
    const QString request = Text{"Domanda: %1\nRisposta breve già data: %2",
                                 "Question: %1\nShort answer already given: %2"}
                                .in(question.language);
    co_return co_await writeLive({{Role::system, LivePrompt::details(question)},
                                  {Role::user, request.arg(question.question, answer)}},
                                 900, std::move(onPiece));
}

/// True when anything came.
Task<bool> LocalBrain::writeLive(QList<ChatMessage> messages, int maxTokens, PieceHandler onPiece) {
    bool hasBegun = false;
    (void)co_await write(messages, maxTokens, [&](const QString &piece) {
        hasBegun = true;
        onPiece(piece);
    });
    co_return hasBegun;
}

} // namespace vebo
