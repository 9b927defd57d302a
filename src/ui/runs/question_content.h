#pragma once

#include <QVariantList>

#include "model/jobs/run_view_model.h"
#include "ui/markdown/flow_paragraph.h"

namespace vebo {

struct OptionContent {
    Q_GADGET
    Q_PROPERTY(QString label MEMBER label)
    Q_PROPERTY(QString description MEMBER description)

public:
    QString label;
    QString description;

    bool operator==(const OptionContent &) const = default;
};

/// A question of an agent, with the answers among which to choose or a field to write one.
struct QuestionContent {
    Q_GADGET
    Q_PROPERTY(QString header MEMBER header)
    Q_PROPERTY(vebo::FlowParagraphs text MEMBER text)
    Q_PROPERTY(QVariantList options MEMBER options)
    Q_PROPERTY(bool isMultiSelect MEMBER isMultiSelect)
    Q_PROPERTY(QString placeholder MEMBER placeholder)

public:
    QString header;
    FlowParagraphs text;
    QVariantList options; ///< of OptionContent
    bool isMultiSelect = false;
    QString placeholder; ///< of the field

    bool operator==(const QuestionContent &) const = default;
};

QuestionContent questionContent(const AgentQuestion &question);

} // namespace vebo
