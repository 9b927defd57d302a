#pragma once

#include <optional>
#include <QString>

#include "base/text.h"

namespace vebo {

/// Something more to do for an online provider once its key works.
struct AccountStep {
    Text title;
    QString url;
    QString symbol;
    /// What the screen guide is asked to show, in the user's own words.
    std::optional<Text> guide;

    bool operator==(const AccountStep &) const = default;
};

} // namespace vebo
