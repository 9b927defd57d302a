#pragma once

#include <functional>
#include <memory>
#include <optional>

#include <QQuickView>

#include "platform/compositor.h"

namespace vebo {

/// What all overlay windows share: whether they may be on the screen, and the engine of their
/// views.
class Overlays : public QObject {
    Q_OBJECT

public:
    explicit Overlays(QQmlEngine &engine)
        : engine_(engine) {
        connect(&compositor_, &Compositor::changed, this, &Overlays::changed);
    }

    QQmlEngine &engine() const { return engine_; }

    /// The lock screen is to be alone, and without a compositor an overlay would be black.
    bool areAllowed() const { return !isLocked_ && compositor_.isThere(); }
    bool isLocked() const { return isLocked_; }
    void hideWhile(bool isLocked) {
        isLocked_ = isLocked;
        Q_EMIT changed();
    }

    Q_SIGNAL void changed();

private:
    QQmlEngine &engine_;
    Compositor compositor_;
    bool isLocked_ = false;
};

/// A transparent window above all others that never takes the keyboard. The window and its content
/// exist only while it is shown and overlays are allowed, so they may be made any number of times:
/// what is to last belongs in a model.
class OverlayWindow : public QObject {
public:
    /// Gives a new window its content: a source, or items on its `contentItem()`.
    using Fill = std::function<void(QQuickView &)>;
    enum class Clicks { passThrough, taken };

    OverlayWindow(Overlays &overlays, Fill fill);
    ~OverlayWindow() override;

    /// In points on the screen, whose y grows upwards. It also comes above whatever has opened
    /// since it was last shown, such as another program's menu.
    void show(const QRectF &frame);
    /// The content may call this itself.
    void hide();
    /// At first, clicks pass through the window.
    void setClicks(Clicks clicks);

    /// Its content is opaque, but for corners of this radius. So it needs no compositor.
    void setSolid(double radius) { solidRadius_ = radius; }

    /// Absent while it isn't on the screen.
    QQuickView *view() const;

private:
    struct Window;

    bool stepsAside() const;
    bool eventFilter(QObject *, QEvent *event) override;
    void follow();
    void applyClicks();

    Overlays &overlays_;
    Fill fill_;
    std::optional<QRectF> frame_; ///< while it is shown
    Clicks clicks_ = Clicks::passThrough;
    std::optional<double> solidRadius_;
    std::unique_ptr<Window> window_;
};

} // namespace vebo
