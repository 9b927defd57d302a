#include "ui/kit/view_model.h"

#include "model/settings.h"

namespace vebo {

void ViewModel::componentComplete() {
    const auto update = [this] {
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
