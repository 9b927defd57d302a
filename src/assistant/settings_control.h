#pragma once

#include <QCoreApplication>

#include "assistant/services.h"
#include "model/settings_actions.h"

namespace vebo {

/// Takes the wishes of the settings' pages and of the first steps to the services.
class SettingsControl : public QObject, public SettingsActions {
public:
    explicit SettingsControl(Services &services);

    /// Shows the first steps, unless the user has been through them.
    void start();

    void setOnboardingStep(int step) override;
    void finishOnboarding() override;
    void restartOnboarding() override;
    void onboardingDemo() override { services_.guide.onboardingDemo(); }
    void previewVoice(const QString &name) override;
    void openSpokenContentSettings() override { tasks_.start(openAccessibility()); }
    void forgetFact(const QUuid &id) override { services_.memory.remove(id); }
    void forgetAllFacts() override { services_.memory.removeAll(); }
    void setStealth(bool on) override { services_.stealth.setStealth(on); }
    bool checksForUpdates() const override { return services_.updates.hasFeed(); }
    void downloadUpdate() override { tasks_.start(services_.updates.downloadUpdate()); }
    void quit() override { QCoreApplication::quit(); }

private:
    void resumeOnboarding();
    Task<> openAccessibility();

    Services &services_;
    TaskGroup tasks_;
};

} // namespace vebo
