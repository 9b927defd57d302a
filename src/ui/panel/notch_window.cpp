#include "ui/panel/notch_window.h"

#include <QQmlEngine>
#include <QQuickItem>

#include "model/settings.h"
#include "platform/screens.h"
#include "ui/panel/liquid_silhouette.h"

namespace vebo {

NotchWindow::NotchWindow(AppModel &model)
    : model_(model)
    , panel_(*this) {
    setColor(Qt::transparent);
    setResizeMode(SizeRootObjectToView);
    place();
    engine()->addImportPath("qrc:/");
    setInitialProperties(viewProperties(model, geometry_.notchSize));
    setSource(view());
    const auto *silhouette = rootObject()->findChild<LiquidSilhouette *>();
    connect(silhouette, &LiquidSilhouette::outlineChanged, this,
            [this](const QPainterPath &outline) { panel_.setOutline(outline); });
    follow();
    connect(&model, &AppModel::changed, this, &NotchWindow::follow);
    show();
}

QVariantMap NotchWindow::viewProperties(AppModel &model, QSizeF notch) {
    return {{"model", QVariant::fromValue(&model)},
            {"settings", QVariant::fromValue(&Settings::shared())},
            {"notch", notch}};
}

void NotchWindow::place() {
    geometry_ = NotchGeometry::on(Screens::mainFrame());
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
    const NotchLayout layout = model_.layout(geometry_.notchSize, canvas);
    const auto hanging = [](QSizeF size, double top) {
        return QRectF(QPointF((canvas.width() - size.width()) / 2, top), size);
    };
    QRectF area = hanging(layout.bodySize, 0);
    if (layout.dripVisible)
        area |= hanging(layout.dripSize, layout.dripTop);
    constexpr double margin = 6; // the pointer need not hit it exactly
    panel_.setInputArea(area.adjusted(-margin, -margin, margin, margin));
    panel_.setTakesKeys(model_.takesTyping());
}

bool NotchWindow::event(QEvent *event) {
    if (event->type() == QEvent::Enter || event->type() == QEvent::Leave)
        model_.setHovering(event->type() == QEvent::Enter);
    return QQuickView::event(event);
}

} // namespace vebo
