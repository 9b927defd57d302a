#include "language/pointing.h"

#include <algorithm>

#include "language/clause.h"
#include "language/vocabulary/matters.h"

namespace vebo {

bool Pointing::isAtWhatIsSeen(const QString &said) {
    return std::ranges::any_of(Clause::of(said), [](const Clause &clause) {
        return clause.pointsBack() || clause.says(V::called::seen);
    });
}

} // namespace vebo
