/*
 * Finds media players on D-Bus, turns their properties into a ProgramTrack and sends media keys to
 * them. For a key, press() lists the names, reads the properties of one player after another,
 * weighs them with rank() and calls the method that command() gives. The functions track() and
 * isMusicProgram() judge what they are handed and ask the bus nothing. No player's state is kept
 * between calls, so a key press always starts from fresh properties.
 */
#include "platform/linux/dbus/mpris.h"

#include <QDBusArgument>
#include <QFileInfo>

#include "base/case_table.h"
#include "base/characters.h"

namespace vebo::Mpris {

// A list of artists becomes one line such as "A, B", and a single string counts as a list of one.
// White space is tidied before the cut, so it doesn't use up the 200 characters.
static QString text(const QVariant &value) {
    constexpr qsizetype longest = 200;
    return firstCharacters(value.toStringList().join(", ").simplified(), longest);
}

// 215000000 becomes 215. A missing, negative or unreadable value gives 0, and so does one of 1000
// hours or more.
static double seconds(const QVariant &microseconds) {
    constexpr double longest = 1000 * 60 * 60; // streams claim anything
    const double value = microseconds.toDouble() / 1e6;
    return value > 0 && value < longest ? value : 0;
}

// Only the suffix of the path counts, in upper or lower case: film.MKV is a film, while a web
// address without a suffix is not.
static bool isFilm(const QUrl &address) {
    static const QStringList endings{"avi", "m4v", "mkv", "mov",  "mp4", "mpeg",
                                     "mpg", "ogv", "ts",  "webm", "wmv"};
    return endings.contains(QFileInfo(address.path()).suffix(), Qt::CaseInsensitive);
}

/// How likely the user means this one; 0 when the key would do nothing there.
static int rank(const QVariantMap &state, const Command &command) {
    // A player that doesn't state the ability is taken to have it.
    if (!state.value(command.ability, true).toBool())
        return 0;
    const QString status = state.value("PlaybackStatus").toString();
    return status == "Playing" ? 3 : status == "Paused" ? 2 : 1;
}

DBus::Object player(const QString &service) {
    return {QDBusConnection::sessionBus(), service, path, interface};
}

Task<Result<QStringList>> names() {
    QStringList all =
        CO_TRY(co_await DBus::call(DBus::sessionBus(), "ListNames")).value(0).toStringList();
    all.removeIf([](const QString &name) { return !name.startsWith(namePrefix); });
    co_return all;
}

Command command(MediaKey key) {
    static constexpr CaseTable<MediaKey, Command> commands({
        {MediaKey::playPause, {"PlayPause", "CanPause"}},
        {MediaKey::play, {"Play", "CanPlay"}},
        {MediaKey::pause, {"Pause", "CanPause"}},
        {MediaKey::next, {"Next", "CanGoNext"}},
        {MediaKey::previous, {"Previous", "CanGoPrevious"}},
        {MediaKey::restart, {"Seek", "CanSeek"}},
    });
    return commands[key];
}

// Whole parts between the dots are compared, in lower case:
// org.mpris.MediaPlayer2.firefox.instance1 is turned away for its fourth part, but a part that
// merely contains "firefox" would pass.
bool isMusicProgram(const QString &name) {
    static const QStringList others{
        "brave",      "chrome",  "chromium",   "edge",
        "epiphany",   "firefox", "librewolf",  "msedge",
        "opera",      "vivaldi", "webkit",     "gsconnect",
        "kdeconnect", "valent",  "playerctld", "plasma-browser-integration"};
    return std::ranges::none_of(name.toLower().split('.'),
                                [](const QString &part) { return others.contains(part); });
}

std::optional<ProgramTrack> track(const QVariantMap &properties) {
    const QString status = properties["PlaybackStatus"].toString();
    const auto tags = qdbus_cast<QVariantMap>(properties["Metadata"]);
    const QUrl address(tags["xesam:url"].toString());
    ProgramTrack track{.title = text(tags["xesam:title"]),
                       .artist = text(tags["xesam:artist"]),
                       .album = text(tags["xesam:album"]),
                       .file = address.toLocalFile(),
                       .cover = QUrl(tags["mpris:artUrl"].toString()),
                       .playing = status == "Playing",
                       .duration = seconds(tags["mpris:length"]),
                       .position = seconds(properties["Position"])};
    // A file without a title tag goes by its file name.
    if (track.title.isEmpty())
        track.title = text(address.fileName());
    if (track.title.isEmpty() || isFilm(address) || (!track.playing && status != "Paused"))
        return std::nullopt;
    // A radio station keeps its address, and many players their track's id, from song to song.
    track.id = QStringList{address.toString(), track.title, track.artist}.join('\n');
    return track;
}

Task<Result<>> press(MediaKey key) {
    const QStringList all = CO_TRY(co_await names());
    const Command wanted = command(key);
    QString best;
    QVariantMap bestState;
    for (const QString &name : all) {
        const QVariantMap state = (co_await DBus::properties(player(name))).value_or(QVariantMap());
        // The comparison is strict, so the first of equals stays and a rank of 0 is never chosen.
        // If a paused player (2) is followed by a playing one (3), the second takes over.
        if (!state.isEmpty() &&
            rank(state, wanted) > (best.isEmpty() ? 0 : rank(bestState, wanted))) {
            best = name;
            bestState = state;
        }
    }
    if (best.isEmpty())
        co_return failure(Error::Code::notFound, {}, "no media player");
    QVariantList arguments;
    // Seek takes an offset in microseconds, so from position 42000000 it moves by -42000000, back
    // to the start.
    if (key == MediaKey::restart)
        arguments += -bestState.value("Position").toLongLong();
    CO_TRY(co_await DBus::call(player(best), wanted.method, arguments));
    co_return Result<>();
}

} // namespace vebo::Mpris
