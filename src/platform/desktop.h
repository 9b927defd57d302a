#pragma once

#include <memory>

#include "base/clock.h"
#include "platform/applications.h"
#include "platform/devices.h"
#include "platform/keyboard.h"
#include "platform/music_programs.h"
#include "platform/output_volume.h"
#include "platform/playback.h"
#include "platform/session.h"
#include "platform/text_bridge.h"
#include "platform/windows.h"

namespace vebo {

class Accessibility;
class InputWatch;
class Mouse;
class ScreenCapture;
class TextRecognizer;

/// What Vebo can do to the user's computer. Where a service is missing, its calls end in a failure.
struct Desktop {
    std::unique_ptr<Applications> applications;
    std::unique_ptr<Windows> windows;
    std::unique_ptr<Keyboard> keyboard;
    std::unique_ptr<TextBridge> text;
    std::unique_ptr<OutputVolume> volume;
    std::unique_ptr<MusicPrograms> music;
    std::unique_ptr<Playback> playback;
    std::unique_ptr<Devices> devices;
    std::unique_ptr<Session> session;

    // Few need these, and a shared pointer can be destroyed without their headers.
    std::shared_ptr<ScreenCapture> capture;
    std::shared_ptr<TextRecognizer> textRecognizer;
    std::shared_ptr<Accessibility> accessibility;
    std::shared_ptr<Mouse> mouse;
    std::shared_ptr<InputWatch> inputWatch;

    /// The computer that Vebo runs on.
    static Desktop real(Clock &clock);
};

} // namespace vebo
