#pragma once

#include "assistant/assistant.h"
#include "developer/developer_hooks.h"
#include "developer/frame_rate_probe.h"
#include "developer/pet_preview.h"
#include "model/app_model.h"
#include "platform/motion_preference.h"
#include "platform/only_instance.h"
#include "platform/presence.h"
#include "platform/press_watch.h"
#include "platform/screen_lock.h"
#include "platform/screens.h"
#include "ui/answers/details_window.h"
#include "ui/buddy/buddy_panels.h"
#include "ui/panel/notch_window.h"
#include "ui/pet/pet_stage_controller.h"
#include "ui/pet/pet_stage_window.h"

namespace vebo {

/// Owns all that lives as long as the program, in the order in which the parts need each other.
class Application : public QObject {
    Q_OBJECT

public:
    Application();

    /// The whole program.
    static int run(int argc, char **argv);

private:
    /// What can wait until the notch is on the screen.
    void finishStart();
    void startPet();
    void carryOut(OnlyInstance::Wish wish);
    void followLaunchAtLogin();
    Task<> sayWhatIsMissing();

    SystemClock clock_;
    AppModel model_{clock_};
    NotchWindow notch_{model_};
    Screens screens_;
    std::shared_ptr<void> pressWatch_; ///< while the notch is open
    std::optional<ScreenLock> screenLock_;
    Overlays overlays_{*notch_.engine()};
    DetailsWindow details_{overlays_, model_};
    PetSignals petSignals_;
    std::unique_ptr<Presence> presence_;
    std::optional<MotionPreference> motion_;
    std::optional<PetStageController> pet_;
    std::optional<PetStageWindow> petWindow_;
    std::optional<PetPreview> petPreview_;
    std::optional<Assistant> assistant_;
    std::optional<BuddyPanels> buddyPanels_;
    TaskSlot demoTour_;
    std::optional<FrameRateProbe> frameRateProbe_;
    std::optional<DeveloperHooks> developerHooks_;
    TaskSlot missing_;
};

} // namespace vebo
