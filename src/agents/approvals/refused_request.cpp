/*
 * Remembers the last refusal along with the number of the user's newest request or question, so
 * that a later wish, which changes that number, closes the matter.
 */
#include "agents/approvals/refused_request.h"

#include "language/agreement.h"
#include "language/words.h"
#include "model/skill_io.h"

namespace vebo {

void RefusedRequest::note(const Asker &asker) {
    asker_ = asker;
    refusedAfter_ = lastWish();
}

int RefusedRequest::lastWish() const {
    const auto *last = io_.history().newest({History::Kind::request, History::Kind::question});
    return last ? last->number : 0;
}

OpenMatter::Reception RefusedRequest::take(const UserWords &words) {
    if (words.areUnaddressed || !words.mayDecide() ||
        !Agreement::allowsAfterAll(Request(words.text).words()))
        return Reception::notMine;
    // Emptied as it is read, so a refusal is taken back once at most. The matter must be open,
    // since there has to be an asker.
    const Asker asker = *std::exchange(asker_, std::nullopt);
    asker.allowLater(asker.request);
    return Reception::answered;
}

} // namespace vebo
