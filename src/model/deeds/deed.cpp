/*
 * Tells a deed's effect and reads from the constants of the case that it holds, with exceptions
 * for git commands.
 */
#include "model/deeds/deed.h"

namespace vebo {

Deed::Deed(const Deed &) = default;
Deed::Deed(Deed &&) noexcept = default;
Deed &Deed::operator=(const Deed &) = default;
Deed &Deed::operator=(Deed &&) noexcept = default;
Deed::~Deed() = default;

bool operator==(const Deed &one, const Deed &other) {
    // Without the casts, == would call this operator again without end.
    return static_cast<const DeedCases &>(one) == static_cast<const DeedCases &>(other);
}

Effect effectOf(const Deed &deed) {
    using enum GitCommand;
    const auto *git = std::get_if<deed::Git>(&deed);
    const bool asksItself = git && (git->command == push || git->command == pr);
    // `<=` covers summary and show, so it relies on their coming first in GitCommand. Commit,
    // commitAndPush, merge and undo stay lasting.
    return asksItself || (git && git->command <= show)
               ? Effect::none
               : std::visit([]<typename Case>(const Case &) { return Case::effect; }, deed);
}

Reads readsOf(const Deed &deed) {
    return std::visit([]<typename Case>(const Case &) { return Case::reads; }, deed);
}

bool tellsOfOthers(const Deed &deed, const DeedOutcome &outcome) {
    const Reads reads = readsOf(deed);
    // A reminder added without an answer reads records, yet gives false.
    return outcome.kind == DeedOutcome::Kind::done &&
           (reads == Reads::foreignTexts || (reads == Reads::records && outcome.hasAnswer()));
}

} // namespace vebo
