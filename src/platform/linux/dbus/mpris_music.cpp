/*
 * Keeps track of the music players on D-Bus, tells a listener about the current track and passes
 * keys, seeks and volume on to players. The signals and the search in findRunning() both lead to
 * readAgain() and read(), which refreshes an entry of players_ and then calls the listener or
 * passOn(). The choice made by current() decides whom order() and setVolume() address. A lowered
 * volume is noted in held_ and in a file, so that releaseVolume(), or the next start after a
 * crash, can restore the user's own. Nothing is followed until follow() has been called.
 */
#include "platform/music_programs.h"

#include <map>
#include <QDBusArgument>
#include <QDBusMessage>
#include <QDBusServiceWatcher>
#include <QFile>

#include "base/vebo_files.h"
#include "platform/linux/dbus/mpris.h"

namespace vebo {

namespace {

// The limit for an order, and for reading the position before a relative seek.
constexpr milliseconds patience = 3s;

/// Tells of the player that is turned down, for the next start after a crash.
QString heldFile() {
    return VeboFiles::path("lowered-player.json");
}

qlonglong microseconds(double seconds) {
    return qRound64(seconds * 1e6);
}

/// Follows the music players on D-Bus by their signals, and asks nothing while nothing happens.
class MprisMusic : public QObject, public MusicPrograms {
    Q_OBJECT

public:
    // This blocks for 500 ms at most, and not at all if no volume was ever sent.
    ~MprisMusic() override {
        // Another thread sends the messages: when the bus has answered, the last volume is out.
        if (const DBus::Object bus = DBus::sessionBus(); hasSentVolume_)
            bus.bus.call(
                QDBusMessage::createMethodCall(bus.service, bus.path, bus.interface, "GetId"),
                QDBus::Block, 500);
    }

    void follow(Listener listener) override {
        listener_ = std::move(listener);
        QDBusConnection bus = QDBusConnection::sessionBus();
        names_.setConnection(bus);
        names_.addWatchedService("org.mpris.MediaPlayer2*");
        connect(&names_, &QDBusServiceWatcher::serviceOwnerChanged, this,
                &MprisMusic::ownerChanged);
        // The empty service lets the signal come from any sender; readAgain() drops those that
        // have no entry in players_.
        bus.connect({}, Mpris::path, "org.freedesktop.DBus.Properties", "PropertiesChanged", this,
                    SLOT(signalled(QDBusMessage)));
        bus.connect({}, Mpris::path, Mpris::interface, "Seeked", this,
                    SLOT(signalled(QDBusMessage)));
        // This is loaded before the search starts, because read() compares the players it finds
        // with it.
        left_ = VeboFiles::loadAs<HeldVolume>(heldFile());
        calls_.start(findRunning());
    }

    Task<Result<>> press(MediaKey key) override {
        return key == MediaKey::restart ? seek(0) : order(Mpris::command(key).method);
    }

    Task<Result<>> pressAnywhere(MediaKey key) override { return Mpris::press(key); }

    Task<Result<>> seek(double seconds) override {
        const QString owner = current();
        if (owner.isEmpty())
            co_return failure(Error::Code::notFound, {});
        // SetPosition needs the track's id as an object path. Without one, the position is asked
        // for and the difference sent: from 30 to 90 seconds that is 60000000.
        if (const QVariant id = players_.at(owner).trackID;
            id.metaType() == QMetaType::fromType<QDBusObjectPath>())
            co_return co_await order("SetPosition", {id, microseconds(seconds)});
        const QVariantMap now = CO_TRY(co_await DBus::properties(Mpris::player(owner), patience));
        co_return co_await order("Seek", {microseconds(seconds) - now["Position"].toLongLong()});
    }

    std::optional<int> volume() const override {
        // While a volume is held, the player it belongs to counts, even if another has become
        // current. Without any current player the key is empty, which no entry has. A volume
        // beyond 1 shows as 100.
        const auto player = players_.find(held_ ? held_->owner : current());
        if (player == players_.end() || !player->second.volume)
            return std::nullopt;
        return qRound(std::min(*player->second.volume, 1.0) * 100);
    }

    void setVolume(int volume) override {
        // Only the first call notes the user's volume, so going from 0.8 to 0.5 and then to 0.2
        // still leads back to 0.8. A value from volume() means that current() has an entry with a
        // volume, on which at() and the dereference rely.
        if (!held_ && this->volume())
            held_ = {current(), *players_.at(current()).volume};
        if (!held_)
            return;
        // The note is saved before the volume is sent, so that a crash in between doesn't lose
        // what the user had.
        held_->set = volume / 100.0;
        (void)VeboFiles::save(*held_, heldFile());
        sendVolume(held_->owner, held_->set);
    }

    void releaseVolume() override {
        if (const auto held = std::exchange(held_, std::nullopt))
            giveBack(*held);
    }

private:
    struct Player {
        QString program;
        std::optional<ProgramTrack> track;
        QVariant trackID;
        std::optional<double> volume; ///< 1 is full, and some go beyond it
        int lastStart = 0;            ///< the higher, the later it began to play
        TaskSlot reading;
    };
    struct HeldVolume {
        QString owner;
        double users = 0;
        double set = users;

        static constexpr auto json = std::tuple(JsonMember{"player", &HeldVolume::owner},
                                                JsonMember{"volume", &HeldVolume::users},
                                                JsonMember{"lowered", &HeldVolume::set});
    };

    // A player that the watcher reports in the meantime may be taken in twice, which merely reads
    // it again.
    Task<> findRunning() {
        for (const QString &name : (co_await Mpris::names()).value_or(QStringList()))
            if (const auto owner = co_await DBus::call(DBus::sessionBus(), "GetNameOwner", {name}))
                ownerChanged(name, {}, owner->value(0).toString());
    }

    void ownerChanged(const QString &name, const QString &oldOwner, const QString &newOwner) {
        if (!Mpris::isMusicProgram(name))
            return;
        if (!newOwner.isEmpty()) {
            players_[newOwner].program = name.section('.', 3, 3); // org.mpris.MediaPlayer2.mpv
            readAgain(newOwner);
        }
        // For a new player the old owner is empty and matches no entry. If one is removed, the
        // listener must hear of the next player, or that there is none.
        if (players_.erase(oldOwner))
            passOn();
    }

    /// No signal holds the position, so all is read anew.
    Q_SLOT void signalled(const QDBusMessage &message) { readAgain(message.service()); }

    void readAgain(const QString &owner) {
        if (const auto player = players_.find(owner); player != players_.end())
            player->second.reading.start(read(owner));
    }

    Task<> read(QString owner) {
        // One that hangs is waited for: it answers when it is well again.
        const QVariantMap properties =
            (co_await DBus::properties(Mpris::player(owner), 10min)).value_or(QVariantMap());
        // The reference relies on the entry still being there after the wait; the task itself sits
        // in that entry's reading slot.
        Player &player = players_.at(owner);
        const bool wasPlaying = player.track && player.track->playing;
        player.track = Mpris::track(properties);
        if (player.track)
            player.track->program = player.program;
        player.trackID = qdbus_cast<QVariantMap>(properties["Metadata"]).value("mpris:trackid");
        const QVariant volume = properties["Volume"];
        const bool hasVolume = volume.typeId() == QMetaType::Double && volume.toDouble() >= 0;
        player.volume = hasVolume ? std::optional(volume.toDouble()) : std::nullopt;
        // The owner is a connection's name, so this matches only a player that has stayed on the
        // bus since the crash.
        if (left_ && left_->owner == owner && player.volume)
            giveBack(*std::exchange(left_, std::nullopt));
        // Only the change to playing counts as a start, so a new song in a player that goes on
        // playing doesn't alter the order.
        if (player.track && player.track->playing && !wasPlaying)
            player.lastStart = ++starts_;
        // Reading a player that isn't current leads to a reading of the current one, which ends in
        // the first branch and calls the listener.
        if (current() == owner)
            listener_(player.track);
        else
            passOn();
    }

    /// Empty when none has a track.
    QString current() const {
        // Tuples compare from the left: having a track comes first, then playing, then the latest
        // start. A paused player started fifth (true, false, 5) loses to a playing one started
        // second (true, true, 2).
        const auto rank = [](const auto &entry) {
            const Player &player = entry.second;
            return std::tuple(player.track.has_value(), player.track && player.track->playing,
                              player.lastStart);
        };
        const auto best = std::ranges::max_element(players_, {}, rank);
        return best != players_.end() && best->second.track ? best->first : QString();
    }

    /// It may be another one's turn, whose position is of long ago.
    void passOn() {
        if (const QString owner = current(); !owner.isEmpty())
            readAgain(owner);
        else
            listener_(std::nullopt);
    }

    Task<Result<>> order(QString method, QVariantList arguments = {}) {
        const QString owner = current();
        if (owner.isEmpty())
            co_return failure(Error::Code::notFound, {});
        const auto answer = co_await DBus::call(Mpris::player(owner), method, arguments, patience);
        readAgain(owner);
        if (answer)
            co_return Result<>();
        // A player that hangs loses its track, so another can become current until a later reading
        // brings the track back. It may also have left the bus during the wait, hence the check
        // before at().
        if (answer.error().code == Error::Code::timedOut && players_.contains(owner)) {
            players_.at(owner).track.reset();
            passOn();
        }
        co_return std::unexpected(answer.error());
    }

    void giveBack(const HeldVolume &held) {
        // The note goes even if the player has left, so a later start doesn't act on it.
        QFile::remove(heldFile());
        const auto player = players_.find(held.owner);
        if (player == players_.end())
            return;
        constexpr double rounding = 0.02; // else somebody has changed it since
        // Set to 0.2 and now at 0.21, it counts as untouched and gets the user's volume back; at
        // 0.5 the newer choice stays. An unknown volume counts as untouched.
        if (std::abs(player->second.volume.value_or(held.set) - held.set) < rounding)
            sendVolume(held.owner, held.users);
    }

    void sendVolume(const QString &owner, double volume) {
        if (!players_.contains(owner))
            return;
        // Noted at once, so that volume() and giveBack() reckon with it before the player has
        // answered.
        players_.at(owner).volume = volume;
        hasSentVolume_ = true;
        calls_.start(DBus::setProperty(Mpris::player(owner), "Volume", volume));
        readAgain(owner); // in place of an answer on its way, which has the old volume
    }

    Listener listener_;
    QDBusServiceWatcher names_;
    std::map<QString, Player> players_; ///< by their connection, from which their signals come
    int starts_ = 0;
    std::optional<HeldVolume> held_;
    std::optional<HeldVolume> left_; ///< by a Vebo that has crashed
    bool hasSentVolume_ = false;
    TaskGroup calls_;
};

} // namespace

std::unique_ptr<MusicPrograms> MusicPrograms::ofSystem() {
    return std::make_unique<MprisMusic>();
}

} // namespace vebo

#include "mpris_music.moc"
