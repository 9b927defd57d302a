/*
 * Renders transitions of the notch as PNG strips, so that an animation can be looked at frame by
 * frame. main prepares an offscreen, software-drawn Qt, then hands the entries of the films table
 * to shoot and stops at the first strip that can't be saved. In shoot a fresh model gets the state
 * before, the view settles, the change is made, and frames are grabbed while time is moved by
 * hand. Films share no model, so their order in the table doesn't matter.
 */
#include <iostream>

#include <QDir>
#include <QGuiApplication>
#include <QPainter>
#include <QQmlEngine>

#include "model/notch/notch.h"
#include "model/state/voice_state.h"
#include "ui/kit/hand_moved_time.h"
#include "ui/kit/view_model.h"
#include "ui/panel/notch_window.h"

using namespace vebo;

namespace {

constexpr int gap = 6;

/// A movement of the notch from one state to the next.
struct Film {
    const char *name;
    std::function<void(AppModel &)> before;
    std::function<void(AppModel &)> after;
    QSize area; ///< of the canvas, in the middle of its top
    milliseconds step = 32ms;
};

const Toast toast{.text = "Timer set for 10 minutes", .symbol = "timer"};

// Each entry has the state it starts from and the change that is filmed. In drip the thinking is
// still on when the toast comes; drip-falls starts with the toast and takes it away.
const std::vector<Film> films{
    {"hover",
     [](AppModel &) {},
     [](AppModel &model) { model.notch().setIsHovering(true); },
     {280, 60}},
    {"wings",
     [](AppModel &) {},
     [](AppModel &model) { model.voice().setIsThinking(true); },
     {320, 60}},
    {"listen",
     [](AppModel &) {},
     [](AppModel &model) { model.voice().setIsListening(true); },
     {320, 80}},
    {"drip",
     [](AppModel &model) { model.voice().setIsThinking(true); },
     [](AppModel &model) { model.notch().setToast(toast); },
     {320, 80}},
    {"drip-falls",
     [](AppModel &model) { model.notch().setToast(toast); },
     [](AppModel &model) { model.notch().setToast({}); },
     {320, 80}},
    {"open",
     [](AppModel &model) { model.notch().setIsHovering(true); },
     [](AppModel &model) { model.notch().setIsExpanded(true); },
     {660, 320}},
    {"close",
     [](AppModel &model) { model.notch().setIsExpanded(true); },
     [](AppModel &model) { model.notch().setIsExpanded(false); },
     {660, 320}},
};

QImage shoot(const Film &film) {
    SystemClock clock;
    AppModel model(clock);
    film.before(model);

    HandMovedTime time;
    QQuickView view;
    view.setColor("#8fb3d6");
    view.setResizeMode(QQuickView::SizeRootObjectToView);
    view.resize(NotchWindow::canvas);
    showModel(*view.engine(), model);
    view.setSource(NotchWindow::content());
    view.show();
    // Lets the starting state finish its own movement, so that the strip shows only what after
    // sets going.
    time.pass(2s);
    film.after(model);

    constexpr int frames = 15;
    // Both 3 and 5 divide 15, so no cell stays empty: a film 660 wide gets 3 columns and 5 rows,
    // one 320 wide gets 5 columns and 3 rows.
    const int columns = film.area.width() > 400 ? 3 : 5;
    const double scale = view.devicePixelRatio();
    const QSize cell = film.area + QSize(gap, gap);
    const QSize size(cell.width() * columns, cell.height() * (frames / columns));
    QImage strip((QSizeF(size) * scale).toSize(), QImage::Format_RGB32);
    strip.setDevicePixelRatio(scale);
    strip.fill(Qt::white);
    QPainter painter(&strip);
    const QRect part({(NotchWindow::canvas.width() - film.area.width()) / 2, 0}, film.area);
    for (int frame = 0; frame < frames; ++frame) {
        const QPoint corner(frame % columns * cell.width(), frame / columns * cell.height());
        const QImage picture = view.grabWindow();
        // The target is in the strip's logical units, but the source counts the picture's real
        // pixels: at scale 2, a part 320 wide is read as 640.
        painter.drawImage(QRectF(corner, film.area), picture,
                          QRectF(part.topLeft() * scale, QSizeF(part.size()) * scale));
        // Time moves after the grab, so the first frame is at 0 ms and the last at 14 × 32 = 448
        // ms.
        time.pass(film.step);
    }
    return strip;
}

} // namespace

/// Writes the movements of the notch frame by frame into a folder.
int main(int argc, char **argv) {
    // Qt reads the platform when the application is made, so this has to come before it.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
    const QGuiApplication application(argc, argv);
    if (argc != 2 || !QDir().mkpath(argv[1])) {
        std::cerr << "Usage: vebo-films FOLDER (QT_SCALE_FACTOR=2 for a fine screen)\n";
        return 1;
    }
    for (const Film &film : films) {
        if (!shoot(film).save(QDir(argv[1]).filePath(film.name + QString(".png"))))
            return 1;
    }
}
