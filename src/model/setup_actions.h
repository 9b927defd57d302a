#pragma once

#include <QString>

namespace vebo {

/// What the pages ask for to give Vebo its brains. Providers and programs go by their identifiers.
class SetupActions {
public:
    virtual ~SetupActions() = default;

    // One online provider

    /// Opens the page where the user makes a key.
    virtual void openProviderSignup(const QString &provider) = 0;
    /// Tests what is on the clipboard and keeps it if it works; the provider's note tells.
    virtual void pasteProviderKey(const QString &provider) = 0;
    virtual void removeProviderKey(const QString &provider) = 0;

    // All of them, one after the other

    virtual void startProviderSetup() = 0;
    virtual void skipProviderSetup() = 0;
    virtual void stopProviderSetup() = 0;
    virtual void reopenProviderSignup() = 0;
    virtual void runAccountStep(int index) = 0;

    /// Leads the user to install a command-line brain, or to sign in to it.
    virtual void installCLI(const QString &program) = 0;

    // The model on this computer

    virtual void pullBrainModel() = 0;
    virtual void recheckBrain() = 0;
    /// Opens the page from which the user installs the model server.
    virtual void downloadOllama() = 0;
};

} // namespace vebo
