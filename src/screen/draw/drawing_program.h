#pragma once

#include "screen/draw/art_paste.h"
#include "screen/operate/input_synth.h"
#include "screen/perceive/running_apps.h"

namespace vebo {

struct GuideTools;

/// The program in which the user has let Vebo draw. No key and no click of these goes anywhere
/// else: they fail instead, with a sentence for the user.
class DrawingProgram {
public:
    DrawingProgram(GuideTools &tools, RunningApp app);

    /// The program as it was when it was last brought to the front.
    const RunningApp &app() const { return app_; }
    const AppWindow &window() const { return app_.frontWindow(); }
    ArtPaste::Target target() const;

    Task<Result<>> bringToFront();
    Result<> requireKeyboard() const;
    /// Whether keys would never reach the canvas, as when they are typed into a field.
    Task<bool> isTyping();

    Result<> press(QKeyCombination keys);
    Result<> selectNothing();
    Result<> moveTo(QPointF point);
    Task<Result<>> click(QPointF point);
    /// The buddy rides along.
    Task<Result<>> drag(QPolygonF stroke);

private:
    bool owns(const std::optional<AppWindow> &other) const;

    GuideTools &tools_;
    Desktop &desktop_;
    InputSynth hand_;
    RunningApp app_;
};

} // namespace vebo
