#pragma once

#include <QQmlComponent>
#include <QQuickView>

#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/notch/notch_geometry.h"
#include "platform/panel_window.h"
#include "platform/place_watch.h"
#include "platform/strip_watch.h"
#include "ui/panel/liquid_silhouette.h"

namespace vebo {

/// The window that hangs from the top edge of the screen. It is larger than the notch drawn in it,
/// so that the notch can grow without the window moving, and takes the pointer only where that is.
class NotchWindow : public QQuickView {
    Q_OBJECT

public:
    explicit NotchWindow(AppModel &model);
    ~NotchWindow() override {
        model_.notch().disconnect(this);
    } // views may change it on their way out

    static constexpr QSize canvas{720, 560};

    static QUrl content() { return QUrl("qrc:/Vebo/panel/NotchRootView.qml"); }

    /// Hangs it around the notch of the main screen, wherever that is by now, and below what the
    /// desktop shows there.
    void place();

    /// A click into another window closes the notch; one that leaves the user typing here doesn't.
    void pressedElsewhere(bool getsKeyboard);

    /// The lock screen is to be alone.
    void hideWhile(bool isLocked);

Q_SIGNALS:
    /// It stands on the screen, or would if it weren't put away.
    void loaded();

protected:
    bool event(QEvent *event) override;

private:
    void load();
    void drawOnly(const LiquidSilhouette &silhouette);
    void hang(QSize size);
    void leaveRoom();
    void follow();
    /// What it shows now, in its own points.
    QRectF shape() const;
    /// Where the pointer reaches it.
    QRectF reach() const;
    QRect strip() const;
    void widen();
    void noticePointer(const QEvent &event);
    /// It has left, unless it is noticed by then.
    void expectPointer(milliseconds patience);
    void keepRestingPointer(const QRect &notch);
    void noteTyping(bool isTyping);
    bool isInField() const;

    AppModel &model_;
    PanelWindow panel_;
    NotchGeometry geometry_;
    QSize room_; ///< the canvas, as far as the screen has place for it
    PlaceWatch surroundings_;
    QRect notchArea_, restingPlace_; ///< together, where it takes the pointer
    DelayedCall lostPointer_;
    DelayedCall restingPointer_;
    StripWatch strip_;
    DelayedCall widening_; ///< a click is still meant for what it has covered
    DelayedCall keyboardLeaving_, keyboardReturning_;
    DelayedCall typing_; ///< a letter has come lately, and no other key or click since
    bool isLocked_ = false;
    double notificationEnd_ = 0; ///< below which it hangs
    QSize taken_;                ///< by what it shows, on Wayland
    DelayedCall leaving_;
    bool typesAhead_ = false; ///< the last key began or continued a request before its field came
    /// Stands on the screen at once, while the views are still being loaded.
    std::unique_ptr<LiquidSilhouette> bareShape_;
    /// Read beforehand, so that the notch opens smoothly the first time too.
    std::unique_ptr<QQmlComponent> pages_;
};

} // namespace vebo
