#include "screen/draw/drawing_setup.h"

#include <QJsonArray>

#include "base/loose_json.h"
#include "screen/operate/key_combo.h"

namespace vebo {

namespace {

QList<double> thousandths(const QJsonValue &list) {
    QList<double> numbers;
    for (const auto value : list.toArray())
        if (const double number = value.toDouble(-1); number >= 0 && number <= 1000)
            numbers += number;
    return numbers;
}

bool isHarmless(QKeyCombination keys) {
    const Qt::Key key = keys.key();
    return !(keys.keyboardModifiers() & ~Qt::ShiftModifier) &&
           ((key >= Qt::Key_A && key <= Qt::Key_Z) || (key >= Qt::Key_0 && key <= Qt::Key_9));
}

} // namespace

DrawingSetup DrawingSetup::parse(const QString &reply) {
    const auto found = lastJsonObject(reply, [](const QJsonObject &object) {
        return object.contains("area") || object.contains("pen");
    });
    DrawingSetup setup;
    if (!found)
        return setup;
    if (const auto n = thousandths(found->object["area"]);
        n.size() == 4 && n[2] > n[0] && n[3] > n[1])
        setup.area = QRectF(QPointF(n[0], n[1]), QPointF(n[2], n[3]));
    if (const auto n = thousandths(found->object["pen"]); n.size() == 2)
        setup.pen = QPointF(n[0], n[1]);
    if (const auto keys = KeyCombo::parse(found->object["key"].toString());
        keys && isHarmless(*keys))
        setup.key = keys;
    return setup;
}

} // namespace vebo
