#pragma once

#include "base/clock.h"
#include "screen/operate/agent_history.h"
#include "screen/operate/driver_ladder.h"
#include "screen/perceive/running_apps.h"

namespace vebo {

/// Through which a run reaches the models and the user.
class AgentHost {
public:
    virtual ~AgentHost() = default;

    /// The reply of a model that sees the picture. A failure may have its sentence for the user.
    virtual Task<Result<QString>> look(QString jpegBase64, QString system, QString request,
                                       DriverLadder::Rung rung) = 0;
    /// Who gave the last reply.
    virtual QString lookServedBy() const = 0;

    /// Whether Vebo may act in the program. The user may have to be asked.
    virtual Task<bool> allowed(RunningApp app) = 0;
    /// How the user has to agree: where much is at stake, a quick yes isn't enough.
    enum class Consent { yes, confirm };
    /// The user's yes or no; nothing when they don't answer.
    virtual Task<std::optional<bool>> ask(QString question, Consent consent = Consent::yes) = 0;
    virtual int questionsAsked() const = 0;

    /// Vebo's own window has the keyboard, and the run waits for it. Called again and again.
    virtual void freeKeyboard() = 0;
    /// The user is at work with it: no question is to take it from them.
    virtual void leaveKeyboard() = 0;

    /// Takes the run over, with all that is to be said.
    virtual Task<> performDraw(QString subject) = 0;
    /// The run is over, and this is to be said.
    virtual void finishAgent(const QString &sentence) = 0;
    /// The run is over until the user has answered this; it goes on with what was done.
    virtual void finishAsking(const QString &question, const AgentHistory &done) = 0;
};

} // namespace vebo
