#pragma once

#include <QElapsedTimer>
#include <QLoggingCategory>
#include <QQuickWindow>

#include "model/app_model.h"
#include "model/notch/notch.h"

namespace vebo {

/// Measures, for VEBO_FPS=1, how smoothly the notch moves: the frames of 0.6 seconds from the
/// start of each movement, written to the log.
class FrameRateProbe : public QObject {
public:
    FrameRateProbe(const QQuickWindow &window, const AppModel &model)
        : clock_(model.clock()) {
        connect(&window, &QQuickWindow::frameSwapped, this, &FrameRateProbe::frame);
        connect(&model.notch(), &Notch::motionStarted, this, &FrameRateProbe::measure);
    }

    static bool isWanted() { return qgetenv("VEBO_FPS") == "1"; }

private:
    void measure(const QString &label) {
        label_ = label;
        frames_ = 0;
        lastFrame_ = 0;
        longest_ = 0;
        time_.start();
        end_ = clock_.after(600ms, [this] { finish(); });
    }
    void frame() {
        if (!end_)
            return;
        const double now = time_.nsecsElapsed() / 1e6;
        longest_ = std::max(longest_, now - lastFrame_);
        lastFrame_ = now;
        ++frames_;
    }
    void finish() {
        static const QLoggingCategory log("vebo.performance", QtInfoMsg);
        end_.reset();
        qCInfo(log, "fps[%s] = %.1f, longest frame %.1f ms", qPrintable(label_),
               frames_ * 1e9 / time_.nsecsElapsed(), longest_);
    }

    Clock &clock_;
    QString label_;
    QElapsedTimer time_;
    double lastFrame_ = 0; ///< in milliseconds of time_, as is longest_
    double longest_ = 0;
    int frames_ = 0;
    DelayedCall end_; ///< while it measures
};

} // namespace vebo
