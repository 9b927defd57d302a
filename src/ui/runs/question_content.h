#pragma once

#include <QVariantList>

#include "base/observable.h"
#include "model/jobs/run_view_model.h"
#include "ui/markdown/flow_paragraph.h"

namespace vebo {

struct OptionContent {
    Q_GADGET
    VEBO_SHOWN(QString, label)
    VEBO_SHOWN(QString, description)

    bool operator==(const OptionContent &) const = default;
};

/// A question of an agent, with the answers among which to choose or a field to write one.
struct QuestionContent {
    Q_GADGET
    VEBO_SHOWN(QString, header)
    VEBO_SHOWN(vebo::FlowParagraphs, text)
    VEBO_SHOWN(QVariantList, options) ///< of OptionContent
    VEBO_SHOWN(bool, isMultiSelect)
    VEBO_SHOWN(QString, placeholder) ///< of the field

    bool operator==(const QuestionContent &) const = default;
};

QuestionContent questionContent(const AgentQuestion &question);

} // namespace vebo
