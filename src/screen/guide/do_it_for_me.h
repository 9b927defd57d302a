#pragma once

#include "screen/operate/agent_host.h"
#include "screen/operate/agent_permissions.h"

namespace vebo {

struct GuideTools;

/// Has Vebo work the computer, and stands between that run and the user.
class DoItForMe : private AgentHost {
public:
    explicit DoItForMe(GuideTools &tools);

    Task<> run(QString goal);
    bool isRunning() const { return isRunning_; }

    /// Takes over when the model asks for the drawing that the goal is about.
    std::function<Task<>(QString subject)> draw;
    /// For developers: see AgentTrace.
    QString traceFolder;

private:
    Task<std::optional<QString>> look(QString jpegBase64, QString system, QString request,
                                      DriverLadder::Rung rung) override;
    QString lookServedBy() const override;
    Task<bool> allowed(RunningApp app) override;
    Task<std::optional<bool>> ask(QString question) override;
    int questionsAsked() const override;
    Task<> performDraw(QString subject) override;
    void finishAgent(const QString &sentence) override;

    GuideTools &tools_;
    AgentPermissions permissions_;
    bool isRunning_ = false;
};

} // namespace vebo
