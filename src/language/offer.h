#pragma once

#include <QString>

/// What an assistant has offered to do, so that a mere yes is enough.
namespace vebo::Offer {

/// The question at the end of an answer, or else its last offer: "I can set one, if you like."
/// Empty when there is neither.
QString lastIn(const QString &answer);
/// What that offers: "remove the dinner" for "It's on Friday. Shall I remove the dinner?"
QString proposalIn(const QString &answer);

} // namespace vebo::Offer
