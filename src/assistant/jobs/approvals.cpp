/*
 * Turns a waiting permission request into a spoken announcement, and the user's words or clicks
 * into a reply for the job manager. askNext() announces the request whose turn it is, and say()
 * opens the microphone once the line has been spoken. Words go through handleWords(), which either
 * replies at once or changes the draft of a question; replies of both kinds end in
 * answer(requestID, reply). The request's id ties these steps together: it is looked up again
 * after a delay or a change, because the request may be gone by then.
 */
#include "assistant/jobs/approvals.h"

#include <QRegularExpression>

#include "agents/jobs/job_manager.h"
#include "agents/jobs/option_matcher.h"
#include "agents/jobs/request_lines.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/turn_state.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/text_normalizer.h"
#include "model/app_model.h"
#include "model/jobs/question_draft.h"
#include "model/jobs/risk_classifier.h"
#include "voice/voice_controller.h"

namespace vebo {

namespace {

using Kind = PermissionReply::Kind;

// These lists are compared with the whole normalized text, so entries are written in that form,
// such as "piu" without its accent and "dont" without its apostrophe. A phrase with more words
// around it does not match.
const QStringList alwaysWords{"sempre",     "si sempre",        "consenti sempre",
                              "sempre si",  "non chiedere piu", "always",
                              "yes always", "always allow",     "dont ask again"};
const QStringList skipWords{"salta", "lascia stare", "nessuna",   "nessuna delle due",
                            "skip",  "none",         "never mind"};
const QStringList doneWords{"fatto", "ok fatto", "invia",    "basta",     "tutto qui",
                            "done",  "send",     "thats it", "that is it"};

Toast toastFor(Kind kind) {
    switch (kind) {
    case Kind::allow:
        return {localized("Consentito", "Allowed"), "checkmark"};
    case Kind::allowAlways:
        return {localized("Consentito sempre", "Always allowed"), "checkmark.seal.fill"};
    case Kind::answers:
        return {localized("Risposta inviata", "Answer sent"), "text.bubble.fill"};
    case Kind::deny:
        return {.text = localized("Negato", "Denied"), .symbol = "xmark", .isError = true};
    }
    // A new Kind needs its own case above, as getting here is undefined behaviour in a release
    // build.
    Q_UNREACHABLE();
}

/// "English and German" names two options where several may be chosen.
QList<int> optionsIn(const QString &text, const AgentQuestion &question) {
    QStringList labels;
    for (const AgentQuestion::Option &option : question.options)
        labels.append(option.label);
    // The whole text is tried first, and split only if it gave exactly one pick. If "English and
    // German" gave just English, the parts are matched one by one: English is already there and
    // German is added. Text that matches nothing is returned as no picks, without being split.
    QList<int> picks = OptionMatcher::match(text, labels);
    if (!question.multiSelect || picks.size() != 1)
        return picks;
    // The word boundaries keep "and" inside a word such as "sandbox" from splitting it.
    static const QRegularExpression between("[,;]|\\b(and|e|ed)\\b");
    for (const QString &part : text.split(between))
        for (const int pick : OptionMatcher::match(part, labels))
            if (!picks.contains(pick))
                picks.append(pick);
    return picks;
}

} // namespace

Approvals::Approvals(AppModel &model, TurnState &turn, Announcer &announcer, VoiceController &voice,
                     JobManager &jobs, JobBoard &board)
    : model_(model)
    , turn_(turn)
    , announcer_(announcer)
    , voice_(voice)
    , jobs_(jobs)
    , board_(board) {}

void Approvals::askNext() {
    // A request that was already announced is not announced again, so this can be called whenever
    // the board may have changed.
    const JobPointer job = board_.asking();
    if (!job || job->run->permission()->id == askedID_)
        return;
    const PermissionRequest request = *job->run->permission();
    askedID_ = request.id;
    // Words that are being spoken already are meant for something else.
    answersFrom_ = turn_.turn + (model_.transcript().isEmpty() ? 1 : 2);
    // A confirmation that is already pending keeps its place. For example, at turn 7 with an empty
    // transcript, utterance 8 is the first that can answer; with words already in the transcript,
    // 8 is passed over and 9 is the first.
    if (!turn_.pendingConfirmation)
        turn_.approvalToConfirm = request.id;
    announcer_.earcon("Tink");
    model_.open(NotchPage::jobs);
    say(RequestLines::announcement(displayName(job->agent), request), SpeechKind::permission,
        request.id);
}

/// Then listens for the answer, if the request still waits for one.
void Approvals::say(const QString &line, SpeechKind kind, const QString &requestID) {
    // The request may have been answered by hand while the line was spoken, so it is looked up
    // again before the microphone opens. The id is noted in listensFor_ so that answer() can close
    // the microphone later.
    announcer_.speak(line, kind, [this, requestID] {
        if (!board_.findRequest(requestID) || model_.isListening())
            return;
        voice_.startCommand(false);
        listensFor_ = requestID;
    });
}

bool Approvals::isAsking() const {
    return board_.asking() && turn_.turn >= answersFrom_;
}

bool Approvals::handleWords(const QString &text, const Intent &intent) {
    if (!isAsking())
        return false;
    const JobPointer job = board_.asking();
    if (job->run->currentQuestion())
        return handleQuestionWords(job, text, intent);
    // "Always" counts only where the request offers it; otherwise false leaves the words to the
    // caller, as it does for a plain yes or no. A risky request still has to be confirmed in
    // answer().
    if (!job->run->permission()->always || !alwaysWords.contains(TextNormalizer::normalize(text)))
        return false;
    answer(Kind::allowAlways);
    return true;
}

bool Approvals::handleQuestionWords(const JobPointer &job, const QString &text,
                                    const Intent &intent) {
    // The order of the cases matters. Refusals come first, and options are tried before a bare
    // approval, so a "yes" that matches an option picks it, and one that matches none is asked
    // which option is meant.
    const AgentQuestion question = *job->run->currentQuestion();
    const QString words = TextNormalizer::normalize(text);
    if (isOneOf<intent::Deny, intent::Cancel>(intent) || skipWords.contains(words)) {
        answer(Kind::deny);
    } else if (question.multiSelect && doneWords.contains(words)) {
        changeDraftBySpeech(job, &QuestionDraft::submit);
    } else if (const auto picks = optionsIn(text, question); !picks.isEmpty()) {
        changeDraftBySpeech(job, [&](QuestionDraft &draft) { draft.chooseAll(picks); });
    } else if (isOneOf<intent::Approve, intent::Confirm>(intent)) {
        say(localized("Quale? Di' il numero o il nome dell'opzione.",
                      "Which one? Say the option's number or name."),
            SpeechKind::clarification, job->run->permission()->id);
    } else if (const auto *ask = std::get_if<intent::Ask>(&intent);
               !question.options.isEmpty() && (!ask || ask->agent)) {
        // Where there are options, words that match none are taken as a free answer only if the
        // intent is an Ask that names no agent. Anything else is handed back, so that a command is
        // not sent to the agent as its answer.
        return false;
    } else {
        changeDraftBySpeech(job, [&](QuestionDraft &draft) { draft.answer(text); });
    }
    return true;
}

void Approvals::changeDraftBySpeech(const JobPointer &job, const Change &change) {
    // Id and index are taken before the change, because a completed draft is sent at once and the
    // run may then have no question, or another request. The next question is read out only if the
    // index moved within the same request: from 0 to 1 of three, it is announced as number 2 of 3.
    const QString requestID = job->run->permission()->id;
    const int before = job->run->draft()->index;
    changeDraft(requestID, change);
    const AgentQuestion *next = job->run->currentQuestion();
    if (next && job->run->permission()->id == requestID && job->run->draft()->index != before)
        say(RequestLines::question(*next, job->run->draft()->index + 1,
                                   int(job->run->draft()->questions.size())),
            SpeechKind::permission, requestID);
}

void Approvals::changeDraft(const QString &requestID, const Change &change) {
    const JobPointer job = board_.findRequest(requestID);
    if (!job || !job->run->draft())
        return;
    QuestionDraft draft = *job->run->draft();
    change(draft);
    // Stored before the reply goes out, so the choices are kept if the reply is not accepted.
    job->run->setDraft(draft);
    if (draft.isComplete())
        answer(requestID, {Kind::answers, draft.answers});
}

void Approvals::answer(Kind kind) {
    if (!isAsking())
        return;
    const PermissionRequest request = *board_.asking()->run->permission();
    // A risky request is not allowed here: it is marked for confirmation, and allow() sends the
    // reply later. The kind is not kept meanwhile, so a confirmed "always" goes out as
    // Kind::allow. A refusal needs no confirmation.
    if (const Risk risk = RiskClassifier::assess(request); risk && kind != Kind::deny) {
        turn_.approvalToConfirm = request.id;
        return say(RequestLines::confirmation(*risk), SpeechKind::permission, request.id);
    }
    answer(request.id, {kind});
}

// Skips the risk check, so it must be called only after the user has confirmed. The id has to be
// that of the request being asked now.
bool Approvals::allow(const QString &requestID) {
    return isAsking() && board_.asking()->run->permission()->id == requestID &&
           answer(requestID, {Kind::allow});
}

bool Approvals::answer(const QString &requestID, PermissionReply reply) {
    const JobPointer job = board_.findRequest(requestID);
    if (!job)
        return false;
    if (reply.kind == Kind::allowAlways && !job->run->permission()->always)
        reply.kind = Kind::allow;
    // A reply that is not accepted leaves the microphone open and shows no toast.
    if (!jobs_.answerPermission(job, requestID, reply))
        return false;
    // Answered by hand while Vebo listened for it.
    if (listensFor_ == requestID && model_.isListening() && model_.transcript().isEmpty())
        voice_.cancel();
    // The kind may have been lowered from allowAlways above, so the toast tells what was sent.
    model_.showToast(toastFor(reply.kind), 1800ms);
    return true;
}

} // namespace vebo
