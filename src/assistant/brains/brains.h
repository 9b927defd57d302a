#pragma once

#include "assistant/brains/any_brain.h"
#include "base/task.h"
#include "base/task_queue.h"
#include "brains/local/local_brain.h"
#include "brains/local/ollama_client.h"
#include "brains/online/brain_health.h"
#include "brains/online/online_services.h"
#include "brains/online/provider_http.h"
#include "brains/online/upper_brain.h"
#include "brains/router/brain_memory.h"
#include "platform/keychain_store.h"

namespace vebo {

class AppModel;
class Clock;

/// The brains that answer, kept ready, and what the notch shows of them.
class Brains : public QObject {
public:
    /// Where the brains are found, and the keys of the online ones.
    struct Places {
        std::unique_ptr<KeychainStore> keys;
        QUrl modelServer = OllamaClient::usualAddress();
        /// A stand-in for all online providers.
        QString providers = qEnvironmentVariable("VEBO_PROVIDERS");
    };
    Brains(Clock &clock, AppModel &model, Places places);
    ~Brains() override;

    void start();
    BrainHealth &health() { return health_; }
    const OnlineServices &online() const { return services_; }
    KeychainStore &keys() { return *places_.keys; }
    /// What the user asked to remember, whenever that changes: see ToolBrain.
    void setFacts(const ToolBrain::Facts &facts);
    /// They may hold what the user has just had forgotten.
    void forgetConversation() { conversation_.clear(); }
    /// The user's projects, as a part of every prompt.
    QString projects() const;
    const BrainMemory &memory() const { return memory_; }
    void focus(const std::optional<QString> &project, std::optional<AITarget> agent = {});
    /// "Try again" is about that question.
    void noteUnanswered(const QString &question);

    /// The coding agents, but for those that are known not to be signed in. Those that have failed
    /// as brains come last.
    QList<AITarget> signedInAgents() const;

    /// Looks for the local model anew, or waits for the look that is under way.
    Task<> checkLocal();
    /// The same, unless it is ready.
    Task<> needLocal();
    /// What is missing and how to get it, for the user.
    QString whyNoLocalAnswer() const;
    /// None did; where none ever has since the start, also where to get one that will.
    QString whyNoOnlineAnswer();
    static QString noUpperBrainLine();
    static QString noPrivateBrainLine();
    static QString noAnswerLine();
    /// When to try again with a picture that may be seen by these.
    QString noSeeingBrainLine(Privacy privacy);

private:
    Clock &clock_;
    AppModel &model_;
    Places places_;
    ProviderHttp http_;
    OnlineServices services_;
    BrainHealth health_;

    ConversationHistory conversation_{8};

public:
    LocalBrain local;
    UpperBrain upper;
    AnyBrain any{clock_, *this}; ///< for single questions

private:
    BrainMemory memory_;

    Task<> loadKeys();
    void prepareLocal() { preparing_.start(preparation()); }
    Task<> preparation();
    void warmLocal() { tasks_.start(local.warm(projects())); }
    void showRows();

    TaskQueue preparations_; ///< checks wait behind the one that runs
    TaskSlot preparing_;
    TaskGroup tasks_;
};

} // namespace vebo
