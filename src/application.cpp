#include "application.h"

#include <QCursor>
#include <QDir>
#include <QGuiApplication>

#include "base/log.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "command_line.h"
#include "developer/debug_snapshot.h"
#include "developer/demo_tour.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "platform/clipboard.h"
#include "platform/desktop_services.h"
#include "platform/login_item.h"
#include "platform/memory.h"
#include "platform/signals.h"
#include "system/process/cli_environment.h"
#include "ui/mascot/app_icon_artwork.h"

namespace vebo {

Application::Application() {
    connect(&screens_, &Screens::changed, &notch_, &NotchWindow::place);
    connect(&model_.notch(), &Notch::isExpandedChanged, this, [this] {
        if (model_.notch().isExpanded())
            pressWatch_ =
                watchPresses([this](bool getsKeyboard) { notch_.pressedElsewhere(getsKeyboard); });
        else
            pressWatch_.reset();
    });
    connect(&notch_, &NotchWindow::loaded, this, &Application::finishStart, Qt::QueuedConnection);
}

void Application::finishStart() {
    screenLock_.emplace();
    connect(&*screenLock_, &ScreenLock::changed, &notch_, &NotchWindow::hideWhile);
    connect(&*screenLock_, &ScreenLock::changed, &overlays_, &Overlays::hideWhile);
    connect(&Settings::shared(), &Settings::launchAtLoginChanged, this,
            &Application::followLaunchAtLogin);
    startPet();
    if (petPreview_ && DebugSnapshot::directory())
        return;
    if (FrameRateProbe::isWanted())
        frameRateProbe_.emplace(notch_, model_);
    if (qgetenv("VEBO_DEMO") == "1") {
        demoTour_.start(DemoTour::run(
            model_, [this](const QString &name) { DebugSnapshot::save(notch_, model_, name); }));
        return;
    }
    CLIEnvironment::prepare();
    assistant_.emplace(clock_, model_, petSignals_);
    buddyPanels_.emplace(assistant_->services().buddy, clock_, overlays_, screens_);
    developerHooks_.emplace(*assistant_, DeveloperHooks::Windows{notch_, details_, *buddyPanels_});
    missing_.start(sayWhatIsMissing());
}

void Application::startPet() {
    presence_ = Presence::ofSystem();
    motion_.emplace();
    pet_.emplace(
        model_, petSignals_,
        PetStageController::Surroundings{
            .notch =
                [] { return NotchGeometry::on(Screens::mainFrame(), Screens::topBarHeight()); },
            .pointerX = [] { return QCursor::pos().x(); },
            .sinceLastInput = [this] { return presence_->sinceLastInput(); },
            .reducesMotion = [this] { return motion_->isReduced(); },
            .allowsStage = [this] { return overlays_.areAllowed(); }});
    petWindow_.emplace(*pet_, clock_, overlays_);
    connect(&screens_, &Screens::changed, &*pet_, &PetStageController::relayout);
    connect(&overlays_, &Overlays::changed, &*pet_, &PetStageController::relayout);
    connect(&*motion_, &MotionPreference::changed, &*pet_, &PetStageController::relayout);
    if (PetPreview::isWanted())
        petPreview_.emplace(model_, *pet_, *petWindow_, notch_);
}

void Application::carryOut(OnlyInstance::Wish wish) {
    if (!assistant_ || screenLock_->isLocked())
        return;
    switch (wish) {
    case OnlyInstance::Wish::talk:
        return assistant_->talk();
    case OnlyInstance::Wish::type:
        return model_.notch().openForTyping();
    case OnlyInstance::Wish::open: // whoever starts Vebo again has perhaps no pointer at hand
        model_.notch().expand();
        model_.notch().setUsesKeyboard(true);
    }
}

void Application::followLaunchAtLogin() {
    const Result<> done = setLoginItem(Settings::shared().launchAtLogin());
    if (done)
        return;
    qCWarning(filesLog, "%s", qPrintable(done.error().detail));
    model_.notch().showError(localized("Non riesco a cambiare l'avvio al login",
                                       "I couldn't change the launch at login"),
                             "xmark", 5s);
}

Task<> Application::sayWhatIsMissing() {
    const auto name = [](DesktopService service) -> QString {
        switch (service) {
        case DesktopService::compositor:
            return "compositor";
        case DesktopService::dbus:
            return "D-Bus";
        case DesktopService::keyStore:
            return localized("portachiavi", "keyring");
        case DesktopService::sound:
            return localized("audio", "sound");
        }
        Q_UNREACHABLE();
    };
    const QStringList missing = textsOf(co_await missingServices(clock_), name);
    if (missing.isEmpty())
        co_return;
    do // the assistant may have news of its own
        co_await clock_.pause(1s);
    while (model_.notch().toast());
    model_.notch().showError(localized("Qui manca: ", "Missing here: ") + missing.join(", "),
                             "exclamationmark.triangle.fill", 6s);
}

int Application::run(int argc, char **argv) {
    const CommandLine commandLine(argc, argv);
    if (const auto status = commandLine.answer())
        return *status;
    useOneHeap();
    QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    // Else Qt shows itself only to a screen reader that was there before.
    qputenv("QT_LINUX_ACCESSIBILITY_ALWAYS_ON", "1");
    // Wayland itself lets no window choose its place, so Vebo always uses an X server. That stands
    // in the arguments, as the programs which it starts would inherit a variable.
    std::vector<const char *> arguments(argv, argv + argc);
    if (!qgetenv("QT_QPA_PLATFORM").startsWith("offscreen"))
        arguments.insert(arguments.end(), {"-platform", "xcb"});
    int count = int(arguments.size());
    arguments.push_back(nullptr);
    QGuiApplication gui(count, const_cast<char **>(arguments.data()));
    // For developers: writes the application icon into a folder and does nothing else.
    if (qEnvironmentVariableIsSet("VEBO_RENDER_ICON")) {
        appIconArtwork().save(
            QDir(qEnvironmentVariable("VEBO_RENDER_ICON")).filePath("icon_1024.png"));
        return 0;
    }
    QGuiApplication::setQuitOnLastWindowClosed(false);
    quitOnSignals();
    if (QGuiApplication::arguments().contains(keepClipboardOption))
        return keepClipboard();

    std::optional<Application> application;
    const OnlyInstance instance(VeboFiles::path("vebo.lock"), commandLine.wish(),
                                [&](OnlyInstance::Wish wish) {
                                    if (application)
                                        application->carryOut(wish);
                                });
    if (!instance.isFirst())
        return 0;
    Settings::shared(); // tells `localized` the language
    application.emplace();
    const int status = QGuiApplication::exec();
    application.reset(); // which puts back what it has borrowed
    leaveClipboard();
    return status;
}

} // namespace vebo
