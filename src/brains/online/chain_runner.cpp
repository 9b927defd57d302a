#include "brains/online/chain_runner.h"

#include <QLocale>

#include "base/text.h"
#include "brains/answer_stream.h"
#include "brains/brains_log.h"
#include "brains/online/brain_chain.h"
#include "brains/online/brain_health.h"
#include "brains/online/claude_backend.h"
#include "brains/online/cli_brain_backend.h"
#include "brains/online/codex_backend.h"
#include "brains/online/openai_backend.h"
#include "model/providers/cli_brains.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"

namespace vebo {

namespace {

using Kind = BrainTarget::Kind;
using State = BrainStatus::State;

milliseconds usualTimeout(Lane lane) {
    switch (lane) {
    case Lane::quick:
        return 10s;
    case Lane::vision:
        return 40s;
    case Lane::think:
    case Lane::longText:
        return 60s;
    }
}

qsizetype charactersOf(const UpperRequest &request) {
    qsizetype count = request.system.size();
    for (const ChatMessage &message : request.messages)
        count += message.content.size();
    return count;
}

/// What the provider may learn of the conversation.
QList<ChatMessage> messagesFor(const BrainTarget &target, QList<ChatMessage> messages) {
    const ProviderEntry *provider =
        target.kind == Kind::free ? ProviderCatalog::entry(target.provider) : nullptr;
    if (provider && provider->mayLogRequests)
        for (ChatMessage &message : messages)
            if (!message.openContent.isEmpty())
                message.content = message.openContent;
    return messages;
}

/// What the user hears of one answer while it is written.
class Speech {
public:
    explicit Speech(const TextHandler &onSentence)
        : onSentence_(onSentence) {}

    void add(const QString &text) {
        hasText_ = true;
        speak(stream_.feed(text));
    }
    /// Some programs give their answer only as a whole.
    void end(const QString &answer) {
        if (!hasText_)
            add(answer);
        speak(stream_.end());
    }
    bool hasBegun() const { return onSentence_ && stream_.hasGivenSentences(); }
    const QString &text() const { return stream_.text(); }

private:
    void speak(const QStringList &sentences) const {
        if (onSentence_)
            std::ranges::for_each(sentences, std::cref(onSentence_));
    }

    const TextHandler &onSentence_;
    AnswerStream stream_;
    bool hasText_ = false;
};

/// The text of a reply, if it is a whole answer. Its last sentence is spoken only then.
std::expected<QString, UpperError> wholeAnswer(const UpperResult &reply, Speech &speech,
                                               const UpperRequest &request) {
    if (!reply)
        return std::unexpected(reply.error());
    if (reply->isCutOff)
        return upperFailure(UpperError::Kind::failed, "the answer is cut off");
    speech.end(reply->text);
    const QString text = speech.text();
    const bool isEnough =
        speech.hasBegun() || !request.needsNoSpeech || request.needsNoSpeech(text);
    if (text.trimmed().isEmpty() || !isEnough)
        return upperFailure(UpperError::Kind::failed, "empty answer");
    return text;
}

} // namespace

ChainRunner::ChainRunner(OnlineServices services, BrainHealth &health, const QString &ledgerPath)
    : services_(std::move(services))
    , health_(health)
    , ledgerPath_(ledgerPath)
    , ledger_(TokenLedger::load(ledgerPath)) {}

QList<BrainTarget> ChainRunner::chain(Lane lane, Privacy privacy, bool bestFirst) const {
    const QDateTime now = services_.clock.now();
    return BrainChain::targets(
        {lane, services_.settings.brainMode(), resilience_.lastGood(lane), privacy, bestFirst},
        health_.availability(false),
        [&](const BrainTarget &target) { return resilience_.isUsable(target, now, ledger_); });
}

Task<std::optional<UpperAnswer>> ChainRunner::run(UpperRequest request) {
    for (const BrainTarget &target : chain(request.lane, request.privacy, request.bestFirst)) {
        const std::unique_ptr<UpperBackend> brain = backend(target);
        if (!brain)
            continue;
        tellOutgoing(request, target);

        Speech speech(request.onSentence);
        const milliseconds start = services_.clock.uptime();
        const auto inTime = co_await withTimeLimit(
            services_.clock, request.timeout.value_or(usualTimeout(request.lane)),
            brain->run(request.system, messagesFor(target, request.messages), request.maxTokens,
                       [&speech](const QString &text) { speech.add(text); }));
        const UpperResult reply = inTime.value_or(upperFailure(UpperError::Kind::timeout, {}));
        const auto answer = wholeAnswer(reply, speech, request);
        if (reply) // also one that is of no use has cost its tokens
            recordUsage(request, target, *reply);
        if (answer) {
            qCInfo(upperLog) << "upper" << laneName(request.lane) << "→" << target.key() << "in"
                             << (services_.clock.uptime() - start).count() << "ms";
            resilience_.succeeded(target, request.lane);
            lastServed_ = target;
            co_return UpperAnswer{*answer, target};
        }
        qCWarning(upperLog) << "upper" << laneName(request.lane) << "✗" << target.key()
                            << enumName(answer.error().kind) << answer.error().status;
        learn(answer.error(), target);
        if (speech.hasBegun())
            break;
    }
    co_return std::nullopt;
}

std::unique_ptr<UpperBackend> ChainRunner::backend(const BrainTarget &target) const {
    const Language language = services_.settings.language();
    switch (target.kind) {
    case Kind::claude:
        return std::make_unique<ClaudeBackend>(target.model, language);
    case Kind::codex:
        return std::make_unique<CodexBackend>(target.model, target.effort, language);
    case Kind::free:
        if (const ProviderEntry *entry = ProviderCatalog::entry(target.provider))
            if (const auto credential =
                    ProviderCredential::from(*entry, services_.storedKey(entry->id)))
                return std::make_unique<OpenAIBackend>(services_.http, entry->id, target.model,
                                                       *credential);
        return nullptr;
    case Kind::cli:
        if (const CLIBrainSpec *spec = CLIBrains::spec(target.provider))
            return std::make_unique<CLIBrainBackend>(*spec, target.model, language);
        return nullptr;
    case Kind::local:
        return nullptr;
    }
}

void ChainRunner::tellOutgoing(const UpperRequest &request, const BrainTarget &target) const {
    qsizetype bytes = charactersOf(request);
    for (const ChatMessage &message : request.messages)
        for (const QString &image : message.images)
            bytes += image.size() * 3 / 4;
    const QString time =
        QLocale::system().toString(services_.clock.now().time(), QLocale::ShortFormat);
    if (const auto call = onOutgoing)
        call(QString("%1 · %2 · %3 · %4 KB")
                 .arg(time, laneName(request.lane), target.key(),
                      QString::number(std::max<qsizetype>(bytes / 1024, 1))));
    if (const auto call = onTarget)
        call(target);
}

void ChainRunner::learn(const UpperError &error, const BrainTarget &target) {
    if (error.kind == UpperError::Kind::blocked) {
        if (target.kind == Kind::claude)
            health_.setStatus(target, {State::blocked, error.message});
        else if (target.kind == Kind::cli)
            health_.setStatus(target, {State::signedOut});
        return;
    }
    resilience_.failed(target, error.status, error.retryAfter, services_.clock.now());
    if (resilience_.hasBadKey(target))
        health_.setStatus(target, {State::invalidKey});
}

void ChainRunner::recordUsage(const UpperRequest &request, const BrainTarget &target,
                              const UpperReply &reply) {
    ledger_.record(target, reply.usage, charactersOf(request), reply.text.size(),
                   services_.clock.now().date());
    ledger_.save(ledgerPath_);
}

} // namespace vebo
