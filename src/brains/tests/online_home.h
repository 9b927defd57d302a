#pragma once

#include <QTemporaryDir>

#include "brains/online/brain_health.h"
#include "brains/online/provider_http.h"
#include "brains/online/upper_brain.h"
#include "model/providers/provider_catalog.h"
#include "model/settings.h"
#include "testing/fake_provider.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

namespace vebo {

/// A user with online brains, all played by one stand-in.
struct OnlineHome {
    QTemporaryDir folder;
    Settings settings{folder.filePath("settings.json")};
    FakeProvider provider;
    ProviderHttp http{provider.address()};
    ManualClock clock;
    QMap<QString, QString> keys;
    OnlineServices services{settings, clock, http,
                            [this](const QString &id) { return keys.value(id); }};
    BrainHealth health{services};
    ConversationHistory history{6};
    UpperBrain brain{services, history, health, folder.filePath("token-ledger.json")};
    ChainRunner &runner = brain.runner();

    /// A provider with one model that is known to work.
    void connectProvider(const QString &id, const QString &model) {
        keys[id] = "k";
        StringLists models = settings.freeModels();
        models[id] = {model};
        settings.setFreeModels(models);
        health.setStatus({BrainTarget::Kind::free, id}, {BrainStatus::State::ready});
    }

    void setManners(const QString &id, const QStringList &manners) {
        provider.setManners(QUrl(ProviderCatalog::entry(id)->baseURL).host(), manners);
    }
};

} // namespace vebo
