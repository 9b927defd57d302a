#include "ui/kit/view_model.h"

#include "model/settings.h"

namespace vebo {

void ViewModel::componentComplete() {
    const auto update = [this] {
        refresh();
        Q_EMIT changed();
    };
    connect(model_, &AppModel::changed, this, update);
    connect(&Settings::shared(), &Settings::changed, this, update);
    update();
}

} // namespace vebo
