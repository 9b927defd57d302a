/*
 * Builds the names under which targets are remembered and logged, skipping empty parts: a Claude
 * target may give "claude/haiku".
 */
#include "brains/online/brain_target.h"

#include "base/enum_names.h"

namespace vebo {

QString BrainTarget::key() const {
    QString key = enumName(kind);
    if (!provider.isEmpty())
        key += '/' + provider;
    if (!model.isEmpty())
        key += '/' + model;
    return key;
}

QString BrainTarget::providerKey() const {
    return provider.isEmpty() ? enumName(kind) : provider;
}

} // namespace vebo
