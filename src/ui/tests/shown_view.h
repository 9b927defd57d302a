#pragma once

#include <gtest/gtest.h>
#include <QCoreApplication>
#include <QMouseEvent>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickView>

#include "model/app_model.h"
#include "model/settings.h"
#include "testing/manual_clock.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// A window with a view written in QML, which shows `model`. Whatever QML warns of fails the
/// test.
class ShownView {
public:
    explicit ShownView(const QByteArray &qml) {
        showModel(*view_.engine(), model);
        QObject::connect(view_.engine(), &QQmlEngine::warnings, &view_, [](const auto &warnings) {
            for (const QQmlError &warning : warnings)
                ADD_FAILURE() << warning.toString().toStdString();
        });
        QQmlComponent component(view_.engine());
        component.setData("import QtQuick\nimport Vebo\n" + qml, {});
        auto *item = qobject_cast<QQuickItem *>(component.create());
        if (!item)
            throw std::runtime_error(component.errorString().toStdString());
        view_.resize(item->size().toSize());
        view_.setContent({}, nullptr, item);
        view_.show();
        QCoreApplication::processEvents();
    }

    QQuickItem &root() { return *view_.rootObject(); }
    QQuickItem &item(const char *name) {
        const QList<QQuickItem *> found = items(name);
        if (found.isEmpty())
            throw std::runtime_error(std::string("no item ") + name);
        return *found.first();
    }
    /// All of this name, in their order.
    QList<QQuickItem *> items(const char *name) {
        QList<QQuickItem *> found;
        collect(root(), [&](QQuickItem &item) {
            if (item.objectName() == name)
                found += &item;
        });
        return found;
    }
    template <typename Item>
    QList<Item *> items() {
        QList<Item *> found;
        collect(root(), [&](QQuickItem &item) {
            if (auto *wanted = qobject_cast<Item *>(&item))
                found += wanted;
        });
        return found;
    }

    /// Rows and columns put their items in place for a frame.
    QImage draw() { return view_.grabWindow(); }

    /// Taps an item, in its middle or elsewhere.
    void tap(QQuickItem &item) { tap(item, {item.width() / 2, item.height() / 2}); }
    void tap(QQuickItem &item, QPointF place) {
        draw();
        press(item, place);
        release(item, place);
    }
    void press(QQuickItem &item, QPointF place) {
        send(QEvent::MouseButtonPress, item, place, Qt::LeftButton);
    }
    void drag(QQuickItem &item, QPointF place) {
        send(QEvent::MouseMove, item, place, Qt::LeftButton);
    }
    void release(QQuickItem &item, QPointF place) {
        send(QEvent::MouseButtonRelease, item, place, Qt::NoButton);
    }

    ManualClock clock;
    AppModel model{clock};

private:
    static void collect(QQuickItem &item, const auto &visit) {
        visit(item);
        for (QQuickItem *child : item.childItems())
            collect(*child, visit);
    }
    void send(QEvent::Type type, QQuickItem &item, QPointF place, Qt::MouseButtons held) {
        const QPointF point = item.mapToScene(place);
        const auto button = type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton;
        QMouseEvent event(type, point, view_.mapToGlobal(point), button, held, Qt::NoModifier);
        QCoreApplication::sendEvent(&view_, &event);
        QCoreApplication::processEvents();
    }

    QQuickView view_;
};

} // namespace vebo
