#pragma once

namespace vebo {

/// What Vebo needs the user's consent, or something of the system, for.
enum class PermissionKind { microphone, speech, accessibility, calendars, reminders, screen };

/// Without these Vebo can't listen and act.
constexpr bool isNeeded(PermissionKind kind) {
    return kind <= PermissionKind::accessibility;
}

} // namespace vebo
