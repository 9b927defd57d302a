#pragma once

#include "brains/online/brain_resilience.h"
#include "brains/online/online_services.h"
#include "brains/online/token_ledger.h"
#include "brains/online/upper_backend.h"
#include "brains/tool_brain.h"
#include "model/brain.h"

namespace vebo {

class BrainHealth;

/// A request to the online brains.
struct UpperRequest {
    Lane lane = Lane::quick;
    QString system;
    QList<ChatMessage> messages; ///< the last one is to be answered
    QString read;                ///< in them, which an answer may quote
    int maxTokens = 350;
    TextHandler onSentence; ///< gets each sentence to speak as soon as it is written
    bool bestFirst = false; ///< Claude and Codex are asked before all others
    /// How long each brain may be silent; absent: as long as suits the lane.
    std::optional<milliseconds> timeout;
    bool mayBeginLate = false; ///< also a free one, where others have been silent
    Privacy privacy = Privacy::anybody;
    /// Whether a text that nothing was spoken of is an answer all the same. Absent: any is.
    std::function<bool(const QString &)> isAnswer;
};

struct UpperAnswer {
    QString text; ///< with the actions at its end, without the model's thinking
    BrainTarget target;
    AnswerEnd end = AnswerEnd::whole; ///< else it is what the user has heard
};

/// Asks one online brain after the other until one answers, and remembers how each did.
class ChainRunner {
public:
    ChainRunner(OnlineServices services, BrainHealth &health, const QString &ledgerPath);

    /// A line about each request, for the user.
    std::function<void(const QString &)> onOutgoing = [](const QString &) {};
    /// Who is asked now.
    std::function<void(const BrainTarget &)> onTarget = [](const BrainTarget &) {};

    /// Nothing when nobody answers. When an answer ends too early after a sentence was spoken,
    /// nobody else is asked: two halves of different answers help no one.
    Task<std::optional<UpperAnswer>> run(UpperRequest request);

    QList<BrainTarget> chain(Lane lane, Privacy privacy, bool bestFirst = false) const;
    /// How long all that could answer go on resting; nothing when there are none.
    std::optional<milliseconds> shortestRest(Lane lane, Privacy privacy) const;
    /// Null when the target's provider is unknown, or its key of no use.
    UpperBackend backend(const BrainTarget &target) const;

    const std::optional<BrainTarget> &lastServed() const { return lastServed_; }
    /// The last request had no answer, and somebody said something against it.
    bool wasRefused() const { return wasRefused_; }
    const TokenLedger &ledger() const { return ledger_; }
    void keyChanged(const QString &provider) { resilience_.keyChanged(provider); }

private:
    bool mayBeAsked(const BrainTarget &target) const;
    Task<UpperResult> ask(const UpperBackend &brain, const UpperRequest &request,
                          const BrainTarget &target, const TextHandler &onText);
    void tellOutgoing(const UpperRequest &request, const BrainTarget &target) const;
    void learn(const UpperError &error, const BrainTarget &target, const UpperRequest &request);
    void recordUsage(const UpperRequest &request, const BrainTarget &target,
                     const UpperReply &reply);

    OnlineServices services_;
    BrainHealth &health_;
    QString ledgerPath_;
    TokenLedger ledger_;
    BrainResilience resilience_;
    std::optional<BrainTarget> lastServed_;
    bool wasRefused_ = false;
};

} // namespace vebo
