#include "application.h"

#include <QDir>
#include <QGuiApplication>

#include "base/log.h"
#include "base/vebo_files.h"
#include "model/settings.h"
#include "platform/desktop_services.h"
#include "platform/linux/signals.h"
#include "platform/login_item.h"
#include "platform/only_instance.h"
#include "system/cli_environment.h"
#include "ui/mascot/app_icon_artwork.h"

namespace vebo {

Application::Application() {
    connect(&screens_, &Screens::changed, &notch_, &NotchWindow::place);
    connect(&model_, &AppModel::isExpandedChanged, this, [this] {
        if (model_.isExpanded())
            pressWatch_.emplace([this] { model_.pressedElsewhere(); });
        else
            pressWatch_.reset();
    });
    connect(&notch_, &QQuickWindow::frameSwapped, this, &Application::finishStart,
            Qt::ConnectionType(Qt::QueuedConnection | Qt::SingleShotConnection));
}

void Application::finishStart() {
    screenLock_.emplace();
    connect(&*screenLock_, &ScreenLock::changed, &notch_, &NotchWindow::hideWhile);
    connect(&Settings::shared(), &Settings::launchAtLoginChanged, this, [] {
        if (const auto done = setLoginItem(Settings::shared().launchAtLogin()); !done)
            qCWarning(filesLog, "%s", qPrintable(done.error().detail));
    });
    CLIEnvironment::prepare();
    assistant_.emplace(clock_, model_, petSignals_);
    if (FrameRateProbe::isWanted())
        frameRateProbe_.emplace(notch_, model_, clock_);
    developerHooks_.emplace(model_, notch_, clock_);
    sayWhatIsMissing();
}

void Application::sayWhatIsMissing() {
    QStringList missing;
    for (const DesktopService service : missingServices()) {
        switch (service) {
        case DesktopService::compositor:
            missing += "compositor";
            break;
        case DesktopService::dbus:
            missing += "D-Bus";
            break;
        }
    }
    if (missing.isEmpty())
        return;
    model_.showToast({.text = localized("Qui manca: ", "Missing here: ") + missing.join(", "),
                      .symbol = "exclamationmark.triangle.fill"},
                     6s);
}

int Application::run(int argc, char **argv) {
    QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    QGuiApplication gui(argc, argv);
    // For developers: writes the application icon into a folder and does nothing else.
    if (qEnvironmentVariableIsSet("VEBO_RENDER_ICON")) {
        appIconArtwork().save(
            QDir(qEnvironmentVariable("VEBO_RENDER_ICON")).filePath("icon_1024.png"));
        return 0;
    }
    QGuiApplication::setQuitOnLastWindowClosed(false);
    quitOnSignals();

    std::optional<Application> application;
    const OnlyInstance instance(VeboFiles::path("vebo.lock"), [&] {
        if (application)
            application->model_.expand();
    });
    if (!instance.isFirst())
        return 0;
    application.emplace();
    return QGuiApplication::exec();
}

} // namespace vebo
