#pragma once

#include <map>

#include <QDBusMessage>
#include <QDBusServiceWatcher>

#include "platform/music_programs.h"

namespace vebo {

/// Follows the music players on D-Bus by their signals, and asks nothing while nothing happens.
class MprisMusic : public QObject, public MusicPrograms {
    Q_OBJECT

public:
    ~MprisMusic() override;

    void follow(Listener listener) override;
    Task<Result<>> press(MediaKey key) override;
    Task<Result<>> seek(double seconds) override;
    std::optional<int> volume() const override;
    void setVolume(int volume) override;
    void releaseVolume() override;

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
        double users;
        double set = users;
    };

    Task<> findRunning();
    void ownerChanged(const QString &name, const QString &oldOwner, const QString &newOwner);
    Q_SLOT void signalled(const QDBusMessage &message);
    void readAgain(const QString &owner);
    Task<> read(QString owner);
    /// Empty when none has a track.
    QString current() const;
    void passOn();
    Task<Result<>> order(QString method, QVariantList arguments = {});
    void giveBack(const HeldVolume &held);
    void sendVolume(const QString &owner, double volume);

    Listener listener_;
    QDBusServiceWatcher names_;
    std::map<QString, Player> players_; ///< by their connection, from which their signals come
    int starts_ = 0;
    std::optional<HeldVolume> held_;
    std::optional<HeldVolume> left_; ///< by a Vebo that has crashed
    bool hasSentVolume_ = false;
    TaskGroup calls_;
};

} // namespace vebo
