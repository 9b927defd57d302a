#pragma once

#include <QQuickView>

namespace vebo {

/// The window that hangs from the top edge of the screen. It is larger than the notch drawn in it,
/// so that the notch can grow without the window moving.
class NotchWindow : public QQuickView {
    Q_OBJECT

public:
    NotchWindow();

    static constexpr QSize canvas{720, 560};

private:
    void place();
};

} // namespace vebo
