/*
 * Connects the result page to the notch's toast and to the actions that copy or insert the result.
 */
#include "ui/pages/result_view_model.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/notch_actions.h"

namespace vebo {

QString ResultViewModel::copyLabel() {
    return localized("Copia", "Copy");
}

QString ResultViewModel::replaceLabel() {
    return localized("Sostituisci", "Replace");
}

void ResultViewModel::copy() {
    if (NotchActions *actions = model().actions())
        actions->copyResult();
}

void ResultViewModel::replace() {
    if (NotchActions *actions = model().actions())
        actions->insertResult();
}

ModelParts ResultViewModel::parts() const {
    return {&model().notch()};
}

void ResultViewModel::refresh() {
    // Without a toast a default one replaces the last, so no old notice stays behind.
    toast_ = model().notch().toast().value_or(Toast());
}

} // namespace vebo
