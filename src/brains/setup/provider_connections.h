#pragma once

#include <map>

#include "base/clock.h"
#include "brains/online/online_services.h"
#include "model/providers/provider_entry.h"

namespace vebo {

class BrainHealth;
class ChainRunner;
class KeychainStore;
class LocalBrain;
class SkillIO;
struct Desktop;

/// What the setting up of brains works with.
struct SetupTools {
    SkillIO &io;
    Desktop &desktop;
    OnlineServices online;
    KeychainStore &keys;
    BrainHealth &health;
    ChainRunner &runner;
    LocalBrain &local;
    /// Looks for the local model anew.
    std::function<Task<>()> checkLocal;
    /// Has the screen guide lead the user to a goal.
    std::function<void(const QString &goal)> walkthrough;
    std::function<void()> endWalkthrough;

    /// Opens a web page. Where that fails, the user gets its address to read.
    Task<> openPage(QString address) const;
    void showError(const QString &text, milliseconds duration) const;
};

/// The one place where a copied text becomes a provider that answers. Whatever comes of it stands
/// in the provider's note, which never holds the key.
class ProviderConnections {
public:
    explicit ProviderConnections(const SetupTools &tools)
        : tools_(tools) {}

    enum class Outcome {
        connected,
        needsAccountID, ///< the key is a token, whose account could not be found
        needsAction,    ///< the key is good, but the provider wants something done first
        failed,
    };

    /// Tests the key and keeps it if it works, also when nobody waits for that any longer.
    Task<Outcome> connect(ProviderEntry provider, QString key);
    /// After `needsAction`: tests again and again while it stays so, for about ten minutes.
    Task<Outcome> connectWhenReady(ProviderEntry provider, QString key);

    void paste(const ProviderEntry &provider);
    void remove(const QString &provider);

    /// By its form, or because it is stored, the text is the key of somebody else.
    bool belongsToAnother(const QString &text, const ProviderEntry &provider) const;
    static QString notAKeyLine(const ProviderEntry &provider);

private:
    Task<> connectCopied(ProviderEntry provider);
    Task<Outcome> testAndStore(ProviderEntry provider, QString key);
    Task<> forget(QString provider);
    /// Without models the provider has no key.
    void enable(const QString &provider, const std::optional<QStringList> &models);
    void setNote(const QString &provider, const QString &note);

    const SetupTools &tools_;
    TaskGroup attempts_;
    std::map<QString, TaskSlot> wishes_; ///< the user's last one for each provider
};

} // namespace vebo
