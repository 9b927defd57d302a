/*
 * Declares the host of an agent's run; the private inheritance keeps the overrides for the session
 * that run() starts, so that others see little more than run() and isRunning().
 */
#pragma once

#include "screen/operate/agent_host.h"
#include "screen/operate/goal.h"

namespace vebo {

class DrawMe;
class GoalQuestion;
struct GuideTools;

/// Has Vebo work the computer, and stands between that run and the user.
class DoItForMe : private AgentHost {
public:
    DoItForMe(GuideTools &tools, DrawMe &drawing, GoalQuestion &question);

    Task<> run(Goal goal);
    bool isRunning() const { return isRunning_; }

    /// For developers: see AgentTrace.
    QString traceFolder;

private:
    Task<Result<QString>> look(QString jpegBase64, QString system, QString request,
                               DriverLadder::Rung rung) override;
    QString lookServedBy() const override;
    Task<bool> allowed(RunningApp app) override;
    Task<std::optional<bool>> ask(QString question, Consent consent) override;
    int questionsAsked() const override;
    void freeKeyboard() override;
    void leaveKeyboard() override;
    Task<> performDraw(QString subject) override;
    void finishAgent(const QString &sentence) override;
    void finishAsking(const QString &question, const AgentHistory &done) override;

    GuideTools &tools_;
    DrawMe &drawing_;
    GoalQuestion &question_;
    // Kept from run() so that finishAsking() can hand it on with its history.
    Goal goal_;
    bool isRunning_ = false;
    // Set once a quick look has timed out, and cleared by the next run().
    bool isModelSlow_ = false;
};

} // namespace vebo
