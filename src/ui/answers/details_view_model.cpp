#include "ui/answers/details_view_model.h"

#include "base/text.h"
#include "model/state/stealth_state.h"
#include "model/stealth_actions.h"
#include "platform/desktop_limits.h"

namespace vebo {

ModelParts DetailsViewModel::parts() const {
    return {&model().stealth()};
}

void DetailsViewModel::refresh() {
    isThere_ = model().stealth().details().has_value();
    details_ = model().stealth().details().value_or(StealthDetails());
}

QString DetailsViewModel::title() const {
    return details_.topic.value_or(localized("Dettagli", "Details"));
}

QString DetailsViewModel::shortcut() {
    return DesktopLimits::isWayland() ? QString() : localized("Alt+Maiusc+D", "Alt+Shift+D");
}

QString DetailsViewModel::closeLabel() {
    return localized("Chiudi", "Close");
}

void DetailsViewModel::close() {
    if (auto *actions = model().actions<StealthActions>())
        actions->closeDetails();
}

} // namespace vebo
