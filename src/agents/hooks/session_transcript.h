#pragma once

class QString;

/// The file in which `claude` keeps a session. Some things stand only there.
namespace vebo::SessionTranscript {

/// Whether the user has interrupted the last turn, of which no hook tells.
bool endsInterrupted(const QString &path);

} // namespace vebo::SessionTranscript
