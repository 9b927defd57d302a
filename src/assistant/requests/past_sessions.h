#pragma once

#include <QObject>

#include "agents/providers/session_reader.h"
#include "base/task.h"
#include "language/intent.h"
#include "model/jobs/project.h"
#include "model/jobs/session_actions.h"
#include "model/notch/notch_page.h"

namespace vebo {

class AgentIntents;
class AgentRouter;
struct Services;

/// What coding agents were told earlier, and have answered: the user asks for it on the pages of
/// the history or in words, and goes on with it.
class PastSessions : public QObject, public SessionActions {
public:
    PastSessions(Services &services, AgentIntents &agentIntents, AgentRouter &router);

    void openHistory(const std::optional<QString> &project) override;
    void openConversation(const SessionSummary &session) override;
    void continueConversation(const QString &task) override;
    void continueConversationByVoice() override;
    void openConversationInTerminal() override;

    void handle(const intent::ProjectStatus &question);
    void handle(const intent::ShowHistory &request);
    void handle(const intent::OpenLastSession &request);
    void handle(const intent::ReadLastAnswer &request);

private:
    /// Its agent goes on with it.
    void continueSession(const SessionSummary &session, const QString &task);

    enum class Aloud { no, yes }; ///< whether the agent's last answer is spoken

    std::optional<SessionSummary> lastSession(const std::optional<QString> &name);
    void open(const SessionSummary &session, Aloud aloud);
    Task<> read(SessionSummary session, Aloud aloud);
    void show(const SessionTranscript &transcript);
    bool readRun(const std::optional<QString> &project);
    void speakAnswer(const QString &text, AITarget agent, NotchPage page);
    Task<> openInTerminal(SessionSummary session);

    Services &services_;
    AgentIntents &agentIntents_;
    AgentRouter &router_;
    TaskSlot reading_; ///< the conversation on show
    TaskGroup tasks_;
};

} // namespace vebo
