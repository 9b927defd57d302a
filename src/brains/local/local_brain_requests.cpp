/*
 * Puts one question to the local model and gathers its answer as text. ask() hands the question to
 * write(), which sends it through chat() and passes on what ThinkingFilter lets through, piece by
 * piece. ask() collects those pieces and forwards them to the question's own onPiece, so its text
 * outlives a failure of write().
 */
#include "base/log.h"
#include "brains/local/local_brain.h"
#include "brains/thinking_filter.h"

namespace vebo {

namespace {

using Role = ChatMessage::Role;

// The model reads the list as one conversation, so the order counts: instructions, earlier
// exchanges in pairs, then the new request, which alone carries the image.
QList<ChatMessage> messagesOf(const BrainQuestion &question) {
    QList<ChatMessage> messages;
    if (!question.system.isEmpty())
        messages.append({Role::system, question.system});
    for (const auto &[asked, answered] : question.earlier)
        messages << ChatMessage{Role::user, asked} << ChatMessage{Role::assistant, answered};
    ChatMessage request{Role::user, question.request};
    if (!question.image.isEmpty())
        request.images.append(question.image);
    return messages << request;
}

} // namespace

Task<Result<BrainAnswer>> LocalBrain::ask(BrainQuestion question) {
    const milliseconds start = clock_.uptime();
    QString text;
    const auto end = co_await write(question, [&](const QString &piece) {
        text += piece;
        question.onPiece(piece);
    });
    qCInfo(brainLog) << "request:" << (clock_.uptime() - start).count() << "ms," << text.size()
                     << "chars" << (end ? QString() : end.error().detail);
    // With "At noon" collected before a failure, that text is the answer unless needsEnd is set.
    // Blank text fails either way.
    if (text.trimmed().isEmpty() || (!end && question.needsEnd))
        co_return failure(Error::Code::unavailable, {}, "no whole answer");
    co_return BrainAnswer{text.trimmed()};
}

Task<Result<>> LocalBrain::write(const BrainQuestion &question, PieceHandler onPiece) {
    if (!isReady())
        co_return failure(Error::Code::unavailable, {}, "not ready");
    OllamaAnswer answer = chat(messagesOf(question), {}, question.maxTokens);
    ThinkingFilter thinking;
    // An error leaves the method here, so what the filter still holds back is then not flushed.
    while (const auto chunk = CO_TRY(co_await answer.next()))
        if (const QString piece = thinking.feed(chunk->text); !piece.isEmpty()) {
            onPiece(piece);
            co_await Checkpoint();
        }
    if (const QString rest = thinking.flush(); !rest.isEmpty())
        onPiece(rest);
    if (answer.isCutOff())
        co_return failure(Error::Code::invalid, {}, "cut off");
    co_return Result<>();
}

} // namespace vebo
