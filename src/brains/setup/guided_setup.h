#pragma once

#include "brains/online/provider_credential.h"
#include "brains/setup/provider_connections.h"
#include "model/providers/setup_card.h"
#include "platform/text_bridge.h"

namespace vebo {

/// Goes through the providers that lack a key: opens each one's page, waits until the user copies
/// the key there, and connects it.
class GuidedSetup {
public:
    GuidedSetup(const SetupTools &tools, ProviderConnections &connections)
        : tools_(tools)
        , connections_(connections) {}

    void start();
    void skip();
    void stop();
    void openKeyPage();
    void runAccountStep(int index);

private:
    bool isConnected(const ProviderEntry &provider) const;
    void next();
    void finish();

    void watchClipboard();
    void pauseWatch();
    Task<> takeCopy();
    std::optional<ProviderEntry> ownerOf(const QString &text) const;
    Task<> connect(ProviderEntry provider, QString key);
    void offerAccountSteps(const ProviderEntry &provider);
    void endWalkthrough();

    void showStatus(const QString &text, SetupCard::State state);
    void showNote(const ProviderEntry &provider, SetupCard::State state);

    const SetupTools &tools_;
    ProviderConnections &connections_;
    QList<ProviderEntry> all_;   ///< of this run
    QList<ProviderEntry> queue_; ///< still to come; the first is on the card

    // All that follows ends with the card.
    AccountTokenPair pair_;
    QString unsure_; ///< a copied text of which the user has been asked whether it is the key
    milliseconds skipAt_ = 0ms;
    DelayedCall skipping_;
    DelayedCall walkthrough_; ///< kept once it has begun
    std::unique_ptr<TextBridge::CopyWatch> copies_;
    TaskSlot reading_, connecting_;

    TaskGroup pages_;
};

} // namespace vebo
