#include <QApplication>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QMainWindow>
#include <QMenuBar>
#include <QPushButton>

static void report(const QString &line) {
    std::puts(qPrintable(line));
    std::fflush(stdout);
}

// fake-form [BUTTONS]
//
// A program with a menu, two fields, a button and as many more as asked for. It writes a line for
// everything that is done to it: "name: Anna", "password", "send", "escape", "pdf". After the name
// "next" the keyboard moves on to the password.
int main(int argc, char **argv) {
    QApplication application(argc, argv);
    QMainWindow window;
    window.setWindowTitle("Order");
    QMenu *const file = window.menuBar()->addMenu("&File");
    file->addAction("&Save", QKeySequence("Ctrl+S"), [] { report("save"); });
    file->addMenu("Export")->addAction("&PDF…", [] { report("pdf"); });
    QObject::connect(window.addAction("", Qt::Key_Escape), &QAction::triggered,
                     [] { report("escape"); });

    auto *const name = new QLineEdit;
    name->setAccessibleName("Name");
    auto *const password = new QLineEdit;
    QObject::connect(name, &QLineEdit::textChanged, [=](const QString &text) {
        report("name: " + text);
        if (text == "next")
            password->setFocus();
    });
    password->setAccessibleName("Password");
    password->setEchoMode(QLineEdit::Password);
    QObject::connect(password, &QLineEdit::textChanged, [] { report("password"); });
    auto *const send = new QPushButton("Send");
    QObject::connect(send, &QPushButton::clicked, [] { report("send"); });
    auto *const notice = new QLabel("La città è chiusa oggi");
    notice->setStyleSheet("color: white; background: #203050; padding: 8px");

    constexpr int columns = 32;
    window.setCentralWidget(new QWidget);
    auto *const rows = new QVBoxLayout(window.centralWidget());
    for (QWidget *widget : std::initializer_list<QWidget *>{name, password, send, notice})
        rows->addWidget(widget);
    const int more = QApplication::arguments().value(1).toInt();
    for (int first = 0; first < more; first += columns) {
        auto *const row = new QWidget;
        row->setFixedSize(columns * 40, 16);
        for (int number = first; number < std::min(first + columns, more); ++number)
            (new QPushButton(QString::number(number), row))
                ->setGeometry((number - first) * 40, 0, 40, 16);
        rows->addWidget(row);
    }
    window.resize(400, 200);
    window.show();
    return QApplication::exec();
}
