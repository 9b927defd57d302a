#include <QFile>
#include <QGuiApplication>
#include <QQmlComponent>
#include <QQuickItem>
#include <QQuickTextDocument>
#include <QQuickView>
#include <QTextDocument>

// fake-editor NAME FILE
//
// A program with one text field, as a user may have it open. Its windows are known by NAME, and
// FILE always holds what stands in the field.
int main(int argc, char **argv) {
    QGuiApplication application(argc, argv);
    const QStringList arguments = QGuiApplication::arguments();
    if (arguments.size() != 3) {
        qWarning("fake-editor NAME FILE");
        return 2;
    }
    QGuiApplication::setApplicationName(arguments[1]);

    QQuickView window;
    QQmlComponent component(window.engine());
    component.setData("import QtQuick\nTextEdit { focus: true }", QUrl());
    QObject *const field = component.create();
    window.setContent(QUrl(), &component, field);
    window.setResizeMode(QQuickView::SizeRootObjectToView);
    window.resize(600, 400);

    const QTextDocument *const text =
        field->property("textDocument").value<QQuickTextDocument *>()->textDocument();
    QObject::connect(text, &QTextDocument::contentsChanged, &window, [&] {
        QFile file(arguments[2]);
        if (file.open(QFile::WriteOnly))
            file.write(text->toPlainText().toUtf8());
    });
    window.show();
    return QGuiApplication::exec();
}
