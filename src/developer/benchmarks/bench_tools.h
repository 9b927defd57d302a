#pragma once

#include <chrono>

#include <QQmlEngine>
#include <QQuickView>

#include "ui/kit/hand_moved_time.h"
#include "ui/panel/notch_window.h"

namespace vebo {

inline double secondsSince(std::chrono::steady_clock::time_point start) {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

/// Shows the notch and lets all of its movements end.
inline void showAtRest(QQuickView &view, AppModel &model, HandMovedTime &time) {
    view.engine()->addImportPath("qrc:/");
    view.setInitialProperties(NotchWindow::viewProperties(model, NotchGeometry().notchSize));
    view.setSource(NotchWindow::view());
    view.show();
    time.pass(std::chrono::seconds(1));
}

} // namespace vebo
