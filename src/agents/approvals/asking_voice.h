#pragma once

#include <functional>

#include <QString>

#include "model/questions/open_matter.h"
#include "model/values/speech_kind.h"

namespace vebo {

/// What putting a request to the user needs beyond SkillIO: a line and a listening that can be
/// followed and taken back, and a card.
class AskingVoice {
public:
    struct Progress {
        std::function<void()> began;       ///< it can be heard
        std::function<void()> ended;       ///< also without `began`, when speech doesn't work
        std::function<void()> interrupted; ///< by the user, perhaps before it began
    };

    virtual ~AskingVoice() = default;

    /// Says the line word for word. False, and no progress, where Vebo is silent.
    virtual bool announce(OpenMatter &about, const QString &line, SpeechKind kind,
                          Progress progress) = 0;
    /// Also in mid-sentence. No progress follows.
    virtual void dropAnnouncement() = 0;

    /// The user has heard what is asked, and perhaps seen it: words that begin now can be for it.
    virtual void put(OpenMatter &matter, bool isSeen) = 0;
    virtual void withdraw(OpenMatter &matter) = 0;

    /// Takes the ways to say each answer, or nothing where any words may be one.
    virtual void listen(const QList<QStringList> &answers) = 0;
    /// Leaves a listening alone that the user has begun.
    virtual void stopListening() = 0;

    /// False while the user talks, and behind a locked screen. The model changes when this does.
    virtual bool mayAsk() const = 0;
};

} // namespace vebo
