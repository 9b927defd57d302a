#pragma once

#include <variant>

#include <QString>

namespace vebo {

struct RememberFact {
    QString text;
    bool operator==(const RememberFact &) const = default;
};
struct ForgetFact {
    QString text; ///< some words of it, or "everything"
    bool operator==(const ForgetFact &) const = default;
};

using MemoryRequest = std::variant<RememberFact, ForgetFact>;

} // namespace vebo
