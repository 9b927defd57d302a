#include <QClipboard>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QPainter>
#include <QRasterWindow>

namespace {

void report(const QString &line) {
    std::puts(qPrintable(line));
    std::fflush(stdout);
}

class Canvas : public QRasterWindow {
    void paintEvent(QPaintEvent *) override {
        QPainter(this).fillRect(0, 0, width(), height(), pastes_ % 2 ? Qt::lightGray : Qt::white);
    }
    void mousePressEvent(QMouseEvent *) override { report("down"); }
    void mouseReleaseEvent(QMouseEvent *) override { report("up"); }
    void keyPressEvent(QKeyEvent *event) override {
        const QClipboard *const clipboard = QGuiApplication::clipboard();
        if (event->key() == Qt::Key_Delete)
            report("delete");
        else if (event->matches(QKeySequence::Paste) && clipboard->text().isEmpty())
            report(QString("picture %1").arg(clipboard->image().width()));
        else if (event->matches(QKeySequence::Paste))
            report("text " + clipboard->text().left(11));
        pastes_ += event->matches(QKeySequence::Paste);
        update();
    }

    int pastes_ = 0;
};

} // namespace

// fake-canvas TITLE
//
// A drawing program that writes a line for what is done to it: "down", "up", "delete", and for a
// paste, which changes its colour, "picture" and its width, or "text" and how that begins.
int main(int argc, char **argv) {
    const QGuiApplication application(argc, argv);
    Canvas canvas;
    canvas.setTitle(QGuiApplication::arguments().value(1));
    canvas.setGeometry(100, 200, 1200, 400);
    canvas.show();
    return QGuiApplication::exec();
}
