#pragma once

class QString;

namespace vebo::Pointing {

/// Whether a request speaks of what stands before the user without saying what it is: "is this
/// right?", "translate it", "what does the email say". A brain may read that for it.
bool isAtWhatIsSeen(const QString &said);

} // namespace vebo::Pointing
