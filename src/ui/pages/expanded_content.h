#pragma once

#include "base/observable.h"
#include "model/app_model.h"

namespace vebo {

/// What stands around the page of the open notch.
struct ExpandedContent {
    Q_GADGET
    VEBO_SHOWN(QString, title)
    VEBO_SHOWN(QString, parentPage) ///< empty for a page that has none
    VEBO_SHOWN(QString, microphoneSymbol)
    VEBO_SHOWN(QString, microphoneHint)
    VEBO_SHOWN(QString, jobs)
    VEBO_SHOWN(bool, canStop) ///< the run on show
    VEBO_SHOWN(bool, canOpenApp)
    VEBO_SHOWN(bool, isError) ///< the notice tells of one
    /// What is being heard, was done or is being said: the closed notch would write it under
    /// itself.
    VEBO_SHOWN(QString, notice)
};

ExpandedContent expandedContent(const AppModel &model);

} // namespace vebo
