#pragma once

#include <QtGlobal>

namespace vebo {

/// What an answer has cost.
struct TokenUsage {
    qint64 input = 0;
    qint64 output = 0;

    bool operator==(const TokenUsage &) const = default;
};

} // namespace vebo
