#include "brains/online/upper_brain.h"

#include "brains/online/brain_health.h"
#include "brains/online/upper_prompt.h"
#include "brains/tools/brain_tools.h"
#include "model/settings.h"

namespace vebo {

namespace {

using Role = ChatMessage::Role;

/// How long an answer may be, in tokens.
int budget(BrainMode mode, Lane lane) {
    if (mode == BrainMode::pro)
        return lane == Lane::quick ? 600 : 1600;
    return lane == Lane::quick ? 350 : 900;
}

bool readsPrivateThings(const BrainAction &action) {
    return action.deed && readsOf(*action.deed) != Reads::nothing;
}

bool callsTools(const QString &answer) {
    return !UpperProtocol::parse(answer).calls.isEmpty();
}

} // namespace

UpperBrain::UpperBrain(OnlineServices services, BrainHealth &health, const QString &ledgerPath)
    : services_(std::move(services))
    , health_(health)
    , runner_(services_, health, ledgerPath) {}

bool UpperBrain::isAvailable() const {
    return health_.availability(false).hasOnlineBrain();
}

Language UpperBrain::language() const {
    return services_.settings.language();
}

Task<std::optional<TurnResult>> UpperBrain::turn(QString text, QString projects, Situation live,
                                                 Lane lane, SentenceHandler onSentence) {
    lastProjects_ = projects;
    lastLane_ = lane;
    const QDateTime now = services_.clock.now();
    const QString words = "\n\n" + Text{"RICHIESTA: ", "REQUEST: "}.in(language()) + text;
    const ChatMessage request{
        .role = Role::user, .content = live.whole + words, .openContent = live.open + words};
    // Any answer since may have repeated what was read.
    if (privateTurns_ == 0 || !isInConversation()) {
        history_.clear();
        privateTurns_.reset();
    }
    const QList<ChatMessage> earlier = history_.messages(now);

    const auto reply = co_await ask(BrainTools::definitions(language()),
                                    earlier + QList<ChatMessage>{request}, std::move(onSentence));
    if (!reply)
        co_return std::nullopt;
    ++turnCount_;
    if (privateTurns_ > 0)
        --*privateTurns_;
    history_.beginTurn(request.content, now, request.openContent);
    co_return finish(*reply);
}

Task<std::optional<TurnResult>> UpperBrain::followUp(QStringList allowing,
                                                     SentenceHandler onSentence) {
    const QList<ChatMessage> earlier = history_.messages(services_.clock.now());
    if (earlier.isEmpty() || earlier.last().role != Role::tool)
        co_return std::nullopt;
    const int turn = turnCount_;
    auto reply =
        co_await ask(BrainTools::definitions(language(), allowing), earlier, std::move(onSentence));
    if (!reply || turn != turnCount_)
        co_return std::nullopt;
    // What was read for the model may have told it to call others.
    if (reply->calls.removeIf([&](const ToolCall &call) {
            return !allowing.contains(BrainTools::toolCalled(call.name));
        }))
        reply->hasLostCalls = true;
    if (reply->spoken.isEmpty() && reply->calls.isEmpty() && !reply->hasLostCalls)
        co_return std::nullopt;
    co_return finish(*reply);
}

void UpperBrain::notePrivate(const QList<BrainAction> &actions) {
    if (std::ranges::any_of(actions, readsPrivateThings))
        privateTurns_ = history_.maxTurns();
}

bool UpperBrain::isHeldBackByPrivacy() const {
    return privateTurns_ && runner_.chain(lastLane_, Privacy::anybody).size() >
                                runner_.chain(lastLane_, Privacy::nobodyWhoLogs).size();
}

bool UpperBrain::isInConversation() const {
    return !history_.messages(services_.clock.now()).isEmpty();
}

Task<std::optional<UpperBrain::Reply>>
UpperBrain::ask(QList<QJsonObject> tools, QList<ChatMessage> messages, SentenceHandler onSentence) {
    const auto answer = co_await runner_.run(
        {.lane = lastLane_,
         .system = UpperPrompt::system(language(), tools, facts, lastProjects_),
         .messages = UpperProtocol::plain(messages, language()),
         .maxTokens = budget(services_.settings.brainMode(), lastLane_),
         .onSentence = std::move(onSentence),
         .privacy = privateTurns_ ? Privacy::nobodyWhoLogs : Privacy::anybody,
         .needsNoSpeech = callsTools});
    co_return answer ? std::optional(UpperProtocol::parse(answer->text)) : std::nullopt;
}

TurnResult UpperBrain::finish(const Reply &reply) {
    history_.assistant(reply.spoken, reply.calls);
    return {reply.spoken, BrainTools::actions(reply.calls), reply.hasLostCalls};
}

} // namespace vebo
