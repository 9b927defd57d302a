#include "developer/frame_rate_probe.h"

#include "model/notch/notch.h"

namespace vebo {

Q_LOGGING_CATEGORY(performanceLog, "vebo.performance", QtInfoMsg)

FrameRateProbe::FrameRateProbe(const QQuickWindow &window, const AppModel &model)
    : clock_(model.clock()) {
    connect(&window, &QQuickWindow::frameSwapped, this, &FrameRateProbe::frame);
    connect(&model.notch(), &Notch::motionStarted, this, &FrameRateProbe::measure);
}

void FrameRateProbe::measure(const QString &label) {
    label_ = label;
    frames_ = 0;
    lastFrame_ = 0;
    longest_ = 0;
    time_.start();
    end_ = clock_.after(600ms, [this] { finish(); });
}

void FrameRateProbe::frame() {
    if (!end_)
        return;
    const double now = time_.nsecsElapsed() / 1e6;
    longest_ = std::max(longest_, now - lastFrame_);
    lastFrame_ = now;
    ++frames_;
}

void FrameRateProbe::finish() {
    end_.reset();
    qCInfo(performanceLog, "fps[%s] = %.1f, longest frame %.1f ms", qPrintable(label_),
           frames_ * 1e9 / time_.nsecsElapsed(), longest_);
}

} // namespace vebo
