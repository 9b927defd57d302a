#pragma once

namespace vebo {

/// What an answer has cost.
struct TokenUsage {
    int input = 0;
    int output = 0;

    bool operator==(const TokenUsage &) const = default;
};

} // namespace vebo
