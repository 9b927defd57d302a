#pragma once

#include <optional>
#include <QString>

namespace vebo {

/// Something more to do for an online provider once its key works.
struct AccountStep {
    QString titleIT;
    QString titleEN;
    QString url;
    QString symbol;
    /// What the screen guide is asked to show, in the user's own words.
    std::optional<QString> guideIT;
    std::optional<QString> guideEN;

    bool operator==(const AccountStep &) const = default;
};

} // namespace vebo
