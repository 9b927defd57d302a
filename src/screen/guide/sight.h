#pragma once

#include <QImage>

#include "base/clock.h"
#include "base/error.h"
#include "screen/perceive/running_apps.h"
#include "screen/perceive/seen_screen.h"
#include "screen/perceive/ui_scan.h"

namespace vebo {

struct Perception;

/// The display under the pointer as the guide saw it for one question.
class Sight {
public:
    QRectF display;
    QString jpeg; ///< in Base64
    std::optional<UIScan> scan;
    SeenScreen screen; ///< as it was when the picture was taken

    /// The picture alone, with a stroke on it, such as the user's. `place` may be on another
    /// display than the pointer. A failure's message tells the user why.
    static Task<Result<Sight>> ofPicture(Perception &eyes, QList<QPointF> stroke,
                                         std::optional<QPointF> place = {});
    /// With the controls that matter to the question: of the front program, unless one is given.
    static Task<Result<Sight>> take(Perception &eyes, QString question, QList<QPointF> stroke = {},
                                    std::optional<RunningApp> app = {});

    bool hasControls() const { return scan && !scan->map.controls.isEmpty(); }
    /// What stands under the request for a model; empty without controls.
    QString controlsList() const;

    /// All that can be pointed at: the controls, or, where the program tells of none, the words in
    /// the picture. Those are read while the model thinks, and have no numbers that it could name.
    Task<UIMap> targets(Clock &clock) const;

private:
    QImage pixels_;
    Completion<UIMap> words_;
    std::shared_ptr<TaskSlot> reading_;
};

} // namespace vebo
