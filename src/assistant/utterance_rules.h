#pragma once

#include "assistant/attention.h"
#include "assistant/brain_turns.h"
#include "assistant/confirmations.h"
#include "assistant/intent_dispatch.h"
#include "language/intent_parser.h"
#include "skills/desktop/local_commands.h"

namespace vebo {

/// Decides who gets the words of the user, heard or typed. It never waits: what takes time goes on
/// by itself, so that the next request can come at any moment.
class UtteranceRules {
public:
    struct Parts {
        Clock &clock;
        AppModel &model;
        TurnState &turn;
        SpeechDesk &speech;
        VoiceController &voice;
        ScreenGuide &guide;
        AgentDesk &agents;
        Confirmations &confirmations;
        LocalCommands &commands;
        BrainTurns &turns;
        IntentDispatch &dispatch;
        TextSkill &text;
        FileSkill &files;
        Attention &attention;
    };
    explicit UtteranceRules(const Parts &parts)
        : at_(parts) {}

    void handle(const QString &text);

    /// The names of the rules in their order.
    static QStringList names();

private:
    struct Request {
        QString text;
        Intent intent = intent::None();
    };
    struct Rule {
        const char *name;
        bool (UtteranceRules::*takes)(Request &);
    };
    static const Rule rules[];

    ParseContext context() const;

    bool dictation(Request &request);
    bool newRequest(Request &request);
    bool silenceAfterAQuestion(Request &request);
    bool replyPage(Request &request);
    bool nothingSaid(Request &request);
    bool presence(Request &request);
    bool heldForTheGuide(Request &request);
    bool timeline(Request &request);
    bool parse(Request &request);
    bool guideGrant(Request &request);
    bool guideFollowUp(Request &request);
    bool drawingFeedback(Request &request);
    bool pendingConfirmation(Request &request);
    bool ownPlayer(Request &request);
    bool localCommand(Request &request);
    bool agentAnswer(Request &request);
    bool resumedSession(Request &request);
    bool anyIntent(Request &request);

    Parts at_;
    TaskGroup tasks_;
};

} // namespace vebo
