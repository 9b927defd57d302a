#pragma once

#include <QObject>

#include "base/task.h"
#include "model/settings_actions.h"

namespace vebo {

struct Services;

/// Takes the wishes of the settings' pages and of the first steps to the services.
class SettingsControl : public QObject, public SettingsActions {
public:
    explicit SettingsControl(Services &services);

    /// Shows the first steps, unless the user has been through them.
    void start();

    void setOnboardingStep(int step) override;
    void finishOnboarding() override;
    void restartOnboarding() override;
    void onboardingDemo() override;
    void previewVoice(const QString &name) override;
    void openSpokenContentSettings() override;
    void forgetFact(const QUuid &id) override;
    void forgetAllFacts() override;
    void setStealth(bool on) override;
    bool checksForUpdates() const override;
    void downloadUpdate() override;
    void quit() override;

private:
    void resumeOnboarding();
    Task<> openAccessibility();

    Services &services_;
    TaskGroup tasks_;
};

} // namespace vebo
