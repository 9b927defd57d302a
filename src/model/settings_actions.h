#pragma once

#include <QString>
#include <QUuid>

namespace vebo {

/// The steps of the first launch, as `SetupState::onboardingStep` counts them.
enum class OnboardingStep { welcome, permissions, localBrain, onlineBrains, tryIt };

/// What the pages of the settings and of the first launch ask for, beyond writing a setting.
class SettingsActions {
public:
    virtual ~SettingsActions() = default;

    /// Goes to that step, or the nearest that there is, and looks anew at what it shows.
    virtual void setOnboardingStep(int step) = 0;
    virtual void finishOnboarding() = 0;
    virtual void restartOnboarding() = 0;
    /// The buddy shows what it can do on the screen.
    virtual void onboardingDemo() = 0;

    virtual void previewVoice(const QString &name) = 0;
    virtual void openSpokenContentSettings() = 0;

    virtual void forgetFact(const QUuid &id) = 0;
    virtual void forgetAllFacts() = 0;

    virtual void setStealth(bool on) = 0;

    virtual bool checksForUpdates() const = 0;
    virtual void downloadUpdate() = 0;

    virtual void quit() = 0;
};

} // namespace vebo
