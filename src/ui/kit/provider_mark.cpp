/*
 * Looks up the symbol for a target's name and draws it at 0.8 of the side: a side of 20 gives a
 * font size of 16.
 */
#include "ui/kit/provider_mark.h"

#include "base/enum_names.h"
#include "language/ai_target.h"

namespace vebo {

ProviderMark::ProviderMark(QQuickItem *parent)
    : Symbol(parent) {
    weight_ = QFont::DemiBold;
    connect(this, &ProviderMark::targetChanged, this, [this] {
        const auto known = enumFromName<AITarget>(target_);
        // An unknown name leaves the symbol empty.
        name_ = known ? QString(agentEntry(*known).symbol) : QString();
        fontSize_ = side_ * 0.8;
        Q_EMIT changed();
    });
}

} // namespace vebo
