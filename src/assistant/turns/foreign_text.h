#pragma once

#include "model/deeds/deed.h"

namespace vebo {

/// What others have written and a brain has read. It may want something of whoever reads it.
class ForeignText {
public:
    explicit ForeignText(QString text)
        : text_(std::move(text)) {}

    /// Whether it speaks of the very thing that the deed ends or changes.
    bool speaksOf(const Deed &deed) const;
    /// Whether some order in it may mean the deed, or it speaks to assistants at all.
    bool mayOrder(const Deed &deed) const;

private:
    QString text_;
};

} // namespace vebo
