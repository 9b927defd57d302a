#pragma once

#include "model/providers/provider_entry.h"

namespace vebo {

/// Where the guided set-up of the online providers stands.
struct SetupCard {
    enum class State { waiting, testing, ok, failed };

    QString provider;
    QString steps;
    QString hint;
    QString status;
    State state = State::waiting;
    int index = 1; ///< counted from 1
    int total = 1;
    QList<AccountStep> accountSteps;

    bool operator==(const SetupCard &) const = default;
};

} // namespace vebo
