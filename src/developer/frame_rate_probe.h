#pragma once

#include <QElapsedTimer>
#include <QQuickWindow>

#include "model/app_model.h"

namespace vebo {

/// Measures, for VEBO_FPS=1, how smoothly the notch moves: the frames of 0.6 seconds from the start
/// of each movement, written to the log.
class FrameRateProbe : public QObject {
public:
    FrameRateProbe(const QQuickWindow &window, const AppModel &model);

    static bool isWanted() { return qgetenv("VEBO_FPS") == "1"; }

private:
    void measure(const QString &label);
    void frame();
    void finish();

    Clock &clock_;
    QString label_;
    QElapsedTimer time_;
    double lastFrame_ = 0; ///< in milliseconds of time_, as is longest_
    double longest_ = 0;
    int frames_ = 0;
    DelayedCall end_; ///< while it measures
};

} // namespace vebo
