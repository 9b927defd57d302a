// vebo-pages FOLDER writes a picture, with its description in JSON, of everything that the notch
// can show, in both languages. Whatever QML complains of makes it fail, and so does a control that
// has no name for screen readers.

#include <iostream>

#include <QAccessible>
#include <QDir>
#include <QGuiApplication>
#include <QQmlEngine>
#include <QQmlIncubationController>
#include <QQuickItem>
#include <QQuickView>
#include <QTemporaryDir>

#include "base/text.h"
#include "developer/debug_snapshot.h"
#include "developer/pages/buddy_states.h"
#include "developer/pages/named_states.h"
#include "developer/pages/sheets.h"
#include "model/settings.h"
#include "ui/answers/details_window.h"
#include "ui/buddy/buddy_panels.h"
#include "ui/kit/hand_moved_time.h"
#include "ui/kit/view_model.h"
#include "ui/panel/notch_window.h"

using namespace vebo;

namespace {

bool hasWarnings = false;
QString pictureName; ///< of the one being made

void noteWarnings(QtMsgType type, const QMessageLogContext &, const QString &text) {
    hasWarnings |= type != QtDebugMsg && type != QtInfoMsg;
    std::cerr << pictureName.toStdString() << ": " << text.toStdString() << std::endl;
}

/// A screen reader has nothing to say of a control without a name.
void checkNames(const QAccessibleInterface &item) {
    const auto *shown = qobject_cast<QQuickItem *>(item.object());
    if (shown && shown->isVisible() && item.role() != QAccessible::StaticText &&
        item.text(QAccessible::Name).isEmpty())
        qWarning() << "no name for" << item.object();
    for (int index = 0; index < item.childCount(); ++index)
        checkNames(*item.child(index));
}

void show(const NamedState &state, const QUrl &content, QSize size, HandMovedTime &time) {
    pictureName = state.name + localized(".it", ".en");
    SystemClock clock;
    AppModel model(clock);
    Settings::shared().setMascot(MascotKind::vebo);
    Settings::shared().setWakeWordEnabled(true);
    Settings::shared().setFullAuto(false);
    Settings::shared().setNtfyEnabled(false);
    state.setUp(model);
    QQuickView view;
    showModel(*view.engine(), model);
    view.setColor("#8fb3d6"); // offscreen nothing is transparent
    view.setResizeMode(QQuickView::SizeRootObjectToView);
    view.resize(size);
    view.setSource(content);
    time.pass(100ms);
    view.grabWindow(); // rows and columns put their items in place for a frame, and the notch grows
    time.pass(1s);
    if (QQmlIncubationController *rows = view.engine()->incubationController())
        rows->incubateFor(1000); // those below a list's edge are made little by little
    checkNames(*view.accessibleRoot());
    DebugSnapshot::save(view, model, pictureName);
}

/// On a white page and on a dark one.
void show(const BuddyState &state, HandMovedTime &time) {
    const QRectF screen({}, buddyScreen);
    SystemClock clock;
    AppModel model(clock);
    BuddyController buddy(clock, {.notch = [&] { return NotchGeometry::on(screen); }});
    state.setUp(buddy);
    buddy.model().setSquash(1);
    QQuickView view;
    showModel(*view.engine(), model);
    view.setResizeMode(QQuickView::SizeRootObjectToView);
    view.resize(buddyScreen);
    BuddyPanels::fill(view, buddy, screen);
    time.pass(1s);
    for (const auto &[name, color] : {std::pair{"-light", "white"}, {"-dark", "#24272e"}}) {
        pictureName = state.name + name + localized(".it", ".en");
        view.setColor(color);
        DebugSnapshot::save(view, model, pictureName);
    }
}

} // namespace

int main(int argc, char **argv) {
    if (argc < 2 || argv[1][0] == '-') {
        std::cerr << "usage: vebo-pages FOLDER [WORD]" << std::endl;
        return 2;
    }
    const QTemporaryDir data; // the pictures show nobody's own settings
    qputenv("XDG_DATA_HOME", data.path().toUtf8());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("VEBO_SNAPSHOT_DIR", argv[1]);
    if (!QDir().mkpath(argv[1])) {
        std::cerr << "can't make the folder " << argv[1] << std::endl;
        return 1;
    }

    QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    const QGuiApplication application(argc, argv);
    qInstallMessageHandler(noteWarnings);
    HandMovedTime time;
    for (const char *locale : {"it-IT", "en-US"}) {
        Settings::shared().setLocaleID(locale);
        for (const NamedState &state : namedStates()) {
            if (state.name.contains(argc > 2 ? argv[2] : ""))
                show(state, NotchWindow::content(), NotchWindow::canvas, time);
        }
        for (const BuddyState &state : buddyStates()) {
            if (state.name.contains(argc > 2 ? argv[2] : ""))
                show(state, time);
        }
        const QRectF details = DetailsWindow::frame(NotchGeometry::on({0, 0, 1440, 900}), 900);
        for (const NamedState &state : detailsStates())
            show(state, DetailsWindow::content(), details.size().toSize(), time);
    }
    for (const int side : {24, 96}) // in the notch, and on pages
        mascotSheet(side, application.devicePixelRatio())
            .save(QDir(argv[1]).filePath(QString("mascots-%1.png").arg(side)));
    const auto savePet = [&](const QString &prefix, auto kind) {
        petSheet(kind, application.devicePixelRatio())
            .save(QDir(argv[1]).filePath(prefix + enumName(kind) + ".png"));
    };
    if (QString("pet").contains(argc > 2 ? argv[2] : "")) {
        for (const PetSceneKind kind : enumValues<PetSceneKind>)
            savePet("pet-", kind);
        for (const PetRingKind kind : enumValues<PetRingKind>)
            savePet("pet-ring-", kind);
    }
    silhouetteSheet().save(QDir(argv[1]).filePath("silhouettes.png"));
    return hasWarnings;
}
