#pragma once

#include <functional>
#include <memory>

#include "agents/approvals/worded_answer.h"
#include "base/clock.h"
#include "model/jobs/run_view_model.h"
#include "model/values/speech_kind.h"

namespace vebo {

/// Somebody with a request for the user: a job of Vebo's, or a session in a terminal.
struct Asker {
    /// Its `permission` is the request. To take the request back, clear or replace that.
    std::shared_ptr<RunViewModel> run;
    QString name; ///< as Vebo says it
    /// Makes the run the one that the jobs page shows.
    std::function<void()> show;
    /// Hands the answer over and clears the run's request; false when nobody waits for it.
    std::function<bool(const QString &requestID, const PermissionReply &reply)> deliver;
    /// The user allows after all what they have refused.
    std::function<void(const PermissionRequest &request)> allowLater;

    PermissionRequest request{}; ///< filled in when it arrives
};

class AppModel;
class AskingVoice;
class OpenMatter;

/// The time in which one request is the thing that Vebo has asked last. It knows how much of the
/// request has reached the user.
class RequestTurn : public QObject {
    Q_OBJECT

public:
    /// The matter is what words for the request are for.
    RequestTurn(AppModel &model, AskingVoice &voice, OpenMatter &matter, const Asker &asker);

    const QString &requestID() const { return requestID_; }

    /// Says the line, or where Vebo is silent lets the card speak, and listens for the answer.
    void ask(const QString &line, SpeechKind kind);
    void ask(const AskBack &back);
    /// Ends its announcement and its listening.
    void withdraw();
    /// The user has come to the card by hand, and so needs no announcement.
    void letTheCardSuffice();

    /// What it has asked about the last answer, in the place of the request.
    QString askedBack() const;
    /// What the words answer, also to what the last ones were taken for.
    WordedAnswer meaningOf(const UserWords &words) const;
    /// Once: what was no clear answer may have been one, or other people's talk.
    bool mayAskAgain() { return !std::exchange(hasAskedAgain_, true); }
    /// Answers that were all heard badly, but alike, are as good as one that was heard well.
    bool addsUp(const PermissionReply &reply, double clarity);
    /// These words may have been others, or somebody else's.
    void askAgain(const UserWords &words);

    bool isAnnouncing() const { return isAnnouncing_; }
    /// Whether the user has heard or seen it.
    bool isPut() const { return isHeard_ || (isSeen_ && cardSuffices_); }

    /// Vebo has said what it had to say, or was interrupted.
    Q_SIGNAL void fellSilent();

private:
    void announcementEnded();
    void listenIfDue();
    void watchCard();
    void tellWhetherItIsPut();

    AppModel &model_;
    AskingVoice &voice_;
    OpenMatter &matter_;
    std::shared_ptr<RunViewModel> run_;
    QString requestID_;

    bool isAnnouncing_ = false;
    bool hasAskedAgain_ = false;
    double agreement_ = 0;   ///< what was heard of a yes so far, less what was heard of a no
    QString heard_;          ///< an answer in free words, which the user has yet to confirm
    bool isForGood_ = false; ///< what the user confirms now
    bool isHeard_ = false;   ///< an announcement has begun
    bool isSeen_ = false;    ///< the card has been on show for a second
    bool cardSuffices_ = false;
    bool isListeningDue_ = false; ///< as soon as the request is put
    DelayedCall reading_;
};

} // namespace vebo
