#include "ui/kit/provider_mark.h"

#include "base/enum_names.h"

namespace vebo {

ProviderMark::ProviderMark(QQuickItem *parent)
    : Symbol(parent) {
    setWeight(QFont::DemiBold);
}

QString ProviderMark::symbol(AITarget target) {
    return agentEntry(target).symbol;
}

void ProviderMark::setTarget(const QString &target) {
    target_ = target;
    const auto known = enumFromName<AITarget>(target);
    setName(known ? symbol(*known) : QString());
}

} // namespace vebo
