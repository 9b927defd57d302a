#pragma once

#include "base/clock.h"
#include "base/task.h"
#include "model/notch/stealth_band.h"
#include "model/questions/closing_question.h"
#include "model/values/speech_kind.h"

namespace vebo {

class AppModel;
class History;
class OpenMatter;
class OpenMatters;
class Speaker;
struct TurnState;

/// Everything that Vebo says goes through here: it is spoken, or shown in the band under the notch
/// when Vebo must be silent.
class Announcer {
public:
    Announcer(Clock &clock, AppModel &model, TurnState &turn, History &history,
              OpenMatters &matters, Speaker &speaker,
              std::function<void(const QString &sound, double volume)> play);

    /// Told after each line, spoken or shown, once its own completion has run.
    std::function<void(SpeechKind)> onDelivered;

    /// Whether lines are spoken; else they are only shown.
    bool speaksAloud() const;

    /// `then` runs when the line has been spoken, or at once when replies are off. In stealth mode
    /// it never runs. `heard` runs with the first sound, or once the line can be read. As soon as
    /// the line is heard, or could be read, what it is about is put to the user. Where it may be
    /// untrue after a while, `latest` gives it anew.
    void speak(const QString &text, SpeechKind kind, std::function<void()> then = {},
               OpenMatter *about = nullptr, int request = 0, std::function<void()> heard = {},
               const std::function<QString()> &latest = {});

    /// The next sentence of the answer to the request with this number. When the user has cut that
    /// answer off, it isn't spoken.
    void speakAnswer(const QString &sentence, int request);
    ClosingQuestion &closingQuestion() { return closingQuestion_; }

    /// Shows a line of Vebo's own in the band, for as long as it takes to read.
    void write(const QString &line);
    /// The same for news that nobody has asked for: an answer to others stays with them.
    void writeNews(const QString &line);
    /// A line that couldn't be spoken, and why, unless the user knows.
    void showUnheard(const QString &line, SpeechKind kind, const QString &reason);

    /// It closes the notch, unless a card is on show: then it waits behind that. An answer to
    /// others leaves Vebo's last line on show until that can have been read.
    void showBand(const StealthBand &band);
    /// Unless another band has replaced it by then.
    void hideBandAfter(milliseconds delay);
    void closeBand();
    /// A new request makes what was written for the last one old, but not news that nobody can have
    /// read yet.
    void makeRoom();

    /// A short system sound: "Pop", "Tink" or "Basso". False where none is wanted.
    bool earcon(const QString &name);

private:
    void giveTimeToRead(milliseconds time);
    /// What Vebo has to say then, often of the very setting, must not take the page away.
    bool isSettingUp() const;
    Task<> letRead(OpenMatter &matter);

    Clock &clock_;
    AppModel &model_;
    TurnState &turn_;
    History &history_;
    OpenMatters &matters_;
    Speaker &speaker_;
    std::function<void(const QString &, double)> play_;
    std::optional<milliseconds> lineShownAt_;
    DelayedCall bandHide_;
    DelayedCall readingNews_;
    ClosingQuestion closingQuestion_{clock_};
    OpenMatter *asked_ = nullptr; ///< what the last question of Vebo's own was about
    int question_ = 0;            ///< its line
    TaskSlot reading_;
};

} // namespace vebo
