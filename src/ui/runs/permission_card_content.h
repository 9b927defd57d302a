#pragma once

#include "model/jobs/run_view_model.h"
#include "ui/markdown/flow_paragraph.h"

namespace vebo {

/// What an agent asks its user and which answers there are. A text that is empty has no place.
struct PermissionCardContent {
    Q_GADGET
    Q_PROPERTY(QColor tint MEMBER tint)
    Q_PROPERTY(QString symbol MEMBER symbol)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString hint MEMBER hint)
    Q_PROPERTY(bool isDestructive MEMBER isDestructive)
    Q_PROPERTY(QString plan MEMBER plan)
    Q_PROPERTY(vebo::FlowParagraphs summary MEMBER summary)
    Q_PROPERTY(QString detail MEMBER detail)
    Q_PROPERTY(QString deny MEMBER deny)
    Q_PROPERTY(QString always MEMBER always)
    Q_PROPERTY(QString alwaysHelp MEMBER alwaysHelp)
    Q_PROPERTY(QString allow MEMBER allow)
    Q_PROPERTY(QString send MEMBER send)
    Q_PROPERTY(QString more MEMBER more)
    Q_PROPERTY(QString less MEMBER less)

public:
    QColor tint;
    QString symbol;
    QString title;
    QString hint;               ///< what the user can say instead
    bool isDestructive = false; ///< then nothing of the command is left out

    QString plan;
    FlowParagraphs summary; ///< the command, file or address
    QString detail;

    QString deny;
    QString always;
    QString alwaysHelp; ///< what it grants
    QString allow;
    QString send; ///< of the options ticked

    QString more, less;

    bool operator==(const PermissionCardContent &) const = default;
};

/// What the card says for a run whose agent waits for the user.
PermissionCardContent permissionCardContent(const RunViewModel &run);

} // namespace vebo
