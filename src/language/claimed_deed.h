#pragma once

class QString;

namespace vebo {

/// Whether an answer tells that something has just been done: "Done!", "I've set your alarm."
/// A text that was written or changed comes with the answer and is no such deed.
bool claimsDeed(const QString &answer);

/// Whether it begins with a deed of the speaker's own, of any kind: "I've sent it", "I pressed
/// Save", "L'ho inviato"; not "It had been sent".
bool tellsOwnDeed(const QString &summary);

} // namespace vebo
