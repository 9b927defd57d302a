#pragma once

#include <memory>
#include <optional>
#include <span>

#include <QHash>

namespace vebo {

/// The user's keyboard layout, with its unused keys lent to the characters that it lacks. It is
/// exactly as before once this is gone.
class TypingLayout {
public:
    struct Stroke {
        quint8 key = 0;
        bool withShift = false;
    };

    TypingLayout();
    ~TypingLayout();

    /// Reads which layout is chosen now, and Caps Lock.
    void readState();
    /// Nothing when the character has no key, neither its own nor a lent one.
    std::optional<Stroke> stroke(char32_t character) const;
    /// Lends keys to the first characters that need one, in place of those that had them before.
    void lendKeys(std::span<const char32_t> text);
    bool hasLentKeys() const { return !lent_.isEmpty(); }

private:
    struct Server;
    std::unique_ptr<Server> server_;
    QHash<unsigned long, Stroke> own_, lent_; ///< by the symbol that they give
};

} // namespace vebo
