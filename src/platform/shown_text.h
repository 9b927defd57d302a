#pragma once

#include <vector>

#include <QString>

namespace vebo {

struct UINode;

/// A piece of what a window shows to its reader.
struct ShownText {
    enum class Kind {
        text,   ///< a whole paragraph, with the words of its links and of what is set in bold
        button, ///< its label
        field,  ///< without a text: what stands inside is never read along
    };

    Kind kind = Kind::text;
    QString text;

    bool operator==(const ShownText &) const = default;

    /// All pieces, in reading order.
    static std::vector<ShownText> of(const UINode &window);
};

} // namespace vebo
