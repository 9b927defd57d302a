#pragma once

#include <functional>
#include <memory>

namespace vebo {

/// Something that the user does with mouse or keyboard.
struct UserInput {
    enum class Kind { move, key, click, scroll };

    Kind kind = Kind::move;
    double distance = 0; ///< of a move, in points
};

/// Tells what the user does in other programs. It leaves out the modifier keys, and all that is
/// meant for Vebo.
class InputWatch {
public:
    static std::unique_ptr<InputWatch> ofSystem();

    /// Whether it tells also of what programs post, Vebo among them.
    enum class Posted { no, yes };

    virtual ~InputWatch() = default;

    /// For as long as the result is kept, which `call` must not drop.
    [[nodiscard]] virtual std::shared_ptr<void> watch(Posted posted,
                                                      std::function<void(UserInput)> call) = 0;
};

} // namespace vebo
