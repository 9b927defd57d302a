#include "platform/linux/dbus/mpris_players.h"

#include <QDBusArgument>

#include "platform/linux/dbus/mpris.h"

namespace vebo {

namespace {

struct Command {
    const char *method;
    const char *ability; ///< the property that says whether it would do anything
};

Command command(MediaKey key) {
    switch (key) {
    case MediaKey::playPause:
        return {"PlayPause", "CanPause"};
    case MediaKey::play:
        return {"Play", "CanPlay"};
    case MediaKey::pause:
        return {"Pause", "CanPause"};
    case MediaKey::next:
        return {"Next", "CanGoNext"};
    case MediaKey::previous:
        return {"Previous", "CanGoPrevious"};
    case MediaKey::restart:
        return {"Seek", "CanSeek"};
    }
}

/// How likely the user means this one; 0 when the key would do nothing there.
int rank(const QVariantMap &state, const Command &command) {
    if (!state.value(command.ability, true).toBool())
        return 0;
    const QString status = state.value("PlaybackStatus").toString();
    return status == "Playing" ? 3 : status == "Paused" ? 2 : 1;
}

} // namespace

Task<Result<>> MprisPlayers::press(MediaKey key) {
    const QStringList names = CO_TRY(co_await Mpris::names());
    const Command wanted = command(key);
    QString best;
    QVariantMap bestState;
    for (const QString &name : names) {
        const QVariantMap state =
            (co_await DBus::properties(Mpris::player(name))).value_or(QVariantMap());
        if (!state.isEmpty() &&
            rank(state, wanted) > (best.isEmpty() ? 0 : rank(bestState, wanted))) {
            best = name;
            bestState = state;
        }
    }
    if (best.isEmpty())
        co_return failure(Error::Code::notFound, {}, "no media player");
    QVariantList arguments;
    if (key == MediaKey::restart)
        arguments += -bestState.value("Position").toLongLong();
    CO_TRY(co_await DBus::call(Mpris::player(best), wanted.method, arguments));
    co_return Result<>();
}

} // namespace vebo
