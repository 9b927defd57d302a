#pragma once

#include "model/app_model.h"
#include "ui/kit/shown.h"

namespace vebo {

/// What stands around the page of the open notch.
struct ExpandedContent {
    Q_GADGET
    VEBO_SHOWN(QString, title)
    VEBO_SHOWN(QString, parentPage) ///< empty for a page that has none
    VEBO_SHOWN(bool, isWorking)
    VEBO_SHOWN(QString, microphoneSymbol)
    VEBO_SHOWN(QString, microphoneHint)
    VEBO_SHOWN(QString, jobs)
    VEBO_SHOWN(bool, isOnJobs)
    VEBO_SHOWN(QString, history)
    VEBO_SHOWN(bool, isOnHistory)
    VEBO_SHOWN(bool, canStop) ///< the run on show
    VEBO_SHOWN(bool, canOpenApp)
    VEBO_SHOWN(QString, openApp)
    VEBO_SHOWN(bool, isFullAuto)
    VEBO_SHOWN(bool, isError) ///< the notice tells of one
    /// What is being heard, was done or is being said: the closed notch would write it under
    /// itself.
    VEBO_SHOWN(QString, notice)

    // For screen readers
    VEBO_SHOWN(QString, back)
    VEBO_SHOWN(QString, close)
    VEBO_SHOWN(QString, talk)
    VEBO_SHOWN(QString, type)
    VEBO_SHOWN(QString, settings)
};

ExpandedContent expandedContent(const AppModel &model);

} // namespace vebo
