/*
 * Puts two media players on the session bus and checks which of them gets a media key. Each Player
 * exports the properties by which it is chosen and notes the calls it gets in pressed. With nobody
 * on the bus, a key must fail as not found.
 */
#include "platform/music_programs.h"

#include <QDBusConnection>

#include "testing/run_task.h"

using namespace vebo;

namespace {

/// A media player as others see it.
class Player : public QObject {
    Q_OBJECT
    Q_CLASSINFO("D-Bus Interface", "org.mpris.MediaPlayer2.Player")
    Q_PROPERTY(QString PlaybackStatus MEMBER status)
    Q_PROPERTY(bool CanGoNext MEMBER hasNext)
    Q_PROPERTY(qlonglong Position MEMBER position)

public:
    // Each player has a connection of its own, so that the two look like separate programs on the
    // bus.
    explicit Player(const QString &name)
        : bus(QDBusConnection::connectToBus(QDBusConnection::SessionBus, name)) {
        bus.registerObject("/org/mpris/MediaPlayer2", this,
                           QDBusConnection::ExportAllProperties | QDBusConnection::ExportAllSlots);
        // The name comes after the object, so whoever sees the name finds a player behind it.
        bus.registerService("org.mpris.MediaPlayer2." + name);
        this->name = name;
    }
    ~Player() override { QDBusConnection::disconnectFromBus(name); }

    // NOLINTBEGIN(readability-identifier-naming): the protocol's names
    Q_SLOT void PlayPause() { pressed += "play"; }
    Q_SLOT void Next() { pressed += "next"; }
    Q_SLOT void Seek(qlonglong distance) { pressed += QString("seek %1").arg(distance); }
    // NOLINTEND(readability-identifier-naming)

    QDBusConnection bus;
    QString name;
    QString status = "Paused";
    bool hasNext = true;
    qlonglong position = 0;
    QStringList pressed;
};

TEST(MprisPlayers, GetMediaKeys) {
    const auto players = MusicPrograms::ofSystem();
    const auto nobody = runTask(players->pressAnywhere(MediaKey::playPause));
    ASSERT_FALSE(nobody);
    EXPECT_EQ(nobody.error().code, Error::Code::notFound);

    Player browser("browser");
    Player music("music");
    music.status = "Playing";
    music.hasNext = false;
    music.position = 5'000'000;
    for (const MediaKey key : {MediaKey::playPause, MediaKey::next, MediaKey::restart})
        EXPECT_TRUE(runTask(players->pressAnywhere(key)));
    // It is the one playing, so it gets the first key. Restart is a relative seek by the whole
    // position, 5 seconds back in the microseconds of the protocol.
    EXPECT_EQ(music.pressed, (QStringList{"play", "seek -5000000"}));
    EXPECT_EQ(browser.pressed, QStringList("next")) << "the only one that has another track";
}

} // namespace

#include "mpris_players_test.moc"
