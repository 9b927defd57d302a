/*
 * Keeps the model as a property of the QML engine, where view models fetch it, and refreshes a
 * view model when its sources change.
 */
#include "ui/kit/view_model.h"

#include "model/settings.h"

namespace vebo {

static constexpr char shown[] = "shownModel";

void showModel(QQmlEngine &engine, AppModel &model) {
    engine.addImportPath("qrc:/");
    engine.setProperty(shown, QVariant::fromValue(&model));
}

AppModel &shownModel(const QQmlEngine &engine) {
    // showModel() must have run on this engine first, as the pointer is dereferenced unchecked.
    return *engine.property(shown).value<AppModel *>();
}

void ViewModel::componentComplete() {
    const auto update = [this] {
        // Comes before the signal, so that whoever listens reads the new values.
        refresh();
        Q_EMIT changed();
    };
    for (const ModelPart *part : parts())
        connect(part, &ModelPart::changed, this, update);
    const auto onSettings = connect(&Settings::shared(), &Settings::changed, this, update);
    // A Repeater deletes its rows later, perhaps after the model.
    connect(model_, &QObject::destroyed, this, [onSettings] { disconnect(onSettings); });
    update();
}

} // namespace vebo
