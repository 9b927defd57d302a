#pragma once

#include "base/observable.h"
#include "model/jobs/run_view_model.h"
#include "ui/markdown/flow_paragraph.h"

namespace vebo {

/// What an agent asks its user and which answers there are. A text that is empty has no place.
struct PermissionCardContent {
    Q_GADGET
    VEBO_SHOWN(QColor, tint)
    VEBO_SHOWN(QString, symbol)
    VEBO_SHOWN(QString, title)
    VEBO_SHOWN(QString, hint)       ///< what the user can say instead
    VEBO_SHOWN(bool, isDestructive) ///< then nothing of the command is left out

    VEBO_SHOWN(QString, plan)
    VEBO_SHOWN(vebo::FlowParagraphs, summary) ///< the command, file or address
    VEBO_SHOWN(QString, detail)

    VEBO_SHOWN(QString, deny)
    VEBO_SHOWN(QString, always)
    VEBO_SHOWN(QString, alwaysHelp) ///< what it grants
    VEBO_SHOWN(QString, allow)
    VEBO_SHOWN(QString, send) ///< of the options ticked

    bool operator==(const PermissionCardContent &) const = default;
};

/// What the card says for a run whose agent waits for the user.
PermissionCardContent permissionCardContent(const RunViewModel &run);

} // namespace vebo
