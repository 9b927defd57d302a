#pragma once

#include <functional>

#include "model/app_model.h"
#include "model/deeds/deed_outcome.h"
#include "model/history.h"
#include "model/notch/toast.h"
#include "model/questions/open_matter.h"
#include "model/values/speech_kind.h"

namespace vebo {

/// Whether Vebo says what it has done. It doesn't when a brain has said so already.
enum class Announce { no, yes };

/// What a skill, or any other area that speaks or shows something, may ask of the assistant.
class SkillIO {
public:
    virtual ~SkillIO() = default;

    virtual AppModel &model() = 0;
    Clock &clock() { return model().clock(); }
    /// `then` runs when the line has been spoken, or at once when it isn't. With it, what it is
    /// about is put to the user.
    virtual void speak(const QString &text, SpeechKind kind, std::function<void()> then = {},
                       OpenMatter *about = nullptr) = 0;
    /// How a job went, as that is when it is told: it may have to wait. `heard` runs with the first
    /// sound of it, or once it can be read.
    virtual void tellResult(std::function<QString()> text, std::function<void()> heard,
                            OpenMatter *about = nullptr);
    /// One answer in several sentences: whoever cuts in ends all of it.
    virtual void speakAnswer(const QStringList &sentences);
    virtual void earcon(const QString &name) = 0;
    virtual void toggleListening() = 0;
    /// Where a skill notes what the user may come back to.
    virtual History &history() = 0;

    /// Shows what has been done and, if so wanted, says it.
    void confirm(const QString &text, const QString &symbol, Announce announce);

    /// What came of a command: shown for a moment, and said only where all replies are spoken.
    DeedOutcome report(const Toast &toast, Announce announce = Announce::yes);

    /// Shows and says what went wrong, whoever asked.
    void fail(const QString &text);

    // The same, for deeds that give what came of them
    DeedOutcome done(const QString &text, const QString &symbol, Announce announce);
    DeedOutcome failed(const QString &text, Error::Code code = Error::Code::unavailable);
    /// There is no such thing. The brain that wanted it also learns which there are.
    DeedOutcome missing(const QString &text, const QStringList &known);
};

} // namespace vebo
