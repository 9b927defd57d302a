/*
 * Sends a media key to the one player on D-Bus that it most likely concerns. For this, press()
 * reads the properties of the players one after another, keeps the best by rank() and calls the
 * key's method there. No state outlasts a press.
 */
#include "platform/media_players.h"

#include <QDBusArgument>

#include "platform/linux/dbus/mpris.h"

namespace vebo {

namespace {

/// How likely the user means this one; 0 when the key would do nothing there.
int rank(const QVariantMap &state, const Mpris::Command &command) {
    // A player that doesn't mention the ability is given the benefit of the doubt.
    if (!state.value(command.ability, true).toBool())
        return 0;
    const QString status = state.value("PlaybackStatus").toString();
    return status == "Playing" ? 3 : status == "Paused" ? 2 : 1;
}

/// The programs that offer their player on D-Bus, which nearly all do.
class MprisPlayers : public MediaPlayers {
public:
    Task<Result<>> press(MediaKey key) override {
        const QStringList names = CO_TRY(co_await Mpris::names());
        const Mpris::Command wanted = Mpris::command(key);
        QString best;
        QVariantMap bestState;
        for (const QString &name : names) {
            // A failed reading becomes an empty map, which is passed over below, so one faulty
            // player doesn't end the search.
            const QVariantMap state =
                (co_await DBus::properties(Mpris::player(name))).value_or(QVariantMap());
            // Of two paused players, both ranked 2, the first one listed stays.
            if (!state.isEmpty() &&
                rank(state, wanted) > (best.isEmpty() ? 0 : rank(bestState, wanted))) {
                best = name;
                bestState = state;
            }
        }
        if (best.isEmpty())
            co_return failure(Error::Code::notFound, {}, "no media player");
        QVariantList arguments;
        // Seek is relative, so minus the current position leads to the start.
        if (key == MediaKey::restart)
            arguments += -bestState.value("Position").toLongLong();
        CO_TRY(co_await DBus::call(Mpris::player(best), wanted.method, arguments));
        co_return Result<>();
    }
};

} // namespace

std::unique_ptr<MediaPlayers> MediaPlayers::ofSystem() {
    return std::make_unique<MprisPlayers>();
}

} // namespace vebo
