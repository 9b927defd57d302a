#pragma once

#include "base/clock.h"
#include "screen/operate/keyboard_focus.h"

namespace vebo {

struct Desktop;

/// Sees to it that a field or a table's cell takes what is typed as it is.
class FieldEntry {
public:
    FieldEntry(Clock &clock, Desktop &desktop)
        : clock_(clock)
        , desktop_(desktop) {}

    void note(const QString &text, const KeyboardFocus &focus);
    /// Something was written, and not yet ended.
    bool isOpen() const { return !written_.isEmpty(); }
    /// Call it before the Return or Tab that ends the text.
    Task<Result<>> complete(KeyboardFocus focus, QString text);
    /// Call it after that one.
    Task<> compare(KeyboardFocus focus);

    /// What has become of an entry in a table that isn't as it was written; empty for none.
    QString takeRemark() { return std::exchange(remark_, {}); }

private:
    Clock &clock_;
    Desktop &desktop_;
    UIElement place_; ///< the table's cell or the paragraph that has the keyboard
    QString written_; ///< there
    QString remark_;
};

} // namespace vebo
