#pragma once

#include <optional>

#include "platform/only_instance.h"

namespace vebo {

/// The words behind the program's name.
class CommandLine {
public:
    CommandLine(int argc, char **argv)
        : words_(argv + (argc > 0 ? 1 : 0), argv + argc) {}

    /// What can be told in the terminal ends the program with this status. Otherwise it goes on.
    std::optional<int> answer() const;
    /// What a Vebo that runs already is to do.
    OnlyInstance::Wish wish() const;

private:
    bool has(std::string_view word) const;

    std::vector<std::string_view> words_;
};

} // namespace vebo
