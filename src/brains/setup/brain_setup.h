#pragma once

#include <QObject>

#include "brains/setup/guided_setup.h"
#include "model/setup_actions.h"

namespace vebo {

struct CLIBrainSpec;

/// The front of all that gives Vebo its brains: keys of online providers, command-line programs,
/// and the model on this computer.
class BrainSetup : public QObject, public SetupActions {
public:
    explicit BrainSetup(SetupTools tools);

    void openProviderSignup(const QString &provider) override;
    void pasteProviderKey(const QString &provider) override;
    void removeProviderKey(const QString &provider) override { connections_.remove(provider); }

    void startProviderSetup() override { guided_.start(); }
    void skipProviderSetup() override { guided_.skip(); }
    void stopProviderSetup() override { guided_.stop(); }
    void reopenProviderSignup() override { guided_.openKeyPage(); }
    void runAccountStep(int index) override { guided_.runAccountStep(index); }

    void installCLI(const QString &program) override;

    void pullBrainModel() override;
    void recheckBrain() override;
    void downloadOllama() override;

    /// Asks anew how all brains but the local one are.
    void recheckBrains();

private:
    Task<> signIn(const CLIBrainSpec *program);
    Task<> pull();

    SetupTools tools_;
    ProviderConnections connections_{tools_};
    GuidedSetup guided_{tools_, connections_};
    TaskSlot signingIn_, pulling_, rechecking_;
    TaskGroup tasks_;
};

} // namespace vebo
