#pragma once

#include "testing/user_programs.h"

namespace vebo {

inline const QByteArray threeCircles =
    R"(<svg viewBox="0 0 9 9"><circle r="3"/><circle r="2"/><circle r="1"/></svg>)";

/// A `codex` that leaves its prompt in ~/prompt and gives this answer.
inline void installDrawingCodex(const QByteArray &answer = threeCircles) {
    UserPrograms::install("codex", R"(cat > ~/prompt; while [ "$1" != -o ]; do shift; done; )"
                                   "echo '" +
                                       answer + R"(' > "$2")");
}

} // namespace vebo
