#pragma once

#include <optional>
#include <QList>
#include <QString>

namespace vebo {

/// Something more to do for an online provider once its key works.
struct AccountStep {
    QString titleIT;
    QString titleEN;
    QString url;
    QString symbol;
    std::optional<QString> guideIT;
    std::optional<QString> guideEN;

    bool operator==(const AccountStep &) const = default;
};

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
