/*
 * Keeps in one place the copying, moving and comparing of a variant with 75 cases.
 */
#include "language/intent.h"

namespace vebo {

Intent::Intent(const Intent &) = default;
Intent::Intent(Intent &&) noexcept = default;
Intent &Intent::operator=(const Intent &) = default;
Intent &Intent::operator=(Intent &&) noexcept = default;
Intent::~Intent() = default;

bool operator==(const Intent &one, const Intent &other) {
    // Without the casts to the base, this operator would call itself without end.
    return static_cast<const IntentCases &>(one) == static_cast<const IntentCases &>(other);
}

} // namespace vebo
