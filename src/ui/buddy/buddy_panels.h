#pragma once

#include <list>

#include <QTimer>

#include "base/clock.h"
#include "platform/screens.h"
#include "ui/kit/frame_clock.h"
#include "ui/overlay/overlay_window.h"

namespace vebo {

class BuddyController;

/// The buddy's overlays, one on each screen, for as long as there is anything to see of it.
class BuddyPanels : public QObject {
public:
    BuddyPanels(BuddyController &buddy, Clock &clock, Overlays &overlays, Screens &screens);

    /// The view on the main screen, while it is there.
    QQuickView *mainView() const;

    /// Makes the view show what the buddy does on this screen.
    static void fill(QQuickView &view, BuddyController &buddy, const QRectF &screen);

private:
    struct Panel {
        Panel(const QRectF &screen, Overlays &overlays, OverlayWindow::Fill fill)
            : screen(screen)
            , window(overlays, std::move(fill)) {}

        QRectF screen;
        OverlayWindow window;
    };

    void follow();
    void show();

    BuddyController &buddy_;
    Clock &clock_;
    Overlays &overlays_;
    std::list<Panel> panels_;
    FrameClock frames_;
    DelayedCall removal_;
    QTimer rebuilding_;
};

} // namespace vebo
