#pragma once

#include "base/clock.h"
#include "base/task.h"
#include "language/intent.h"
#include "language/intent_parser.h"
#include "language/words.h"
#include "model/values/words_from.h"

namespace vebo {

class BrainTurns;
class FollowUp;
class IntentDispatch;
struct Services;

/// Decides who gets the words of the user, heard or typed. It never waits: what takes time goes on
/// by itself, so that the next request can come at any moment.
class UtteranceRules {
public:
    UtteranceRules(Services &services, BrainTurns &turns, IntentDispatch &dispatch,
                   FollowUp &followUp)
        : services_(services)
        , turns_(turns)
        , dispatch_(dispatch)
        , followUp_(followUp) {}

    /// `pasted` are the parts of the text that others may have written.
    void handle(const QString &text, WordsFrom source, const QStringList &pasted = {});
    /// The next request goes on from these words.
    void begin(const QString &words);

    /// Whether a single short word is an order, or may answer what is open.
    bool isMeant(const QString &word) const;

    /// The names of the rules in their order.
    static QStringList names();

private:
    struct Request {
        QString text;
        WordsFrom source;
        QStringList pasted;
        vebo::Request said{text};
        Intent intent = intent::None();
    };
    struct Rule {
        const char *name;
        bool (UtteranceRules::*takes)(Request &);
    };
    static const Rule rules[];

    ParseContext context() const;
    Intent meaningOf(const Request &request) const;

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
    bool openMatter(Request &request);
    bool heldForTheGuide(Request &request);
    bool onceMore(Request &request);
    bool takeBack(Request &request);
    bool whatPlays(Request &request);
    bool howWorkGoes(Request &request);
    bool goOn(Request &request);
    bool anyIntent(Request &request);
    Task<> changeMarked(QString change, QString text, intent::Ask question);

    Services &services_;
    milliseconds unclearAt_ = -1h; ///< when an answer was last heard so
    BrainTurns &turns_;
    IntentDispatch &dispatch_;
    FollowUp &followUp_;
    TaskGroup tasks_;
    std::pair<QString, milliseconds> beginning_; ///< and when it was chosen
};

} // namespace vebo
