/*
 * Answers a turn of the conversation through online models. turn() puts the projects and the lane
 * into fields, drops old history and runs answer(); askModel() reads those fields back when it
 * builds the request for the runner. A private conversation is tried first with nobody who logs,
 * and with anybody only when that gave no result.
 */
#include "brains/online/upper_brain.h"

#include "brains/brain_prompt.h"
#include "brains/online/brain_health.h"
#include "brains/online/key_recognition.h"
#include "brains/online/upper_protocol.h"
#include "model/settings.h"

namespace vebo {

/// How long an answer may be, in tokens.
static int budget(BrainMode mode, Lane lane, bool mayBeText) {
    // Comes before mode and lane: a request without a sentence handler may take 1600 tokens, even
    // in the quick lane.
    if (mayBeText)
        return 1600;
    if (mode == BrainMode::pro)
        return lane == Lane::quick ? 600 : 1600;
    return lane == Lane::quick ? 350 : 900;
}

// The base class takes the clock before services is moved away. The runner gets services_, the
// member, so that one must stay declared before runner_.
UpperBrain::UpperBrain(OnlineServices services, ConversationHistory &history, BrainHealth &health,
                       const QString &ledgerPath)
    : ToolBrain(services.clock, history)
    , services_(std::move(services))
    , health_(health)
    , runner_(services_, health, ledgerPath) {}

bool UpperBrain::isAvailable() const {
    return health_.availability(false).hasOnlineBrain();
}

Task<std::optional<TurnResult>> UpperBrain::turn(QString text, QString projects, Situation live,
                                                 Lane lane, SentenceHandler onSentence) {
    // Set before answer() runs, as askModel() has no parameters for them.
    lastProjects_ = projects;
    lastLane_ = lane;
    history_.forgetOld(clock_.now());
    const bool isPrivate = history_.isPrivate();
    auto result = co_await answer(text, live, isPrivate ? Privacy::nobodyWhoLogs : Privacy::anybody,
                                  onSentence);
    if (!result && isPrivate) // the question itself is for anybody
        result = co_await answer(text, live, Privacy::anybody, onSentence);
    co_return result;
}

bool UpperBrain::isHeldBackByPrivacy() const {
    return history_.isPrivate() && !health_.availability(false).hasPrivateBrain();
}

Task<std::optional<ModelAnswer>> UpperBrain::askModel(QList<ChatMessage> messages,
                                                      QList<QJsonObject> tools, Privacy privacy,
                                                      SentenceHandler onSentence) {
    const Language language = userLanguage();
    // All that the model has to read, history included. The check during the run and the final
    // parse use the same text, so both judge an answer alike.
    const QString read = textsOf(history_.messages(clock_.now()) + messages);
    // The isAnswer lambda refers to read, which lives in this coroutine until run() has ended.
    const auto given = co_await runner_.run(
        {.lane = lastLane_,
         .system = BrainPrompt::withToolsInText(language, tools, toldFacts(), lastProjects_),
         .messages = UpperProtocol::plain(messages, language),
         .read = read,
         .maxTokens = budget(services_.settings.brainMode(), lastLane_, !onSentence),
         .onSentence = onSentence,
         .privacy = privacy,
         .isAnswer = [&](const QString &text) {
             return !ModelAnswer::of(text, {}, read).isEmpty();
         }});
    if (!given)
        co_return std::nullopt;
    ModelAnswer answer = ModelAnswer::of(given->text, {}, read);
    answer.end = given->end;
    co_return answer;
}

} // namespace vebo
