#pragma once

class QString;

namespace vebo {

/// Whether it begins with a deed of the speaker's own, of any kind: "I've sent it", "I pressed
/// Save", "L'ho inviato"; not "It had been sent".
bool tellsOwnDeed(const QString &summary);

} // namespace vebo
