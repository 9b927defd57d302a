/*
 * Hangs a transparent window from the top of the main screen and keeps its place, input area and
 * keyboard in step with the notch model. The constructor shows a bare silhouette first; load()
 * then puts the QML views in its stead and prepares the expanded page. place() works out the
 * geometry when the surroundings change, and follow() fits the window, the strip, the input area
 * and the keyboard to the model, in that order. Pointer and keys go the other way, from event() to
 * the model. Steps that wait are held in DelayedCall members: resetting or replacing one calls it
 * off.
 */
#include "ui/panel/notch_window.h"

#include <QKeyEvent>
#include <QQmlEngine>
#include <QQuickItem>

#include "base/text.h"
#include "platform/desktop_limits.h"
#include "platform/press_watch.h"
#include "platform/screens.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// A space presses buttons.
static bool isText(const QKeyEvent &key) {
    // Shift isn't among these, so capitals count as text. Tab, Escape and Backspace carry control
    // characters, which aren't printable; a space is.
    const bool isShortcut =
        key.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier);
    return !isShortcut && !key.text().isEmpty() && key.text()[0].isPrint();
}

NotchWindow::NotchWindow(AppModel &model)
    : model_(model)
    , panel_(*this)
    , surroundings_(model.clock())
    , strip_(model.clock(), [this] {
        // widen() comes first, so that widening_ is set before hovering can change the look: a
        // follow() that this brings about already finds reach() empty.
        widen();
        model_.notch().setHovering(true);
    }) {
    // Qt asks once, when the first window is shown, whether QML knows `Accessible`, and keeps the
    // answer: without this, no control would have a name for screen readers.
    QQmlComponent(engine()).setData("import QtQuick\nQtObject {}", {});
    setTitle(localized("Notch di Vebo", "Vebo's notch")); // for screen readers
    setColor(Qt::transparent);
    setResizeMode(SizeRootObjectToView);
    // Comes before the silhouette is made, which needs the room_ worked out here.
    place();
    bareShape_ = std::make_unique<LiquidSilhouette>(contentItem());
    bareShape_->setSize(room_);
    bareShape_->setLayout(model.notch().layout(room_));
    drawOnly(*bareShape_);
    connect(&model.notch(), &Notch::lookChanged, this, &NotchWindow::follow);
    connect(&surroundings_, &PlaceWatch::changed, this, &NotchWindow::place);
    // place() leaves notificationEnd_ alone while the notch is expanded, so a notification that
    // came or went meanwhile is caught up with on closing.
    connect(&model.notch(), &Notch::isExpandedChanged, this, [this] {
        if (notificationEnd_ != surroundings_.notificationEnd())
            place();
    });
    connect(&model.notch(), &Notch::keyboardWanted, this, [this] { panel_.fetchKeyboard(); });
    if (DesktopLimits::isWayland() && model.notch().isPutAway()) { // it would take clicks
        // A window that isn't shown swaps no frame, so the loading can't wait for one as it does
        // below.
        QMetaObject::invokeMethod(this, &NotchWindow::load, Qt::QueuedConnection);
        return;
    }
    // The views are loaded once only, after the bare silhouette's first frame, as loading them
    // holds up this thread.
    connect(this, &QQuickWindow::frameSwapped, this, &NotchWindow::load,
            Qt::ConnectionType(Qt::QueuedConnection | Qt::SingleShotConnection));
    show();
}

void NotchWindow::load() {
    // The engine must know the model before the source is set: a type such as NotchContentModel
    // asks for it while it is being created.
    showModel(*engine(), model_);
    setSource(QUrl("qrc:/Vebo/panel/NotchHolder.qml"));
    rootObject()->setProperty("canvas", QSizeF(room_));
    // From here on the outline comes from the silhouette in the views, so the bare one can go.
    drawOnly(*rootObject()->findChild<LiquidSilhouette *>());
    bareShape_.reset();
    // The first of its kind is slow, as it brings fonts and types with it: it's made unseen.
    pages_ = std::make_unique<QQmlComponent>(engine(), QUrl("qrc:/Vebo/pages/ExpandedView.qml"),
                                             QQmlComponent::Asynchronous);
    // The trial object is deleted at once; what stays is the loaded component. follow() is called
    // again because the strip is watched only once pages_ is ready.
    connect(pages_.get(), &QQmlComponent::statusChanged, this, [this] {
        delete pages_->create();
        follow();
    });
    follow();
    Q_EMIT loaded();
}

void NotchWindow::drawOnly(const LiquidSilhouette &silhouette) {
    connect(&silhouette, &LiquidSilhouette::outlineChanged, this,
            [this](const QPainterPath &outline) { panel_.setOutline(outline); });
}

void NotchWindow::place() {
    if (!model_.notch().isExpanded()) // nobody wants to lose the page under their pointer
        notificationEnd_ = surroundings_.notificationEnd();
    geometry_ = NotchGeometry::on(Screens::mainFrame(),
                                  std::max(Screens::topBarHeight(), notificationEnd_));
    const QSizeF screen(geometry_.screenFrame.width(),
                        geometry_.screenFrame.height() - geometry_.barHeight);
    // On a screen 1280 wide with 476 left below the bar, the canvas of 720 by 560 becomes 720 by
    // 476.
    room_ = canvas.boundedTo(screen.toSize());
    // taken_ is set on Wayland only; elsewhere it stays empty and the window gets the whole room.
    hang(taken_.isEmpty() ? room_ : taken_);
    const QSizeF notch = geometry_.notchSize;
    surroundings_.setPlace(
        {QPointF(geometry_.centerX - notch.width() / 2, geometry_.top() - notch.height()), notch});
    model_.notch().setSize(notch);
    model_.notch().setRestsThin(!geometry_.hasNotch);
    model_.notch().setIsCovered(surroundings_.isFullScreen());
    if (rootObject())
        rootObject()->setProperty("canvas", QSizeF(room_));
    follow();
}

// The y axis points up here, so a frame starts at its lower left corner: with centerX 960, top()
// 1080 and a size of 720 by 560, that is 600, 520.
void NotchWindow::hang(QSize size) {
    panel_.place({QPointF(geometry_.centerX - size.width() / 2., geometry_.top() - size.height()),
                  QSizeF(size)});
}

void NotchWindow::pressedElsewhere(bool getsKeyboard) {
    noteTyping(false);
    if (getsKeyboard || !model_.notch().takesKeys())
        return model_.notch().pressedElsewhere();
    // The press itself doesn't tell whether the keyboard goes along. If the window is still active
    // after 200 ms, the user goes on typing here and the notch stays.
    keyboardLeaving_ = model_.clock().after(200ms, [this] {
        if (!isActive())
            model_.notch().pressedElsewhere();
    });
}

void NotchWindow::hideWhile(bool isLocked) {
    isLocked_ = isLocked;
    setVisible(!isLocked);
    if (!isLocked)
        raise();
    // A shrinking or hiding that was still due is dropped. Without leaving_, leaveRoom() also
    // measures and shows anew after unlocking, even if the size is the same as before.
    leaving_.reset();
    follow();
}

/// On Wayland it may get all clicks within its frame: that is no larger than what it shows.
void NotchWindow::leaveRoom() {
    if (!DesktopLimits::isWayland() || !rootObject() || isLocked_)
        return;
    constexpr QSize shoulders(28, 8);
    const bool isAway = model_.notch().isPutAway();
    const QSize taken = isAway ? QSize() : shape().size().toSize() + shoulders;
    // follow() comes by here at each change. Without this return, each would start the 600 ms
    // again and put off the shrinking.
    if (std::exchange(taken_, taken) == taken && leaving_)
        return;
    if (!isAway) {
        // Grows at once but shrinks late, so that nothing is cut off in motion: from 300 by 40 to
        // 200 by 100 it is 300 by 100 first, and 200 by 100 after the delay.
        hang(isVisible() ? size().expandedTo(taken) : taken);
        show();
    }
    leaving_ = model_.clock().after(600ms, [this] { // once it has shrunk
        if (taken_.isEmpty())
            return hide();
        hang(taken_);
        follow();
    });
}

// The layout is reckoned for the full room_ but centred in the present width(), which may be
// smaller on Wayland. A body 200 wide starts at 260 in a window of 720.
QRectF NotchWindow::shape() const {
    const NotchLayout layout = model_.notch().layout(room_);
    const auto hanging = [this](QSizeF size, double top) {
        return QRectF(QPointF((width() - size.width()) / 2, top), size);
    };
    const QRectF body = hanging(layout.bodySize, 0);
    return layout.dripVisible ? body | hanging(layout.dripSize, layout.dripTop) : body;
}

QRectF NotchWindow::reach() const {
    if (model_.notch().isPutAway()) { // in nobody's way
        const QSizeF notch = geometry_.notchSize;
        return surroundings_.isFree() ? QRectF({(width() - notch.width()) / 2, 0}, notch)
                                      : QRectF();
    }
    // Until widen() is done, clicks still go to what lies below.
    if (widening_ && !model_.notch().isExpanded())
        return {};
    constexpr double margin = 6; // the pointer need not hit it exactly
    return shape().adjusted(-margin, -margin, margin, margin);
}

QRect NotchWindow::strip() const {
    const double width = geometry_.notchSize.width();
    // StripWatch compares this with QCursor::pos(), which counts downwards from the top, hence the
    // flip.
    return Screens::flipped(QRectF(geometry_.centerX - width / 2,
                                   geometry_.top() - NotchLayout::strip, width, NotchLayout::strip))
        .toRect();
}

void NotchWindow::widen() {
    // The delayed call below holds this watch in its capture, so it lasts while the call is kept.
    // A press within the 300 ms drops the call and takes the hovering back.
    const auto lateClicks = watchPresses([this](bool) {
        widening_.reset();
        model_.notch().setHovering(false);
    });
    widening_ = model_.clock().after(300ms, [this, lateClicks] {
        widening_.reset();
        if (DesktopLimits::isWayland()) {
            PanelWindow::forgetPointer();
            expectPointer(3s);
        }
        follow();
        // follow() has just renewed notchArea_, so the pointer is compared with the present shape.
        // If lostPointer_ is set, its place isn't known and the next pointer event or the time
        // limit decides.
        if (!lostPointer_)
            model_.notch().setHovering(notchArea_.contains(mapFromGlobal(QCursor::pos())));
    });
}

void NotchWindow::follow() {
    // Goes first, since reach() and shape() below depend on the width that it may change.
    leaveRoom();
    const bool isReady = pages_ && pages_->isReady(); // else it answers the pointer too late
    const bool isStrip = isReady && model_.notch().isPutAway() && !model_.notch().isCovered();
    // When the surroundings are free, reach() takes the pointer over the notch itself, and the
    // strip needs no watching.
    strip_.watch(isStrip && !surroundings_.isFree() ? strip() : QRect());
    const QRect notch = reach().toAlignedRect();
    // Works out restingPlace_, which the next line hands on.
    keepRestingPointer(notch);
    panel_.setInputArea(notch, restingPlace_);
    const WId former = winId();
    // This may replace the native window, which is why its id is compared before and after.
    panel_.setTakesKeys(model_.notch().takesKeys());
    if (typing_ && !model_.notch().takesKeys())
        noteTyping(false);
    // The former one tells of no leaving, nor does a new one until the pointer has moved in it.
    if (winId() != former)
        expectPointer(5s);
}

void NotchWindow::expectPointer(milliseconds patience) {
    lostPointer_ = model_.clock().after(patience, [this] { model_.notch().setHovering(false); });
}

/// A page that shrinks from under the pointer has not been left until the pointer moves.
void NotchWindow::keepRestingPointer(const QRect &notch) {
    const bool hasChanged = std::exchange(notchArea_, notch) != notch;
    if (!model_.notch().isExpanded() || !model_.notch().isHovering()) {
        restingPlace_ = {};
    } else if (hasChanged) {
        constexpr QPoint tremor(16, 16);
        const QPoint pointer = mapFromGlobal(QCursor::pos());
        // Both corners belong to a QRect: a pointer at 100, 200 keeps the square from 84, 184 to
        // 116, 216. If the area hasn't changed, the former place stays.
        restingPlace_ =
            notch.contains(pointer) ? QRect() : QRect(pointer - tremor, pointer + tremor);
    }
}

void NotchWindow::noticePointer(const QEvent &event) {
    switch (event.type()) {
    case QEvent::Enter:
    case QEvent::MouseMove:
        lostPointer_.reset();
        if (model_.notch().isPutAway()) // whoever is on the way to something else passes it
            restingPointer_ =
                model_.clock().after(120ms, [this] { model_.notch().setHovering(true); });
        else if (event.type() == QEvent::Enter)
            model_.notch().setHovering(true);
        break;
    case QEvent::MouseButtonPress:
        model_.notch().setHovering(true);
        break;
    case QEvent::Leave:
        lostPointer_.reset();
        restingPointer_.reset();
        model_.notch().setHovering(false);
        break;
    default:
        break;
    }
}

/// A program that comes up meanwhile gets none of the user's letters.
void NotchWindow::noteTyping(bool isTyping) {
    // Each letter starts the 3 s anew. Any other key ends them, as event() calls this with false,
    // and so does a press elsewhere.
    typing_ = isTyping ? model_.clock().after(3s, [this] { noteTyping(false); }) : nullptr;
    if (!DesktopLimits::isWayland())
        setKeyboardGrabEnabled(isTyping);
}

bool NotchWindow::isInField() const {
    return activeFocusItem() &&
           activeFocusItem()->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
}

bool NotchWindow::event(QEvent *event) {
    if (event->type() == QEvent::MouseButtonPress) {
        model_.notch().setLeavesKeyboard(false);
        panel_.fetchKeyboard();
    }
    if (event->type() == QEvent::FocusOut && typing_)
        keyboardReturning_ = model_.clock().after(50ms, [this] { // unless a click has moved it
            if (typing_)
                panel_.fetchKeyboard();
        });
    if (event->type() == QEvent::KeyPress) {
        const int key = static_cast<QKeyEvent *>(event)->key();
        noteTyping(isText(*static_cast<QKeyEvent *>(event)));
        if (key == Qt::Key_Tab || key == Qt::Key_Backtab)
            model_.notch().setUsesKeyboard(true); // also on the page to which that leads
        else if (key == Qt::Key_Escape && !model_.notch().takesTyping())
            model_.notch().collapse();
        // A space presses what has the focus, unless it follows letters that no field took yet.
        const bool follows = std::exchange(typesAhead_, false) && model_.notch().isExpanded();
        if (isText(*static_cast<QKeyEvent *>(event)) && !isInField() &&
            (follows || key != Qt::Key_Space)) {
            typesAhead_ = true;
            model_.notch().typeAhead(static_cast<QKeyEvent *>(event)->text());
            // The view doesn't get this key, or the item in focus could act on it as well.
            return true;
        }
    }
    noticePointer(*event);
    return QQuickView::event(event);
}

} // namespace vebo
