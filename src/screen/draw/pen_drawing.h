#pragma once

#include "screen/draw/drawing_program.h"

namespace vebo {

struct DrawingSetup;

/// Draws a silhouette with the pen of the program in front. A task that is ended lifts the pen.
class PenDrawing {
public:
    PenDrawing(GuideTools &tools, QString subject);

    /// What it has drawn, which may be less than was asked for. A failure's message tells the user
    /// why there is no drawing, or only a part of one.
    Task<Result<QString>> draw(std::optional<RunningApp> app);

private:
    Task<std::optional<QString>> symbol();
    Task<Result<>> drawFirst(DrawingProgram &program, QPolygonF stroke);
    Task<Result<>> pickPen(DrawingProgram &program, DrawingSetup setup, QRectF display,
                           QPointF canvas);

    GuideTools &tools_;
    QString subject_;
};

} // namespace vebo
