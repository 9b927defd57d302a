#include "ui/kit/provider_mark.h"

#include "base/enum_names.h"

namespace vebo {

ProviderMark::ProviderMark(QQuickItem *parent)
    : Symbol(parent) {
    setWeight(QFont::DemiBold);
}

QString ProviderMark::symbol(AITarget target) {
    switch (target) {
    case AITarget::claude:
        return "asterisk";
    case AITarget::chatgpt:
        return "bubble.left.and.bubble.right.fill";
    case AITarget::claudeCode:
        return "chevron.left.forwardslash.chevron.right";
    case AITarget::codex:
        return "terminal.fill";
    case AITarget::gemini:
        return "sparkle";
    }
    Q_UNREACHABLE();
}

void ProviderMark::setTarget(const QString &target) {
    target_ = target;
    const auto known = enumFromName<AITarget>(target);
    setName(known ? symbol(*known) : QString());
}

} // namespace vebo
