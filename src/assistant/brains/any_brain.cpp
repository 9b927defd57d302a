/*
 * Finds an answer to a single question, online first and then from the local model. ask() is the
 * way in: it calls askAll(), which picks the brains by privacy, readiness and patience, and then
 * takes the wanted text out of the answer. Each attempt goes through inTime(), which turns a
 * passed limit into an error like any other. A question that must stay on this computer skips the
 * online step.
 */
#include "assistant/brains/any_brain.h"

#include "assistant/brains/brains.h"
#include "base/text.h"
#include "brains/text_in_answer.h"

namespace vebo {

using Code = Error::Code;

Task<Result<BrainAnswer>> AnyBrain::ask(BrainQuestion question) {
    auto answer = co_await askAll(question);
    // Without a text that the question is about there is nothing to separate from the answer, so
    // it goes back as it came.
    if (question.about.isEmpty())
        co_return answer;
    // An answer in which no text is left gets one more try, with a line added to the request. The
    // second answer is final, even if it is a failure.
    if (answer && TextInAnswer::alone(answer->text, question.about).isEmpty()) {
        question.request += localized("\n\nQui non hai strumenti: rispondi con il testo.",
                                      "\n\nYou have no tools here: answer with the text.");
        answer = co_await askAll(question);
    }
    if (answer)
        answer->text = TextInAnswer::alone(answer->text, question.about);
    // Checked after the extraction, so that a caller never gets a success without text for such a
    // question.
    if (answer && answer->text.isEmpty())
        co_return failure(Code::unavailable, Brains::noAnswerLine());
    co_return answer;
}

Task<Result<BrainAnswer>> AnyBrain::askAll(BrainQuestion question) {
    // These are read first because the question itself is moved into the local brain further down.
    const auto patience = question.patience;
    const bool hasPicture = !question.image.isEmpty();
    const bool mayLeave = question.privacy != Privacy::thisComputer;
    // Stands in until there is an online result. It isn't returned itself: each return of online
    // below needs mayLeave, and then it has been replaced.
    Result<BrainAnswer> online = failure(Code::unavailable, {});
    if (mayLeave)
        online = co_await inTime(patience, askOnline(question));
    if (online)
        co_return online;
    LocalBrain &local = brains_.local;
    if (!patience && !local.isReady()) // it may have been installed meanwhile
        co_await brains_.checkLocal();
    // With no local model to fall back on, the online failure tells the user more than the lack of
    // a local one.
    if (!local.isReady() && mayLeave)
        co_return online;
    // A slow local model is passed over when there is a limit. Online and local each get the whole
    // patience: with 3 s, a local attempt may still take 3 s after an online one has used up its
    // own.
    if (local.isReady() && !(patience && local.isSlow())) {
        auto answer = co_await inTime(patience, local.ask(std::move(question)));
        if (patience) // it was asked in between, for a piece of news
            local.warmAgain();
        if (answer)
            co_return answer;
        // The brain is told of the time-out, as the limit is kept out here.
        if (answer.error().code == Code::timedOut)
            local.noteTimeOut();
        if (mayLeave && hasPicture) // which it may not be able to see
            co_return online;
    }
    // Reached when the question may not leave, or when the local model was too slow or failed: the
    // reason given is then the local one.
    co_return failure(Code::unavailable, brains_.whyNoLocalAnswer());
}

Task<Result<BrainAnswer>> AnyBrain::inTime(std::optional<milliseconds> patience,
                                           Task<Result<BrainAnswer>> asking) {
    if (!patience)
        co_return co_await asking;
    const auto answer = co_await withTimeLimit(clock_, *patience, std::move(asking));
    // An empty optional means that the limit passed. The code timedOut lets askAll() tell this
    // from other failures.
    co_return answer.value_or(failure(Code::timedOut, Brains::noAnswerLine()));
}

Task<Result<BrainAnswer>> AnyBrain::askOnline(const BrainQuestion &question) {
    const bool isPrivate = question.privacy != Privacy::anybody;
    if (!brains_.upper.isAvailable())
        co_return failure(Code::notFound, Brains::noUpperBrainLine());
    // Checked before anything is sent, so that the user hears which kind of brain is missing and
    // not just that none answered.
    if (isPrivate && !brains_.health().availability(false).hasPrivateBrain())
        co_return failure(Code::refused, Brains::noPrivateBrainLine());
    QStringList lines;
    for (const auto &[asked, answered] : question.earlier)
        lines << localized("UTENTE: ", "USER: ") + asked << "VEBO: " + answered;
    // Earlier turns and the request become one message. One earlier exchange gives three lines:
    // the user's, the answer, and the new request.
    ChatMessage message{.content = (lines << question.request).join('\n')};
    if (!question.image.isEmpty())
        message.images.append(question.image);
    // A limit of 100 tokens is raised to 400 here, while one of 1000 stays as it is.
    const auto answer = co_await brains_.upper.runner().run(
        {.lane = question.lane,
         .system = question.system,
         .messages = {message},
         .maxTokens = std::max(question.maxTokens, 400), // many think before they answer
         .bestFirst = question.bestFirst,
         .timeout = question.timeout,
         .mayBeginLate = question.mayBeginLate,
         .privacy = question.privacy});
    // With a picture the reason may be that no model can see, so that case has its own line.
    if (!answer)
        co_return failure(Code::unavailable, question.image.isEmpty()
                                                 ? Brains::noAnswerLine()
                                                 : brains_.noSeeingBrainLine(question.privacy));
    co_return BrainAnswer{answer->text.trimmed(), answer->target.key(),
                          answer->target.providerKey()};
}

} // namespace vebo
