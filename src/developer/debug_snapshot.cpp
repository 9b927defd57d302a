#include "developer/debug_snapshot.h"

#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>

#include "model/notch/notch.h"

namespace vebo::DebugSnapshot {

/// The item's place among those that a Repeater or a list made, if one did.
static std::optional<int> repeatedIndex(const QQuickItem &item) {
    for (const QQuickItem *ancestor = &item; ancestor; ancestor = ancestor->parentItem()) {
        const QQmlContext *context = QQmlEngine::contextForObject(ancestor);
        for (const QVariant &index : {ancestor->property("index"),
                                      context ? context->contextProperty("index") : QVariant()}) {
            if (index.typeId() == QMetaType::Int)
                return index.toInt();
        }
    }
    return std::nullopt;
}

static double round(double value) {
    return std::round(value * 100) / 100;
}

static QJsonObject describe(const QQuickItem &item, double opacity) {
    const QColor color = item.property("color").value<QColor>();
    const QRectF area = item.mapRectToItem(nullptr, {0, 0, item.width(), item.height()});
    const auto index = repeatedIndex(item);
    return {
        {"name", index ? item.objectName() + "." + QString::number(*index) : item.objectName()},
        {"x", round(area.x())},
        {"y", round(area.y())},
        {"width", round(area.width())},
        {"height", round(area.height())},
        {"text", item.property("text").toString()},
        {"color", color.isValid() ? color.name() : QString()},
        {"opacity", round(color.isValid() ? opacity * color.alphaF() : opacity)},
        {"visible", item.isVisible()},
    };
}

static void describe(const QQuickItem &item, double opacity, QJsonArray &items) {
    opacity *= item.opacity();
    if (!item.objectName().isEmpty())
        items += describe(item, opacity);
    for (const QQuickItem *child : item.childItems())
        describe(*child, opacity, items);
}

std::optional<QString> directory() {
    constexpr const char *name = "VEBO_SNAPSHOT_DIR";
    return qEnvironmentVariableIsSet(name) ? std::optional(qEnvironmentVariable(name))
                                           : std::nullopt;
}

QJsonObject describe(const QQuickWindow &window, const AppModel &model) {
    QJsonArray items;
    describe(*window.contentItem(), 1, items);
    return {{"phase", enumName(model.notch().phase())},
            {"page", enumName(model.notch().page())},
            {"items", items}};
}

void save(QQuickWindow &window, const AppModel &model, const QString &name) {
    if (!directory())
        return;
    QDir().mkpath(*directory());
    const QString path = QDir(*directory()).filePath(name);
    window.grabWindow().save(path + ".png");
    QFile file(path + ".json");
    if (file.open(QFile::WriteOnly))
        file.write(QJsonDocument(describe(window, model)).toJson());
}

} // namespace vebo::DebugSnapshot
