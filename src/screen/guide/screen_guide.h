#pragma once

#include <functional>

#include "language/intent.h"
#include "model/questions/open_matter.h"
#include "model/questions/question.h"
#include "screen/draw/draw_me.h"
#include "screen/guide/guide_tools.h"
#include "screen/guide/show_me.h"
#include "screen/guide/walkthrough.h"
#include "screen/operate/goal.h"

namespace vebo {

/// Something on the screen that can be steered or changed in words, whatever else goes on.
class LastingMatter : public OpenMatter {
public:
    using Take = std::function<bool(const UserWords &)>;
    explicit LastingMatter(Take take)
        : take_(std::move(take)) {}

    bool isOpen() const override { return true; }
    bool waitsOn() const override { return true; }
    void end() override {}
    Reception take(const UserWords &words) override {
        return take_(words) ? Reception::answered : Reception::notMine;
    }

private:
    Take take_;
};

/// The front of all requests about the screen. One of them runs at a time, and the next one ends
/// it without a word. Each kind is a class of its own that works with `GuideTools`.
class ScreenGuide {
public:
    using Grant = GuideQuestion::Grant;

    ScreenGuide(SkillIO &io, Perception &eyes, BuddyController &buddy, Brain &brain);

    /// `own`: the user's words, if a brain has chosen the others.
    void showMe(const QString &request, const QString &own = {});
    void walkthrough(const QString &goal, const QString &own = {});
    /// Vebo does it itself. Without a goal, it is the one that was last asked about.
    void operate(const std::optional<QString> &goal, const QStringList &pasted = {});
    void draw(const QString &subject);
    /// The buddy shows a new user what it can do.
    void onboardingDemo();

    /// Ends what runs, and says so. Whatever is left on the screen goes too.
    void stop();

    bool isWalking() const { return walkthrough_.isRunning(); }
    bool isHandAtWork() const { return isHand_ && work_.isRunning(); }
    bool isWaiting() const { return tools_.question.isOpen(); } ///< for a grant
    bool isBusy() const { return work_.isRunning() || isWalking(); }

    /// All that words may be for here.
    std::vector<OpenMatter *> matters() {
        return {&tools_.question, &goalQuestion_, &lateAnswer_, &steps_, &drawing_};
    }

    /// The talk chord: the user may circle something while they talk. Ending a hold that has ended
    /// does nothing.
    void holdBegan();
    void holdEnded();
    /// False when no words were awaited.
    bool holdCancelled();
    /// What was said with the chord held is yet to come.
    bool awaitsHeldWords() const { return awaitsHeldWords_; }
    /// Nothing else has taken them; they are empty when the user only circled. True when it does.
    bool heldUtterance(const QString &text, const Intent &intent);
    /// Something else has taken them.
    void forgetHold();
    /// True when the words steer the walkthrough.
    bool handleFollowUp(const QString &text);
    /// True when the words are about the drawing just made.
    bool handleDrawingFeedback(const QString &text, const Intent &intent);

    GuideTools &tools() { return tools_; }
    /// For developers: see HandTrace.
    QString traceFolder;

private:
    void work(const Goal &goal);
    /// What has to be known before the work can go on.
    void ask(const QString &question, const Goal &goal);
    /// True when the words answer that, also after the user has asked something else.
    bool takeAnswer(const UserWords &words);
    /// "Undo that" stops it, or tells where the user can undo what it has done.
    void startHand(Task<> work);
    Result<> takeBack(const std::shared_ptr<StepsThere> &steps);
    /// Makes room for a new request.
    void stopQuietly();
    bool isHeld() const;

    GuideTools tools_;
    ShowMe showMe_{tools_};
    Walkthrough walkthrough_{tools_};
    DrawMe drawMe_{tools_};
    Question goalQuestion_{tools_.io};
    struct Asked {
        QString question;
        Goal goal;
        milliseconds until; ///< of the clock's uptime
        QString lastAnswer; ///< of a brain's, which may ask something since
    };
    std::optional<Asked> asked_;
    LastingMatter lateAnswer_{[this](const UserWords &words) { return takeAnswer(words); }};
    bool isHand_ = false; ///< what runs acts in other programs
    LastingMatter steps_{[this](const UserWords &words) { return handleFollowUp(words.text); }};
    LastingMatter drawing_{
        [this](const UserWords &words) { return handleDrawingFeedback(words.text, words.intent); }};
    bool awaitsHeldWords_ = false;
    QList<QPointF> pendingStroke_; ///< of the last hold, until its words come
    Goal lastGoal_;
    TaskSlot work_;
};

} // namespace vebo
