#include "ui/panel/notch_window.h"

#include <QKeyEvent>
#include <QQmlEngine>
#include <QQuickItem>

#include "base/text.h"
#include "model/notch/notch.h"
#include "platform/desktop_limits.h"
#include "platform/screens.h"
#include "ui/kit/view_model.h"

namespace vebo {

namespace {

/// A space presses buttons.
bool isText(const QKeyEvent &key) {
    const bool isShortcut =
        key.modifiers() & (Qt::ControlModifier | Qt::AltModifier | Qt::MetaModifier);
    return !isShortcut && !key.text().isEmpty() && key.text()[0].isPrint();
}

} // namespace

NotchWindow::NotchWindow(AppModel &model)
    : model_(model)
    , panel_(*this)
    , surroundings_(model.clock())
    , strip_(*this, model.clock(), [this] { widen(); }) {
    // Qt asks once, when the first window is shown, whether QML knows `Accessible`, and keeps the
    // answer: without this, no control would have a name for screen readers.
    QQmlComponent(engine()).setData("import QtQuick\nQtObject {}", {});
    setTitle(localized("Notch di Vebo", "Vebo's notch")); // for screen readers
    setColor(Qt::transparent);
    setResizeMode(SizeRootObjectToView);
    place();
    bareShape_ = std::make_unique<LiquidSilhouette>(contentItem());
    bareShape_->setSize(room_);
    bareShape_->setLayout(model.notch().layout(room_));
    drawOnly(*bareShape_);
    connect(this, &QQuickWindow::frameSwapped, this, &NotchWindow::load,
            Qt::ConnectionType(Qt::QueuedConnection | Qt::SingleShotConnection));
    connect(&model.notch(), &Notch::lookChanged, this, &NotchWindow::follow);
    connect(&surroundings_, &PlaceWatch::changed, this, &NotchWindow::makeWay);
    makeWay();
    connect(&model.notch(), &Notch::keyboardWanted, this, [this] { panel_.fetchKeyboard(); });
    show();
}

void NotchWindow::load() {
    showModel(*engine(), model_);
    setSource(content());
    drawOnly(*rootObject()->findChild<LiquidSilhouette *>());
    bareShape_.reset();
    leaveRoom();
    // The first of its kind is slow, as it brings fonts and types with it: it's made unseen.
    pages_ = std::make_unique<QQmlComponent>(engine(), QUrl("qrc:/Vebo/pages/ExpandedView.qml"),
                                             QQmlComponent::Asynchronous);
    connect(pages_.get(), &QQmlComponent::statusChanged, this, [this] { delete pages_->create(); });
}

void NotchWindow::drawOnly(const LiquidSilhouette &silhouette) {
    connect(&silhouette, &LiquidSilhouette::outlineChanged, this,
            [this](const QPainterPath &outline) { panel_.setOutline(outline); });
}

void NotchWindow::place() {
    geometry_ = NotchGeometry::on(Screens::mainFrame(), Screens::topBarHeight());
    const QSizeF screen(geometry_.screenFrame.width(),
                        geometry_.screenFrame.height() - geometry_.barHeight);
    room_ = canvas.boundedTo(screen.toSize());
    const QPointF corner(geometry_.centerX - room_.width() / 2., geometry_.top() - room_.height());
    panel_.place({corner, QSizeF(room_)});
    const QSizeF notch = geometry_.notchSize;
    surroundings_.setPlace(
        {QPointF(geometry_.centerX - notch.width() / 2, geometry_.top() - notch.height()), notch});
    model_.notch().setSize(notch);
    model_.notch().setRestsThin(!geometry_.hasNotch);
}

void NotchWindow::pressedElsewhere(bool getsKeyboard) {
    if (getsKeyboard || !model_.notch().takesKeys())
        return model_.notch().pressedElsewhere();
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
    leaving_.reset();
    leaveRoom();
}

/// On Wayland Plasma gives the window all clicks within its frame.
void NotchWindow::leaveRoom() {
    static const bool isInTheWay = DesktopLimits::isWayland() && DesktopLimits::isDesktop("KDE");
    if (!isInTheWay || !rootObject() || isLocked_)
        return;
    if (!model_.notch().isPutAway()) {
        leaving_.reset();
        show();
    } else if (!leaving_) {
        leaving_ = model_.clock().after(600ms, [this] { hide(); }); // once it has shrunk
    }
}

QRectF NotchWindow::reach() const {
    const NotchLayout layout = model_.notch().layout(room_);
    const auto hanging = [this](QSizeF size, double top) {
        return QRectF(QPointF((room_.width() - size.width()) / 2, top), size);
    };
    if (model_.notch().isPutAway()) // in nobody's way
        return surroundings_.isFree() ? hanging(geometry_.notchSize, 0) : QRectF();
    if (widening_ && !model_.notch().isExpanded())
        return {};
    QRectF area = hanging(layout.bodySize, 0);
    if (layout.dripVisible)
        area |= hanging(layout.dripSize, layout.dripTop);
    constexpr double margin = 6; // the pointer need not hit it exactly
    return area.adjusted(-margin, -margin, margin, margin);
}

void NotchWindow::makeWay() {
    model_.notch().setIsCovered(surroundings_.isFullScreen());
    follow();
}

void NotchWindow::widen() {
    widening_ = model_.clock().after(300ms, [this] {
        widening_.reset();
        if (DesktopLimits::isWayland()) {
            PanelWindow::forgetPointer();
            expectPointer(1500ms);
        }
        follow();
        if (!lostPointer_)
            model_.notch().setHovering(notchArea_.contains(mapFromGlobal(QCursor::pos())));
    });
    model_.notch().setHovering(true);
}

void NotchWindow::follow() {
    const bool isStrip =
        model_.notch().isPutAway() && !model_.notch().isCovered() && !surroundings_.isFree();
    const QSize strip(int(geometry_.notchSize.width()), int(NotchLayout::strip));
    strip_.watch(isStrip ? QRect(QPoint((room_.width() - strip.width()) / 2, 0), strip) : QRect());
    const QRect notch = reach().toAlignedRect();
    keepRestingPointer(notch);
    panel_.setInputArea(notch, restingPlace_);
    const WId former = winId();
    panel_.setTakesKeys(model_.notch().takesKeys());
    leaveRoom();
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

bool NotchWindow::isInField() const {
    return activeFocusItem() &&
           activeFocusItem()->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
}

bool NotchWindow::event(QEvent *event) {
    if (event->type() == QEvent::MouseButtonPress) {
        model_.notch().setLeavesKeyboard(false);
        panel_.fetchKeyboard();
    }
    if (event->type() == QEvent::KeyPress) {
        const int key = static_cast<QKeyEvent *>(event)->key();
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
            return true;
        }
    }
    noticePointer(*event);
    return QQuickView::event(event);
}

} // namespace vebo
