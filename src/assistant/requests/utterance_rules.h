#pragma once

#include "assistant/requests/leaning_requests.h"
#include "base/clock.h"
#include "base/task.h"
#include "language/intent.h"
#include "language/intent_parser.h"
#include "language/words.h"
#include "model/questions/question.h"
#include "model/values/words_from.h"

namespace vebo {

class FollowUp;

/// Decides who gets the words of the user, heard or typed. It never waits: what takes time goes on
/// by itself, so that the next request can come at any moment.
class UtteranceRules {
public:
    UtteranceRules(Services &services, DeedPerformer &deeds, BrainTurns &turns,
                   IntentDispatch &dispatch, FollowUp &followUp);

    /// `pasted` are the parts of the text that others may have written.
    void handle(const QString &text, WordsFrom source, const QStringList &pasted = {});
    /// The next request goes on from these words.
    void begin(const QString &words) { leaning_.begin(words); }

    /// Whether a single short word is an order, or may answer what is open.
    bool isMeant(const QString &word) const;

private:
    struct Request {
        QString text;
        WordsFrom source;
        QStringList pasted;
        vebo::Request said{text};
        Intent intent = intent::None();
    };
    using Rule = bool (UtteranceRules::*)(Request &);
    static const Rule rules[];

    ParseContext context() const;
    Intent meaningOf(const Request &request) const;
    bool namesUnknown(const Intent &intent) const;

    bool isDoubtful(const Request &request, const Intent &answer) const;

    bool lockedScreen(Request &request);
    bool dictation(Request &request);
    bool newRequest(Request &request);
    bool replyPage(Request &request);
    bool nothingSaid(Request &request);
    bool presence(Request &request);
    bool timeline(Request &request);
    bool parse(Request &request);
    bool enough(Request &request);
    bool answerAndMore(const Request &request);
    bool openMatter(Request &request);
    bool chanceCall(Request &request);
    bool heldForTheGuide(Request &request);
    bool takenBack(Request &request);
    bool leaning(Request &request);
    bool several(Request &request);
    bool anyIntent(Request &request);

    Services &services_;
    IntentDispatch &dispatch_;
    FollowUp &followUp_;
    LeaningRequests leaning_;
    Question wasMeant_;
    TaskGroup tasks_;
};

} // namespace vebo
