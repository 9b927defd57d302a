#pragma once

class QString;

namespace vebo {

/// Whether an answer tells that something has just been done: "Done!", "I've set your alarm."
/// A text that was written or changed comes with the answer and is no such deed.
bool claimsDeed(const QString &answer);

} // namespace vebo
