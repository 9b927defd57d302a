/*
 * Asks the brains of a chain one after the other until one gives a usable answer, and hands out
 * its sentences as they arrive. The chain comes from the settings, the health statuses and the
 * remembered failures, and each outcome flows back into these and the token ledger, so that the
 * next request and the rest of this one profit. Once a sentence has been handed out, the request
 * stays with that brain, even if it breaks off. The local model isn't served here.
 */
#include "brains/online/chain_runner.h"

#include <QLocale>

#include "base/case_table.h"
#include "base/log.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "brains/answer_stream.h"
#include "brains/model_answer.h"
#include "brains/online/brain_chain.h"
#include "brains/online/brain_health.h"
#include "model/providers/cli_brains.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"

namespace vebo {

namespace {

using Kind = BrainTarget::Kind;
using State = BrainStatus::State;

// This holds even while text keeps coming, when the limit on silence would never strike.
constexpr milliseconds longestAnswer = 5min;

/// How long a provider may take to begin its answer, where so many others have just been silent.
milliseconds longestBeginning(qsizetype silentProviders) {
    // The more providers have just been silent, the likelier it is the network, so less time is
    // spent on each: 20 s, then 4 s, then 2 s.
    return silentProviders == 0 ? 20s : silentProviders == 1 ? 4s : 2s;
}

/// How long a brain may think without a sign.
constexpr CaseTable<Lane, milliseconds> usualSilence({
    {Lane::quick, 10s},
    {Lane::vision, 40s},
    {Lane::think, 60s},
    {Lane::longText, 60s},
});

qsizetype charactersOf(const UpperRequest &request) {
    qsizetype count = request.system.size();
    for (const ChatMessage &message : request.messages)
        count += message.content.size();
    return count;
}

/// What the provider may learn of the conversation.
QList<ChatMessage> messagesFor(const BrainTarget &target, QList<ChatMessage> messages) {
    // Works on its own copy of the messages, so the next target in the chain can still get the
    // full content.
    const ProviderEntry *provider =
        target.kind == Kind::free ? ProviderCatalog::entry(target.provider) : nullptr;
    if (provider && provider->mayLogRequests)
        for (ChatMessage &message : messages)
            if (!message.openContent.isEmpty())
                message.content = message.openContent;
    return messages;
}

/// The words themselves: what else a request holds changes with the time.
QString questionOf(const UpperRequest &request) {
    // Takes what follows the last blank line: "It is 9:00\n\nWhat's new?" gives "What's new?".
    // With the changing parts left in, a repeated question would look like a new one to
    // BrainResilience::failed().
    return request.messages.isEmpty() ? QString()
                                      : request.messages.last().content.section("\n\n", -1);
}

} // namespace

ChainRunner::ChainRunner(OnlineServices services, BrainHealth &health, const QString &ledgerPath)
    : services_(std::move(services))
    , health_(health)
    , ledgerPath_(ledgerPath)
    , ledger_(VeboFiles::loadAs<TokenLedger>(ledgerPath)) {}

QList<BrainTarget> ChainRunner::chain(Lane lane, Privacy privacy, bool bestFirst) const {
    // Taken once, so that all targets are judged by the same moment.
    const QDateTime now = services_.clock.now();
    QList<BrainTarget> targets = BrainChain::targets(
        {lane, services_.settings.brainMode(), resilience_.lastGood(lane), privacy, bestFirst},
        health_.availability(false),
        [&](const BrainTarget &target) { return resilience_.isUsable(target, now, ledger_); });
    const auto isSilent = [&](const BrainTarget &target) {
        return resilience_.isSilent(target, now);
    };
    // True for an empty list as well, which then stays empty. If all are silent, a single attempt
    // is enough to learn whether the network is back.
    if (std::ranges::all_of(targets, isSilent))
        return targets.mid(0, 1); // the network may be back
    targets.removeIf(isSilent);
    return targets;
}

std::optional<milliseconds> ChainRunner::shortestRest(Lane lane, Privacy privacy) const {
    const QDateTime now = services_.clock.now();
    std::optional<milliseconds> shortest;
    // Only bad keys are filtered out, so resting targets stay in and their time can be measured.
    // The mode is left at its default, as the order doesn't matter for a minimum.
    for (const BrainTarget &target :
         BrainChain::targets({.lane = lane, .privacy = privacy}, health_.availability(false),
                             [&](const BrainTarget &one) { return !resilience_.hasBadKey(one); })) {
        // A rest that is over counts as 0. With rests of 30 s and 5 s the result is 5 s; it is
        // empty only when there is no target at all.
        const milliseconds rest(std::max<qint64>(now.msecsTo(resilience_.restsUntil(target)), 0));
        shortest = std::min(shortest.value_or(rest), rest);
    }
    return shortest;
}

bool ChainRunner::mayBeAsked(const BrainTarget &target) const {
    const QDateTime now = services_.clock.now();
    return resilience_.isUsable(target, now, ledger_) && !resilience_.isSilent(target, now);
}

Task<std::optional<UpperAnswer>> ChainRunner::run(UpperRequest request) {
    wasRefused_ = false;
    const QList<BrainTarget> targets = chain(request.lane, request.privacy, request.bestFirst);
    for (const BrainTarget &target : targets) {
        // What the ones before it have met may concern it, too.
        if (target != targets.first() && !mayBeAsked(target))
            continue;
        const UpperBackend brain = backend(target);
        // There may be no key any more, for instance. Nothing is sent, so nothing is held against
        // the target.
        if (!brain)
            continue;
        tellOutgoing(request, target);

        // A new stream for each target, so that text from a failed one doesn't mix with the next
        // answer.
        AnswerStream stream(request.read);
        const auto speak = [&](const QStringList &sentences) {
            if (request.onSentence)
                std::ranges::for_each(sentences, std::cref(request.onSentence));
        };
        // From then on no other brain may take over, or the listener would hear two beginnings.
        const auto hasBegun = [&] { return request.onSentence && !stream.spoken().isEmpty(); };
        const milliseconds start = services_.clock.uptime();
        const UpperResult reply = co_await ask(
            brain, request, target, [&](const QString &piece) { speak(stream.feed(piece)); });
        if (reply) // also one that is of no use has cost its tokens
            recordUsage(request, target, *reply);
        const bool isTooLong = reply && reply->isCutOff;
        // A cut-off answer of which nothing has been spoken is held back, as another brain may
        // still give a whole one.
        if (reply && (!isTooLong || hasBegun() || !request.onSentence))
            speak(stream.end());
        const QString &text = stream.text();
        // What is longer than its budget by far was written by a model that has lost its way.
        const bool isReadable = !isTooLong || hasBegun() ||
                                (text.size() >= ModelAnswer::shortestPart &&
                                 text.size() < AnswerStream::longest(request.maxTokens) / 2);
        // The request's own test comes too late for an answer that is already being spoken.
        const bool isEnough = hasBegun() || !request.isAnswer || request.isAnswer(text);
        if (reply && !text.trimmed().isEmpty() && isEnough && isReadable) {
            qCInfo(upperLog) << "upper" << laneName(request.lane) << "→" << target.key() << "in"
                             << (services_.clock.uptime() - start).count() << "ms";
            resilience_.succeeded(target, request.lane);
            lastServed_ = target;
            wasRefused_ = false;
            co_return UpperAnswer{text, target, isTooLong ? AnswerEnd::tooLong : AnswerEnd::whole};
        }
        // A reply without use is treated as a failure too, so that learn() hears of it.
        const UpperError error = reply ? UpperError{.message = "no whole answer"} : reply.error();
        qCWarning(upperLog) << "upper" << laneName(request.lane) << "✗" << target.key()
                            << enumName(error.kind) << error.status;
        learn(error, target, request);
        // One refusal is remembered through all later targets, until one of them succeeds or a new
        // run starts.
        wasRefused_ |= error.status == 400 || error.status == 403 || error.status == 422;
        // What has been spoken can't be taken back, so the part heard so far is the answer.
        if (hasBegun())
            co_return UpperAnswer{stream.spoken(), target, AnswerEnd::brokenOff};
    }
    co_return std::nullopt;
}

/// Waits for as long as there are signs of life.
Task<UpperResult> ChainRunner::ask(const UpperBackend &brain, const UpperRequest &request,
                                   const BrainTarget &target, const TextHandler &onText) {
    // The reply, the limit on silence and the limit on the whole answer all complete this, and the
    // first to do so decides the result.
    const Completion<UpperResult> end;
    const auto giveUpAfter = [&](milliseconds time) {
        return services_.clock.after(
            time, [end] { end.complete(upperFailure(UpperError::Kind::silent, {})); });
    };
    const milliseconds limit = request.timeout.value_or(usualSilence[request.lane]);
    // In the thinking lane a free provider has 20 s to begin instead of 60; after one silent
    // provider it has 4 s. Other kinds, and requests that may begin late, get the lane's full
    // limit.
    const milliseconds beginning =
        target.kind == Kind::free && !request.mayBeginLate
            ? std::min(limit, longestBeginning(resilience_.silentProviders()))
            : limit;
    const DelayedCall last = giveUpAfter(longestAnswer);
    DelayedCall silence = giveUpAfter(beginning);
    // Declared after `silence`, which its handler changes, so that it is destroyed first and can't
    // touch a timer that is gone.
    const TaskSlot asking(complete(end, brain(request.system, messagesFor(target, request.messages),
                                              request.maxTokens, [&](const QString &text) {
                                                  // Each piece of text starts the wait anew, now with
                                                  // the full limit instead of the shorter one for the
                                                  // beginning.
                                                  silence = giveUpAfter(limit);
                                                  onText(text);
                                              })));
    co_return co_await end;
}

// An empty result means that the target can't be asked, and run() goes on to the next.
UpperBackend ChainRunner::backend(const BrainTarget &target) const {
    const Language language = services_.settings.language();
    switch (target.kind) {
    case Kind::claude:
        return claudeBackend(target.model, language);
    case Kind::codex:
        return codexBackend(target.model, target.effort, language);
    case Kind::free:
        // The key is read for each request, so a new one counts from the next request on.
        if (const ProviderEntry *entry = ProviderCatalog::entry(target.provider))
            if (const auto credential =
                    ProviderCredential::from(*entry, services_.storedKey(entry->id)))
                return openAIBackend(services_.http, entry->id, target.model, *credential);
        return nullptr;
    case Kind::cli:
        if (const CLIBrainSpec *spec = CLIBrains::spec(target.provider))
            return cliBackend(*spec, target.model, language);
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
    // Small requests are shown as 1 KB rather than 0.
    onOutgoing(QString("%1 · %2 · %3 · %4 KB")
                   .arg(time, laneName(request.lane), target.key(),
                        QString::number(std::max<qsizetype>(bytes / 1024, 1))));
    onTarget(target);
}

void ChainRunner::learn(const UpperError &error, const BrainTarget &target,
                        const UpperRequest &request) {
    // A blocked program is a matter of its login, not of a passing failure, so it goes to the
    // health statuses and brings no rest.
    if (error.kind == UpperError::Kind::blocked) {
        if (target.kind == Kind::claude)
            health_.setStatus(target, error.status == 401
                                          ? BrainStatus{State::signedOut}
                                          : BrainStatus{State::blocked, error.message});
        else if (target.kind == Kind::cli)
            health_.setStatus(target, {State::signedOut});
        return;
    }
    resilience_.failed(target, error, questionOf(request), services_.clock.now());
    // Must come after failed(), which decides whether the key is bad. The status then keeps the
    // provider out of later chains, also across refreshes.
    if (resilience_.hasBadKey(target))
        health_.setStatus(target, {State::invalidKey});
}

void ChainRunner::recordUsage(const UpperRequest &request, const BrainTarget &target,
                              const UpperReply &reply) {
    // Counted for the current day, against which isUsable() checks the quotas. Saving after every
    // reply lets the counts outlast the program.
    ledger_.record(target, reply.usage, charactersOf(request), reply.text.size(),
                   services_.clock.now().date());
    // A failure is logged there; the counts stay in memory for the next time.
    (void)VeboFiles::save(ledger_, ledgerPath_);
}

} // namespace vebo
