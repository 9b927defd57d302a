#pragma once

#include "model/providers/setup_card.h"
#include "model/state/model_part.h"
#include "model/values/update_info.h"

namespace vebo {

/// The first launch, the set-up of providers, and updates.
class SetupState : public ModelPart {
    Q_OBJECT

    VEBO_OBSERVABLE(int, onboardingStep, setOnboardingStep, 0)
    VEBO_OBSERVABLE(bool, providerSetupActive, setProviderSetupActive, false)
    VEBO_OBSERVABLE(QString, providerSetupLine, setProviderSetupLine, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<SetupCard>, setupCard, setSetupCard, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<UpdateInfo>, update, setUpdate, {})
};

} // namespace vebo
