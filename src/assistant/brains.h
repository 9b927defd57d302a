#pragma once

#include "brains/local/local_brain.h"
#include "brains/online/brain_health.h"
#include "brains/online/provider_http.h"
#include "brains/online/upper_brain.h"
#include "brains/router/vebo_brain.h"
#include "model/app_model.h"
#include "platform/keychain_store.h"

namespace vebo {

/// The brains that answer, kept ready, and what the notch shows of them.
class Brains : public QObject {
public:
    /// Where the brains and the keys of online ones are.
    struct Places {
        std::unique_ptr<KeychainStore> keys;
        QUrl modelServer = OllamaClient::usualAddress();
        /// A stand-in for all online providers.
        QString providers = qEnvironmentVariable("VEBO_PROVIDERS");
    };
    Brains(Clock &clock, AppModel &model, Places places);
    ~Brains() override;

    void start();
    /// What the user asked to remember, as a part of every prompt.
    void setFacts(const QString &facts);

private:
    Clock &clock_;
    AppModel &model_;
    Places places_;
    ProviderHttp http_;
    OnlineServices services_;
    BrainHealth health_;
    OnDeviceModel systemModel_;

public:
    VeboBrain system; ///< the system's own model, where there is one
    LocalBrain local;
    UpperBrain upper;

private:
    Task<> loadKeys();
    void prepareLocal();
    void warmLocal();
    QString projects() const;
    void showRows();

    TaskSlot preparing_;
    TaskGroup tasks_;
};

} // namespace vebo
