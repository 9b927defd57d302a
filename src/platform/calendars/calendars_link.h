#pragma once

/// What Vebo and vebo-calendars say to each other, through its input and output, line by line.
/// Texts are in Base64, and "-" where there is none.
///
/// `read` is answered by `done TEXT`, `write ID TEXT` by `done -`, and either by `failed` when it
/// can't be done. In between `changed` tells that some program has changed a calendar.
namespace vebo::CalendarsLink {

constexpr char nothing[] = "-";

} // namespace vebo::CalendarsLink
