#include "ui/panel/strip_watch.h"

#include <QCursor>

#include "platform/desktop_limits.h"

namespace vebo {

void StripWatch::watch(const QRect &strip) {
    if (std::exchange(strip_, strip) == strip)
        return;
    looking_.stop();
    wasThere_ = false;
    asks_ = !strip.isEmpty() && DesktopLimits::isWayland();
    if (!strip.isEmpty() && !asks_)
        looking_.start(look());
}

/// Whoever only passes, or clicks at once, isn't there twice.
Task<> StripWatch::look() {
    while (true) {
        co_await clock_.pause(200ms);
        const bool isThere = strip_.contains(window_.mapFromGlobal(QCursor::pos()));
        if (std::exchange(wasThere_, isThere) && isThere) {
            const auto call = onRest_; // which ends this task
            call();
        }
    }
}

void StripWatch::entered() {
    if (asks_)
        looking_.start(ask());
}

/// On Wayland nothing tells where the pointer is but its coming to a window, or its next move
/// there. The second time, it has been there all along.
Task<> StripWatch::ask() {
    if (std::exchange(wasThere_, false)) {
        const auto call = onRest_;
        call();
        co_return;
    }
    asks_ = false;
    onChange();
    co_await clock_.pause(200ms);
    asks_ = wasThere_ = true;
    onChange();
    co_await clock_.pause(1s);
    wasThere_ = false;
}

} // namespace vebo
