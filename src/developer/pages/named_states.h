#pragma once

#include <vector>

#include "model/app_model.h"
#include "model/notch/notch_page.h"

namespace vebo {

/// A state of the notch for `vebo-pages` to show. Whoever adds a phase, a page or something to see
/// on one adds its states to the table.
struct NamedState {
    QString name;
    std::function<void(AppModel &)> setUp; ///< the language is set already
};

/// The open notch on a page.
NamedState pageState(NotchPage shown, const char *name, std::function<void(AppModel &)> setUp);

std::vector<NamedState> namedStates();

} // namespace vebo
