#include "brains/online/upper_brain.h"

#include "brains/heard_answer.h"
#include "brains/online/brain_health.h"
#include "brains/online/upper_prompt.h"
#include "brains/tools/brain_loop.h"
#include "brains/tools/brain_tools.h"
#include "brains/written_answer.h"
#include "language/spoken_text.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"

namespace vebo {

namespace {

using Role = ChatMessage::Role;

/// How long an answer may be, in tokens.
int budget(BrainMode mode, Lane lane, bool mayBeText) {
    if (mayBeText)
        return 1600;
    if (mode == BrainMode::pro)
        return lane == Lane::quick ? 600 : 1600;
    return lane == Lane::quick ? 350 : 900;
}

bool isKeyless(const BrainTarget &target) {
    const ProviderEntry *entry = ProviderCatalog::entry(target.provider);
    return entry && entry->setup == SetupEase::keyless;
}

bool needsNoSpeech(const QString &answer) {
    return !UpperProtocol::parse(answer).calls.isEmpty() || !WrittenAnswer::of(answer).isEmpty();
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
    text_ = TextInAnswer(text, history_.messages(now));
    const QList<QJsonObject> tools = BrainTools::definitions(language());
    const QList<ChatMessage> question{request};
    Privacy privacy = privateTurns_ ? Privacy::nobodyWhoLogs : Privacy::anybody;
    const auto begin = [&] {
        ++turnCount_;
        if (privateTurns_ > 0)
            --*privateTurns_;
        history_.beginTurn(request.content, now, request.openContent);
        if (privacy != Privacy::anybody)
            history_.guard();
    };
    HeardAnswer heard(std::move(onSentence), [&](const QString &words) {
        begin();
        history_.assistant(words, {});
    });
    auto reply =
        co_await ask(tools, history_.messages(now, privacy) + question, privacy, heard.listener());
    if (!reply && privateTurns_) { // the question itself is for anybody
        privacy = Privacy::anybody;
        reply = co_await ask(tools, history_.messages(now, privacy) + question, privacy,
                             heard.listener());
    }
    heard.end();
    if (!reply)
        co_return std::nullopt;
    begin();
    co_return finish(*reply);
}

Task<std::optional<TurnResult>> UpperBrain::followUp(QStringList allowing,
                                                     SentenceHandler onSentence) {
    const Privacy privacy = history_.isGuarded() ? Privacy::nobodyWhoLogs : Privacy::anybody;
    const QList<ChatMessage> earlier = history_.messages(services_.clock.now(), privacy);
    if (earlier.isEmpty() || earlier.last().role != Role::tool)
        co_return std::nullopt;
    const int turn = turnCount_;
    auto reply =
        co_await ask(BrainTools::definitions(language(), allowing), earlier, privacy, onSentence);
    if (!reply || turn != turnCount_)
        co_return std::nullopt;
    if (BrainTools::dropOthers(reply->calls, allowing))
        reply->hasLostCalls = true;
    if (reply->spoken.isEmpty() && reply->written.isEmpty() && reply->calls.isEmpty() &&
        !reply->hasLostCalls)
        co_return std::nullopt;
    co_return finish(*reply);
}

void UpperBrain::notePrivate(const QList<BrainAction> &actions) {
    if (BrainLoop::mostForeign(actions) == Reads::nothing)
        return;
    privateTurns_ = history_.maxTurns();
    history_.guard();
    history_.noteForeignText();
}

bool UpperBrain::isHeldBackByPrivacy() const {
    return privateTurns_ && runner_.chain(lastLane_, Privacy::anybody).size() >
                                runner_.chain(lastLane_, Privacy::nobodyWhoLogs).size();
}

void UpperBrain::forgetConversation() {
    history_.clear();
    privateTurns_.reset();
}

bool UpperBrain::isInConversation() const {
    return !history_.messages(services_.clock.now()).isEmpty();
}

Task<std::optional<UpperBrain::Reply>> UpperBrain::ask(QList<QJsonObject> tools,
                                                       QList<ChatMessage> messages, Privacy privacy,
                                                       SentenceHandler onSentence) {
    const bool mayBeText = text_.mayCome();
    const auto answer = co_await runner_.run(
        {.lane = lastLane_,
         .system = UpperPrompt::system(language(), tools, facts, lastProjects_),
         .messages = UpperProtocol::plain(messages, language()),
         .maxTokens = budget(services_.settings.brainMode(), lastLane_, mayBeText),
         .onSentence = mayBeText ? SentenceHandler() : onSentence, // it isn't read aloud
         .privacy = privacy,
         .needsNoSpeech = mayBeText ? nullptr : needsNoSpeech});
    if (!answer)
        co_return std::nullopt;
    Reply reply{UpperProtocol::parse(answer->text), WrittenAnswer::of(answer->text), answer->end,
                isKeyless(answer->target)};
    if (mayBeText && reply.calls.isEmpty() && !reply.hasLostCalls) {
        reply.spoken = SpokenText::clean(text_.take(answer->text, reply.calls));
        if (!reply.calls.isEmpty())
            reply.written.clear();
    }
    if (mayBeText && !reply.spoken.isEmpty())
        onSentence(reply.spoken);
    co_return reply;
}

TurnResult UpperBrain::finish(const Reply &reply) {
    history_.assistant(reply.written.isEmpty() ? reply.spoken : reply.written, reply.calls);
    return {reply.spoken,       BrainTools::actions(reply.calls),
            reply.hasLostCalls, reply.end,
            reply.written,      reply.isByAnybody || history_.holdsForeignText()};
}

} // namespace vebo
