#pragma once

#include "agents/jobs/job_board.h"
#include "language/intent.h"
#include "model/jobs/permission_request.h"
#include "model/values/speech_kind.h"

namespace vebo {

class Announcer;
class AppModel;
class JobManager;
class VoiceController;
struct QuestionDraft;
struct TurnState;

/// Puts the agents' requests to the user, one at a time, and brings the answers back. An answer
/// reaches the request that it was given for, or none.
class Approvals {
public:
    Approvals(AppModel &model, TurnState &turn, Announcer &announcer, VoiceController &voice,
              JobManager &jobs, JobBoard &board);

    /// Asks the user if a request has come to its turn.
    void askNext();

    /// What the user says now may be an answer.
    bool isAsking() const;
    /// Answers with "always", or a question of the agent; false when the words are no such answer.
    bool handleWords(const QString &text, const Intent &intent);
    /// Yes or no to what is being asked. A destructive action is not allowed by this: it needs the
    /// word "confirm".
    void answer(PermissionReply::Kind kind);
    /// The user has confirmed this request; false when it no longer waits.
    bool allow(const QString &requestID);

    /// From the notch, where the user sees what he answers.
    bool answer(const QString &requestID, PermissionReply reply);
    using Change = std::function<void(QuestionDraft &)>;
    void changeDraft(const QString &requestID, const Change &change);

private:
    void say(const QString &line, SpeechKind kind, const QString &requestID);
    bool handleQuestionWords(const JobPointer &job, const QString &text, const Intent &intent);
    void changeDraftBySpeech(const JobPointer &job, const Change &change);

    AppModel &model_;
    TurnState &turn_;
    Announcer &announcer_;
    VoiceController &voice_;
    JobManager &jobs_;
    JobBoard &board_;
    QString askedID_;     ///< the request that was put to the user last
    QString listensFor_;  ///< the request for whose answer the microphone was opened last
    int answersFrom_ = 0; ///< the number of the first utterance that can be its answer
};

} // namespace vebo
