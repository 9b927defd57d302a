#pragma once

#include "agents/approvals/request_turn.h"
#include "language/intent.h"

namespace vebo {

class SkillIO;

/// Puts the agents' requests to the user, each in its turn, and brings the answers back. Words
/// answer the request that was put to the user last, and only if they began after that.
class Approvals : public QObject {
    Q_OBJECT

public:
    Approvals(SkillIO &io, AskingVoice &voice);

    /// The asker's run has a new request.
    void ask(Asker asker);
    bool isAnyWaiting() const { return !waiting_.empty(); }

    /// The user has tapped the chip of this run. If it has a request, it is that one's turn.
    void turnTo(const std::shared_ptr<RunViewModel> &run);
    /// Vebo asks something else, and the next words are for that.
    void giveWay();
    /// The user wants quiet: the next request waits a little.
    void holdOff();

    /// The user's next words began then or later.
    void speechBegan(milliseconds uptime);
    void listeningBegan();
    /// Whether the words that have just come would reach a request.
    bool reachesARequest(WordsFrom source) const { return answeredBy(source) != nullptr; }
    /// False when the words are no answer, and take their usual way.
    bool handleWords(const QString &text, const Intent &intent, WordsFrom source);

    /// From the notch or the phone, where the user sees what is answered. False when this request
    /// no longer waits.
    bool answer(const QString &requestID, PermissionReply reply);
    using Change = std::function<void(QuestionDraft &)>;
    void changeDraft(const QString &requestID, const Change &change);

    /// At once, whenever its turn may come.
    Q_SIGNAL void arrived(const vebo::Asker &asker);
    /// A request has become the thing that Vebo asked last.
    Q_SIGNAL void turnBegan();
    /// The request was answered or taken back.
    Q_SIGNAL void gone(const QString &requestID);

private:
    struct Waiting : Asker {
        bool hadItsTurn = false;
    };
    /// A request, and which of its questions.
    using Subject = std::pair<QString, int>;

    const Waiting *find(const QString &requestID) const;
    std::optional<Subject> subjectFor(WordsFrom source) const;
    const Waiting *answeredBy(WordsFrom source) const;
    void forgetWhatIsGone();

    void goOnSoon();
    void goOn();
    void wait(milliseconds time);
    void beginTurn(const Asker &asker);
    void put(const Asker &asker);
    void endTurn();
    void showCard(const Asker &asker);
    bool takeDraft(const Asker &asker, const QuestionDraft &draft);
    bool takeWords(const Asker &asker, const QString &text, const Intent &intent);

    SkillIO &io_;
    AppModel &model_;
    AskingVoice &voice_;
    std::vector<Waiting> waiting_; ///< in the order of their arrival
    std::unique_ptr<RequestTurn> turn_;
    std::optional<Subject> listenedFor_; ///< what had been put when the speech began
    DelayedCall timeToAnswer_;           ///< meanwhile no other request gets its turn
    bool goesOnSoon_ = false;
};

} // namespace vebo
