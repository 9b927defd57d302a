#pragma once

#include <chrono>

#include <QQuickView>

#include "ui/kit/hand_moved_time.h"
#include "ui/kit/view_model.h"
#include "ui/panel/notch_window.h"

namespace vebo {

inline double secondsSince(std::chrono::steady_clock::time_point start) {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

/// Shows the notch and lets all of its movements end.
inline void showAtRest(QQuickView &view, AppModel &model, HandMovedTime &time) {
    showModel(*view.engine(), model);
    view.setSource(NotchWindow::content());
    view.show();
    time.pass(std::chrono::seconds(1));
}

} // namespace vebo
