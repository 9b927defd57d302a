#pragma once

#include <optional>
#include <variant>

#include "language/intent_values.h"

namespace vebo {

struct FindFiles {
    QString query;
    FileKind kind = FileKind::any;
    bool operator==(const FindFiles &) const = default;
};
/// One of the files found last, or else the best for the query.
struct OpenFile {
    std::optional<int> index; ///< 0 for the first
    std::optional<QString> query;
    bool operator==(const OpenFile &) const = default;
};

using FileRequest = std::variant<FindFiles, OpenFile>;

} // namespace vebo
