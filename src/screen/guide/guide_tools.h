#pragma once

#include "model/brain.h"
#include "screen/guide/guide_question.h"
#include "screen/guide/guide_voice.h"
#include "screen/perceive/running_apps.h"

namespace vebo {

class GuideVoice;

/// Asks about a picture of the screen: online where the user allows that, and else the model on
/// this computer.
class Vision {
public:
    Vision(Brain &brain, GuideVoice &voice)
        : brain_(brain)
        , voice_(voice) {}

    /// The answer as it was written. A failure has its sentence for the user.
    Task<Result<QString>> look(BrainQuestion question);

    /// Who answered last: an online brain's key, "local" or "none".
    const QString &servedBy() const { return servedBy_; }

private:
    void noticeOnce(const QString &provider);

    Brain &brain_;
    GuideVoice &voice_;
    QString servedBy_ = "none";
};

class BuddyController;
struct Perception;

/// Where Vebo has done something for one request. Only the user can take that back, there.
struct StepsThere {
    QStringList programs;
    bool canBeUndone = true; ///< with the usual keys, which do something else in a terminal

    void note(const RunningApp &app);
    QString howToUndo() const;
};

/// What each kind of request about the screen works with.
struct GuideTools {
    Clock &clock;
    SkillIO &io;
    Perception &eyes;
    BuddyController &buddy;
    Brain &brain;

    GuideVoice voice{io};
    GuideQuestion question{voice, clock};
    Vision vision{brain, voice};
    QHash<QString, bool> permissions = {};  ///< to act in programs, for the request that runs
    std::shared_ptr<StepsThere> steps = {}; ///< of the request that runs
    OpenMatter *walkthrough = nullptr;      ///< what its steps are about

    /// Whether Vebo may act in the program. The user may have to be asked, for this time or for
    /// good, which the settings keep. A program that can't be known again is asked for each time.
    Task<bool> allowed(RunningApp app);
    /// Something was done there.
    void noteStep(const RunningApp &app) {
        if (steps) // else it has ended meanwhile
            steps->note(app);
    }
    /// Says the last line of work that Vebo did itself, and sends the buddy home.
    void finish(const QString &sentence);
    /// The marks of an answer stay for a while, unless another window comes to where they are.
    void leaveMarks();
    /// Hides them while another window is there, for as long as the task runs.
    Task<> keepMarksInPlace();
};

} // namespace vebo
