#include "application.h"

#include <QGuiApplication>

#include "platform/linux/quit_signals.h"

namespace vebo {

Application::Application() {
    connect(&screens_, &Screens::changed, &notch_, &NotchWindow::place);
    connect(&model_, &AppModel::isExpandedChanged, this, [this] {
        if (model_.isExpanded())
            pressWatch_.emplace([this] { model_.pressedElsewhere(); });
        else
            pressWatch_.reset();
    });
}

int Application::run(int argc, char **argv) {
    QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    QGuiApplication gui(argc, argv);
    QGuiApplication::setQuitOnLastWindowClosed(false);
    quitOnSignals();
    const Application application;
    return QGuiApplication::exec();
}

} // namespace vebo
