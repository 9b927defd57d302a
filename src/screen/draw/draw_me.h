#pragma once

#include "language/intent.h"
#include "screen/draw/art_placement.h"

namespace vebo {

/// "Draw me a cat", and "make it bigger" after it. The coding agent draws where there is one, and
/// else the program's own pen.
class DrawMe {
public:
    explicit DrawMe(GuideTools &tools)
        : tools_(tools) {}

    Task<> draw(QString subject) { return run(drawAnew(std::move(subject))); }

    /// The change that the words ask of the drawing that was just pasted, if they do.
    std::optional<QString> feedback(const QString &text, const Intent &intent) const;
    /// Takes a request that `feedback` has given.
    Task<> refine(QString request) { return run(redraw(std::move(request))); }

private:
    /// These give the line with which the work ends.
    Task<QString> drawAnew(QString subject);
    Task<QString> drawByHand(QString subject, std::optional<RunningApp> app);
    Task<QString> redraw(QString request);

    Task<> run(Task<QString> work);
    void begin(const QString &notice, const QString &line);
    QString present(ArtPlacement::Outcome outcome, const QString &whenPasted);

    GuideTools &tools_;
    ArtPlacement placement_{tools_};
};

} // namespace vebo
