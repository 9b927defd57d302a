#include <QGuiApplication>
#include <QQuickWindow>

#include "platform/linux/quit_signals.h"
#include "ui/panel/notch_window.h"

int main(int argc, char **argv) {
    QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    QGuiApplication application(argc, argv);
    QGuiApplication::setQuitOnLastWindowClosed(false);
    vebo::quitOnSignals();
    const vebo::NotchWindow notch;
    return QGuiApplication::exec();
}
