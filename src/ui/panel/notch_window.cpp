#include "ui/panel/notch_window.h"

#include <QKeyEvent>
#include <QQmlEngine>
#include <QQuickItem>

#include "model/notch/notch.h"
#include "model/settings.h"
#include "platform/screens.h"

namespace vebo {

NotchWindow::NotchWindow(AppModel &model)
    : model_(model)
    , panel_(*this) {
    // Qt asks once, when the first window is shown, whether QML knows `Accessible`, and keeps the
    // answer: without this, no control would have a name for screen readers.
    QQmlComponent(engine()).setData("import QtQuick\nQtObject {}", {});
    setColor(Qt::transparent);
    setResizeMode(SizeRootObjectToView);
    place();
    bareShape_ = std::make_unique<LiquidSilhouette>(contentItem());
    bareShape_->setSize(canvas);
    bareShape_->setLayout(model.notch().layout(geometry_.notchSize, canvas));
    drawOnly(*bareShape_);
    connect(this, &QQuickWindow::frameSwapped, this, &NotchWindow::load,
            Qt::ConnectionType(Qt::QueuedConnection | Qt::SingleShotConnection));
    follow();
    connect(&model.notch(), &Notch::lookChanged, this, &NotchWindow::follow);
    connect(&model.notch(), &Notch::keyboardWanted, this, [this] { panel_.fetchKeyboard(); });
    show();
}

void NotchWindow::load() {
    engine()->addImportPath("qrc:/");
    setInitialProperties(viewProperties(model_, geometry_.notchSize));
    setSource(view());
    drawOnly(*rootObject()->findChild<LiquidSilhouette *>());
    bareShape_.reset();
    // The first of its kind is slow, as it brings fonts and types with it: it's made unseen.
    pages_ = std::make_unique<QQmlComponent>(engine(), QUrl("qrc:/Vebo/pages/ExpandedView.qml"),
                                             QQmlComponent::Asynchronous);
    connect(pages_.get(), &QQmlComponent::statusChanged, this, [this] {
        delete pages_->createWithInitialProperties(viewProperties(model_, geometry_.notchSize));
    });
}

void NotchWindow::drawOnly(const LiquidSilhouette &silhouette) {
    connect(&silhouette, &LiquidSilhouette::outlineChanged, this,
            [this](const QPainterPath &outline) { panel_.setOutline(outline); });
}

QVariantMap NotchWindow::viewProperties(AppModel &model, QSizeF notch) {
    return {{"model", QVariant::fromValue(&model)},
            {"settings", QVariant::fromValue(&Settings::shared())},
            {"notch", notch}};
}

void NotchWindow::place() {
    geometry_ = NotchGeometry::on(Screens::mainFrame(), Screens::topBarHeight());
    const QPointF corner(geometry_.centerX - canvas.width() / 2.,
                         geometry_.top() - canvas.height());
    panel_.place({corner, QSizeF(canvas)});
    if (rootObject())
        rootObject()->setProperty("notch", geometry_.notchSize);
}

void NotchWindow::hideWhile(bool isLocked) {
    setVisible(!isLocked);
    if (!isLocked)
        raise();
}

void NotchWindow::follow() {
    const NotchLayout layout = model_.notch().layout(geometry_.notchSize, canvas);
    const auto hanging = [](QSizeF size, double top) {
        return QRectF(QPointF((canvas.width() - size.width()) / 2, top), size);
    };
    QRectF area = hanging(layout.bodySize, 0);
    if (layout.dripVisible)
        area |= hanging(layout.dripSize, layout.dripTop);
    constexpr double margin = 6; // the pointer need not hit it exactly
    const QRect notch = area.adjusted(-margin, -margin, margin, margin).toAlignedRect();
    keepRestingPointer(notch);
    panel_.setInputArea(notch, restingPlace_);
    const WId former = winId();
    panel_.setTakesKeys(model_.notch().takesKeys());
    // The former one tells of no leaving, nor does a new one until the pointer has moved in it.
    if (winId() != former)
        lostPointer_ = model_.clock().after(5s, [this] { model_.notch().setHovering(false); });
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

bool NotchWindow::event(QEvent *event) {
    if (event->type() == QEvent::MouseButtonPress)
        panel_.fetchKeyboard();
    if (event->type() == QEvent::KeyPress) {
        const int key = static_cast<QKeyEvent *>(event)->key();
        if (key == Qt::Key_Tab || key == Qt::Key_Backtab)
            model_.notch().setUsesKeyboard(true); // also on the page to which that leads
        else if (key == Qt::Key_Escape && !model_.notch().takesTyping())
            model_.notch().collapse();
    }
    if (event->type() == QEvent::MouseMove || event->type() == QEvent::Leave)
        lostPointer_.reset();
    if (event->type() == QEvent::Enter || event->type() == QEvent::Leave)
        model_.notch().setHovering(event->type() == QEvent::Enter);
    return QQuickView::event(event);
}

} // namespace vebo
