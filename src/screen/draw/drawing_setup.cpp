/*
 * Reads a model's JSON reply into optional parts, each of which can be missing without spoiling
 * the others.
 */
#include "screen/draw/drawing_setup.h"

#include "base/loose_json.h"
#include "screen/operate/key_combo.h"
#include "screen/perceive/grounding.h"

namespace vebo {

namespace {

bool isHarmless(QKeyCombination keys) {
    const Qt::Key key = keys.key();
    // Shift+P passes, Ctrl+P doesn't, and neither does F5.
    return !(keys.keyboardModifiers() & ~Qt::ShiftModifier) &&
           ((key >= Qt::Key_A && key <= Qt::Key_Z) || (key >= Qt::Key_0 && key <= Qt::Key_9));
}

} // namespace

DrawingSetup DrawingSetup::parse(const QString &reply) {
    // Either name is enough; an object with only a "key" is passed over.
    const auto found = lastJsonObject(reply, [](const QJsonObject &object) {
        return object.contains("area") || object.contains("pen");
    });
    DrawingSetup setup;
    if (!found)
        return setup;
    // Wrapped anew under the names that Grounding is given here.
    setup.area = Grounding::box({{"box_2d", found->object["area"]}});
    setup.pen = Grounding::point({{"point_2d", found->object["pen"]}});
    if (const auto keys = KeyCombo::parse(found->object["key"].toString());
        keys && isHarmless(*keys))
        setup.key = keys;
    return setup;
}

} // namespace vebo
