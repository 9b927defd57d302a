#include "ui/panel/notch_window.h"

#include <QQmlEngine>
#include <QScreen>

namespace vebo {

NotchWindow::NotchWindow() {
    setFlags(Qt::Tool | Qt::FramelessWindowHint | Qt::WindowStaysOnTopHint |
             Qt::WindowDoesNotAcceptFocus | Qt::BypassWindowManagerHint |
             Qt::WindowTransparentForInput);
    setColor(Qt::transparent);
    setResizeMode(SizeRootObjectToView);
    engine()->addImportPath("qrc:/");
    setSource(QUrl("qrc:/Vebo/panel/NotchRootView.qml"));
    place();
    show();
}

void NotchWindow::place() {
    const QRect area = screen()->geometry();
    setGeometry({{area.center().x() + 1 - canvas.width() / 2, area.top()}, canvas});
}

} // namespace vebo
