#pragma once

#include <functional>
#include <memory>
#include <optional>

#include <QStringList>

#include "base/clock.h"
#include "base/error.h"
#include "platform/audio_buffer.h"

namespace vebo {

struct Transcript {
    QString text;                     ///< all that was said since the start, also before pauses
    bool isFinal = false;             ///< nothing more will come
    std::optional<double> confidence; ///< from 0 to 1, only of a final one
};

/// Of answers over other people's talk, hardly any that are as certain as this are wrong.
inline constexpr double clearConfidence = 0.6;

/// What a recogniser is to expect.
enum class Speech : quint8 {
    commands, ///< said to Vebo, perhaps after its name
    free,     ///< people who talk to each other; a full stop stands for each pause
};

/// Where Vebo may be called by its name, in a recognition of commands.
enum class NamePlace : quint8 {
    anywhere,
    start,
    nowhere,
};

/// Turns speech into text, one recognition at a time. Everybody who needs one has their own.
class SpeechRecognizer {
public:
    static std::unique_ptr<SpeechRecognizer> ofSystem(Clock &clock);
    virtual ~SpeechRecognizer() = default;

    /// What understands() says has changed, since a model turned out to be damaged.
    std::function<void()> onChange;

    /// Whether it understands the language, such as "it-IT". If not, the error's message tells the
    /// user what to get and where to put it.
    virtual Result<> understands(const QString &localeID) const = 0;

    struct Request {
        QString localeID;
        QStringList hints; ///< words and names that may well be said, the likeliest first
        Speech speech = Speech::commands;
        NamePlace namePlace = NamePlace::anywhere;
        QList<QStringList> answers; ///< the ways to say each one that a question takes
    };
    /// Loads what the next start() with this request needs, so that it is quick.
    virtual void prepare(const Request &request) = 0;
    /// Gives the memory of that back, unless a recognition runs.
    virtual void unload() = 0;
    /// Ends the recognition before, of which nothing more is heard.
    virtual void start(const Request &request, std::function<void(const Transcript &)> onText) = 0;
    virtual void append(const AudioBuffer &sound) = 0;
    virtual void endAudio() = 0; ///< the final transcript follows
    virtual void cancel() = 0;   ///< nothing follows

    /// How much of the appended sound it has yet to recognise.
    virtual milliseconds backlog() const = 0;
};

} // namespace vebo
