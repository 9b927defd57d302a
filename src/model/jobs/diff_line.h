#pragma once

#include <QString>

namespace vebo {

struct DiffLine {
    enum class Kind { header, hunk, added, removed, context };

    int id = 0; ///< its index in the diff
    Kind kind = Kind::context;
    QString text;

    bool operator==(const DiffLine &) const = default;
};

} // namespace vebo
