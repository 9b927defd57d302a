#pragma once

#include "agents/approvals/refused_request.h"
#include "model/questions/open_matter.h"
#include "model/skill_io.h"

namespace vebo {

struct NamedAnswer;
namespace rules {
struct NamesAlone;
}

/// Puts the agents' requests to the user, each in its turn, and brings the answers back. Words are
/// for the request whose turn it is.
class Approvals : public QObject, public OpenMatter {
    Q_OBJECT

public:
    Approvals(SkillIO &io, AskingVoice &voice);

    /// The asker's run has a new request.
    void ask(Asker asker);
    bool isOpen() const override { return !waiting_.empty(); }
    bool waitsOn() const override { return true; }
    QString question() const override;
    /// Others have talked all the while, and the user may have answered.
    void hearNoAnswer();
    void end() override {}

    /// The user has tapped the chip of this run. If it has a request, it is that one's turn.
    void turnTo(const std::shared_ptr<RunViewModel> &run);
    void giveWay() override;
    /// The user wants quiet: the next request waits a little.
    void holdOff();

    Reception take(const UserWords &words) override;
    OpenMatter &refused() { return refused_; }

    /// From the notch or the phone, where the user sees what is answered. False when this request
    /// no longer waits.
    bool answer(const QString &requestID, PermissionReply reply);
    /// What this agent has asked gets these words as its answer. False where it has asked nothing,
    /// or in several projects of which none is named, and for an order that stands by itself.
    bool answer(const rules::NamesAlone &asker, const QString &words);
    using Change = std::function<void(QuestionDraft &)>;
    void changeDraft(const QString &requestID, const Change &change);

    /// At once, whenever its turn may come.
    Q_SIGNAL void arrived(const vebo::Asker &asker);
    /// The request was answered or taken back.
    Q_SIGNAL void gone(const QString &requestID);

private:
    struct Waiting : Asker {
        bool hadItsTurn = false;
    };
    const Waiting *find(const QString &requestID) const;
    void forgetWhatIsGone();

    void goOnSoon();
    void goOn();
    void wait(milliseconds time);
    void beginTurn(const Asker &asker);
    void put(const Asker &asker);
    void endTurn();
    void showCard(const Asker &asker);
    bool takeDraft(const Asker &asker, const QuestionDraft &draft,
                   Announce announce = Announce::no);
    void goOnFrom(const Asker &asker, const QuestionDraft &draft);
    Reception takeWords(const Asker &asker, const UserWords &words);
    std::optional<Reception> takeNamed(const UserWords &words);
    std::vector<Waiting> meantBy(const NamedAnswer &answer) const;
    Reception takeFor(const Waiting &asker, UserWords words);

    SkillIO &io_;
    AppModel &model_;
    AskingVoice &voice_;
    std::vector<Waiting> waiting_; ///< in the order of their arrival
    std::unique_ptr<RequestTurn> turn_;
    RefusedRequest refused_{io_};
    DelayedCall timeToAnswer_; ///< meanwhile no other request gets its turn
    bool goesOnSoon_ = false;
};

} // namespace vebo
