#pragma once

#include "platform/linux/dbus/dbus.h"
#include "platform/music_programs.h"

/// How media players offer themselves on D-Bus.
namespace vebo::Mpris {

inline constexpr char namePrefix[] = "org.mpris.MediaPlayer2.";
inline constexpr char path[] = "/org/mpris/MediaPlayer2";
inline constexpr char interface[] = "org.mpris.MediaPlayer2.Player";

DBus::Object player(const QString &service);

/// The names of all players.
Task<Result<QStringList>> names();
/// What a media key asks of a player.
struct Command {
    const char *method;
    const char *ability; ///< the property that says whether it would do anything
};
Command command(MediaKey key);
/// Of all players, the one that plays gets the key, or else one that could.
Task<Result<>> press(MediaKey key);

/// Not a browser, nor something that only passes on what plays elsewhere.
bool isMusicProgram(const QString &name);

/// What a player's properties say; nothing when it is stopped, or shows a film.
std::optional<ProgramTrack> track(const QVariantMap &properties);

} // namespace vebo::Mpris
