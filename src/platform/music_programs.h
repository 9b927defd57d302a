#pragma once

#include <functional>

#include <QUrl>

#include "base/error.h"
#include "base/task.h"
#include "model/deeds/values.h"

namespace vebo {

/// The song that another program plays, or has paused.
struct ProgramTrack {
    QString id; ///< another one for each song
    QString title;
    QString artist;
    QString album;
    QString file; ///< empty for a stream
    QUrl cover;
    QString program; ///< "mpv", "vlc"
    bool playing = false;
    double duration = 0; ///< seconds; 0 when it isn't known
    double position = 0; ///< seconds, when it was told
};

/// The desktop's music players, as if they were one: the one that plays, or else the one that
/// played last. Browsers, films and what a phone plays are left out.
class MusicPrograms {
public:
    static std::unique_ptr<MusicPrograms> ofSystem();

    using Listener = std::function<void(const std::optional<ProgramTrack> &)>;

    virtual ~MusicPrograms() = default;

    /// Tells what plays now, and from then on whenever that may have changed.
    virtual void follow(Listener listener) = 0;

    /// Error::Code::timedOut: the player hangs, and counts as gone until it is heard of again.
    virtual Task<Result<>> press(MediaKey key) = 0;
    /// The same for whatever plays, also a browser. Error::Code::notFound: nothing does.
    virtual Task<Result<>> pressAnywhere(MediaKey key) = 0;
    virtual Task<Result<>> seek(double seconds) = 0;

    /// The player's own, from 0 to 100; nothing when it has none. Answers at once.
    virtual std::optional<int> volume() const = 0;
    /// Until releaseVolume(), both calls stay with this player, whichever plays.
    virtual void setVolume(int volume) = 0;
    /// The player gets back exactly the volume that it had, unless that was changed meanwhile.
    virtual void releaseVolume() = 0;
};

} // namespace vebo
