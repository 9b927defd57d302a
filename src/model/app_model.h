#pragma once

#include <QColor>
#include <QImage>
#include <QPointer>

#include "base/clock.h"
#include "base/observable.h"
#include "model/audio_meter.h"
#include "model/jobs/diff_line.h"
#include "model/jobs/job_chip.h"
#include "model/jobs/project.h"
#include "model/jobs/run_view_model.h"
#include "model/notch/mascot.h"
#include "model/notch/notch_layout.h"
#include "model/notch/notch_page.h"
#include "model/notch/notch_phase.h"
#include "model/notch/stealth_band.h"
#include "model/notch/toast.h"
#include "model/providers/brain_row.h"
#include "model/providers/setup_card.h"
#include "model/values/fact.h"
#include "model/values/file_hit.h"
#include "model/values/now_playing.h"
#include "model/values/update_info.h"
#include "model/values/vebo_timer.h"
#include "model/values/voice_info.h"

Q_MOC_INCLUDE("model/notch_actions.h")

namespace vebo {

class NotchActions;

/// The state that every view reads and the assistant writes. It owns no service. It also decides
/// what the notch looks like, how tall it is, and when it opens, closes and changes its page.
class AppModel : public QObject {
    Q_OBJECT

public:
    using Notes = QMap<QString, QString>;
    using CLIStatuses = QMap<QString, CLIStatus>;
    using PageFits = QMap<NotchPage, double>;

private:
    // The notch
    VEBO_OBSERVABLE(bool, isHovering, setIsHovering, false)
    VEBO_OBSERVABLE(bool, isExpanded, setIsExpanded, false)
    VEBO_OBSERVABLE_AS(QString, NotchPage, page, setPage, NotchPage::home)
    /// Which way the last change of the page went.
    VEBO_OBSERVABLE_AS(QString, NavDirection, navDirection, setNavDirection, NavDirection::push)
    VEBO_OBSERVABLE(bool, isPinned, setIsPinned, false)   ///< keeps the open notch open
    VEBO_OBSERVABLE(bool, composing, setComposing, false) ///< the user is typing on a page
    /// The user goes through the open notch with Tab and Return.
    VEBO_OBSERVABLE(bool, usesKeyboard, setUsesKeyboard, false)
    VEBO_OBSERVABLE_AS(QVariant, std::optional<Toast>, toast, setToast, {})
    VEBO_OBSERVABLE_AS(QVariant, PageFits, pageFits, setPageFits, {}) ///< measured content heights

    // Listening and speaking
    VEBO_OBSERVABLE(bool, isListening, setIsListening, false)
    VEBO_OBSERVABLE(bool, isThinking, setIsThinking, false)
    /// A brain's turn goes on, also in the silence between two of its sentences.
    VEBO_OBSERVABLE(bool, isAnswering, setIsAnswering, false)
    VEBO_OBSERVABLE(bool, isDictating, setIsDictating, false)
    VEBO_OBSERVABLE(QString, transcript, setTranscript, {}) ///< what is being heard
    /// The line being spoken.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, speechCaption, setSpeechCaption, {})
    VEBO_OBSERVABLE(QString, replyPrompt, setReplyPrompt, {}) ///< the question on the reply page
    VEBO_OBSERVABLE(QString, replyDraft, setReplyDraft, {})   ///< what was typed there so far
    VEBO_OBSERVABLE(QString, lastLatency, setLastLatency, {})
    /// Empty where there is no talk key.
    VEBO_OBSERVABLE(QString, hotKeyLabel, setHotKeyLabel, "Alt+Space")

    // The microphone
    VEBO_OBSERVABLE(bool, micPaused, setMicPaused, false) ///< another application uses it
    /// Why it is closed.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, micSleep, setMicSleep, {})
    VEBO_OBSERVABLE(bool, mediaPlaying, setMediaPlaying, false)
    VEBO_OBSERVABLE(bool, userAway, setUserAway, false)

    // Voices
    VEBO_OBSERVABLE(QString, voiceProfileStatus, setVoiceProfileStatus, {})
    VEBO_OBSERVABLE(bool, calibratingVoice, setCalibratingVoice, false)
    VEBO_OBSERVABLE_AS(QVariant, QList<VoiceInfo>, voices, setVoices, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, systemVoiceLabel, setSystemVoiceLabel, {})

    // Silent answers
    VEBO_OBSERVABLE(bool, stealth, setStealth, false)
    VEBO_OBSERVABLE_AS(QVariant, std::optional<StealthBand>, band, setBand, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<StealthDetails>, details, setDetails, {})

    // Music
    VEBO_OBSERVABLE_AS(QVariant, std::optional<NowPlaying>, nowPlaying, setNowPlaying, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QImage>, nowPlayingArt, setNowPlayingArt, {})
    VEBO_OBSERVABLE(QColor, nowPlayingColor, setNowPlayingColor, Qt::white)
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, musicBanner, setMusicBanner, {})

    // Coding jobs
    VEBO_OBSERVABLE_AS(QVariant, QList<JobChip>, jobChips, setJobChips, {})
    VEBO_OBSERVABLE(int, runningCount, setRunningCount, 0)
    VEBO_OBSERVABLE_AS(QVariant, QList<Project>, projects, setProjects, {})
    /// The project of the latest queued job, by its name.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, focusProject, setFocusProject, {})
    /// The project whose sessions the history page lists.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, historyProject, setHistoryProject, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<OpenConversation>, conversation, setConversation, {})
    VEBO_OBSERVABLE_AS(QVariant, QList<DiffLine>, diffLines, setDiffLines, {})
    VEBO_OBSERVABLE(QString, diffTitle, setDiffTitle, {})
    VEBO_OBSERVABLE(QString, hookStatus, setHookStatus, {})
    VEBO_OBSERVABLE(bool, hooksConnected, setHooksConnected, false)
    VEBO_OBSERVABLE(QString, usageLine, setUsageLine, {})

    // Brains
    /// The brain that answers the current turn.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<MascotBrain>, activeBrain, setActiveBrain, {})
    VEBO_OBSERVABLE_AS(QVariant, LocalBrainStatus, brainState, setBrainState, {})
    VEBO_OBSERVABLE(QString, brainStatus, setBrainStatus, {})
    VEBO_OBSERVABLE(QStringList, brainModels, setBrainModels, {})
    VEBO_OBSERVABLE(bool, brainReady, setBrainReady, false)
    VEBO_OBSERVABLE_AS(QVariant, QList<BrainRow>, brainRows, setBrainRows, {})
    VEBO_OBSERVABLE(QString, brainBadge, setBrainBadge, {}) ///< the brain that answers, in short
    VEBO_OBSERVABLE(bool, hasUpperBrain, setHasUpperBrain, false)
    VEBO_OBSERVABLE(QString, tokenLine, setTokenLine, {})
    VEBO_OBSERVABLE_AS(QVariant, Notes, providerNotes, setProviderNotes, {}) ///< by provider
    VEBO_OBSERVABLE_AS(QVariant, CLIStatuses, cliStatus, setCLIStatus, {})   ///< by program
    /// How much of the local model is downloaded, from 0 to 1, while it is.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<double>, pullFraction, setPullFraction, {})
    VEBO_OBSERVABLE(QString, pullStatus, setPullStatus, {})

    // Setting up
    VEBO_OBSERVABLE(int, onboardingStep, setOnboardingStep, 0)
    VEBO_OBSERVABLE(bool, providerSetupActive, setProviderSetupActive, false)
    VEBO_OBSERVABLE(QString, providerSetupLine, setProviderSetupLine, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<SetupCard>, setupCard, setSetupCard, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<UpdateInfo>, update, setUpdate, {})

    // Everyday things
    VEBO_OBSERVABLE_AS(QVariant, QList<VeboTimer>, timers, setTimers, {})
    VEBO_OBSERVABLE(bool, alarmRinging, setAlarmRinging, false)
    VEBO_OBSERVABLE_AS(QVariant, QList<FileHit>, fileResults, setFileResults, {})
    VEBO_OBSERVABLE_AS(QVariant, QList<Fact>, facts, setFacts, {})
    VEBO_OBSERVABLE(bool, briefedToday, setBriefedToday, false)
    VEBO_OBSERVABLE(QString, resultText, setResultText, {})
    VEBO_OBSERVABLE(bool, resultCanInsert, setResultCanInsert, false)
    VEBO_OBSERVABLE(QStringList, outgoing, setOutgoing, {}) ///< what left the computer lately

    // Pet and buddy
    VEBO_OBSERVABLE(bool, petOnStage, setPetOnStage, false)
    VEBO_OBSERVABLE(bool, buddyOut, setBuddyOut, false)
    /// Below 0 the pet sits on the left wing, above 0 on the right one.
    VEBO_OBSERVABLE(double, petSeat, setPetSeat, 0)

    Q_PROPERTY(vebo::NotchActions *actions READ actions CONSTANT)
    Q_PROPERTY(vebo::AudioMeter *meter READ meter CONSTANT)
    Q_PROPERTY(vebo::RunViewModel *run READ runForView NOTIFY runChanged)
    Q_PROPERTY(QString phase READ phaseForView NOTIFY changed)
    Q_PROPERTY(double pageHeight READ pageHeight NOTIFY changed)
    Q_PROPERTY(QVariant mascotBrain READ mascotBrainForView NOTIFY changed)
    Q_PROPERTY(QString mascotMood READ mascotMoodForView NOTIFY changed)

public:
    explicit AppModel(Clock &clock);

    /// Absent without an assistant.
    NotchActions *actions() const;
    /// What carries out the wishes of one area, such as its pages' buttons. Absent without it.
    template <typename Actions>
    Actions *actions() const {
        for (const QPointer<QObject> &taker : takers_)
            if (auto *found = dynamic_cast<Actions *>(taker.data()))
                return found;
        return nullptr;
    }
    /// For as long as it lives, it is asked for all the interfaces that it implements.
    void addActions(QObject *taker) { takers_.prepend(taker); }

    AudioMeter *meter() { return &meter_; }

    /// For what a view shows of the time.
    Clock &clock() const { return clock_; }

    /// The agent's run on show.
    const std::shared_ptr<RunViewModel> &run() const { return run_; }
    void setRun(std::shared_ptr<RunViewModel> run);

    NotchPhase phase() const;
    double pageHeight() const;
    std::optional<MascotBrain> mascotBrain() const;
    MascotMood mascotMood() const;
    /// Whether the page on show has a field to type into now.
    bool takesTyping() const;
    /// Nothing has been typed on the reply page for so long that nobody may be there. The model
    /// changes when this does.
    bool isReplyPageLeft() const {
        return isExpanded_ && page_ == NotchPage::reply && !timeToReply_;
    }
    bool takesKeys() const { return takesTyping() || (isExpanded_ && usesKeyboard_); }
    /// The user can see the request of the run on show.
    bool showsCard() const { return isExpanded_ && page_ == NotchPage::jobs && isAsked(); }
    /// The user can see which provider is being set up.
    bool showsSetupCard() const {
        return isExpanded_ && page_ == NotchPage::setup && setupCard_.has_value();
    }
    /// What the black shape looks like now, for a notch of this size on a canvas of that size.
    NotchLayout layout(QSizeF notch, QSizeF canvas) const;

    /// A page has measured its content.
    void fit(NotchPage page, double height);
    Q_INVOKABLE void fit(const QString &page, double height);

    void showToast(Toast toast, milliseconds duration);

    /// Moves on to a page of the open notch; the view's transition learns the direction first.
    void go(NotchPage page, NavDirection direction);
    void navigate(NotchPage page);
    Q_INVOKABLE void popToRoot();
    /// Opens the notch on a page. While the user types on another one, it waits until they are
    /// done.
    void open(NotchPage page);
    Q_INVOKABLE void go(const QString &page, const QString &direction);
    Q_INVOKABLE void navigate(const QString &page);

    Q_INVOKABLE void expand();
    Q_INVOKABLE void collapse();
    /// A click on the notch.
    Q_INVOKABLE void tapNotch();
    /// The pointer has come or gone.
    void setHovering(bool hovering);
    /// A click into another application.
    void pressedElsewhere();
    /// Closes the notch after a while, unless something keeps it open then.
    void scheduleCollapse(milliseconds delay);

    Q_SIGNAL void runChanged();
    /// Any property has changed, or the run on show.
    Q_SIGNAL void changed();
    /// The page that takes typing is to get the keyboard again, wherever that has gone.
    Q_SIGNAL void keyboardWanted();
    /// Something on the notch starts to move; for measuring how smoothly.
    Q_SIGNAL void motionStarted(const QString &label);

private:
    bool isAsked() const { return run_ && run_->permission(); }
    bool staysOpen() const;
    void openWaitingPage();
    void giveTimeToReply();
    void endTimeToReply();
    RunViewModel *runForView() const { return run_.get(); }
    QString phaseForView() const { return toView(phase()); }
    QVariant mascotBrainForView() const { return toView(mascotBrain()); }
    QString mascotMoodForView() const { return toView(mascotMood()); }

    Clock &clock_;
    QList<QPointer<QObject>> takers_;
    AudioMeter meter_;
    std::shared_ptr<RunViewModel> run_;
    std::optional<NotchPage> waitingPage_; ///< until the typing has ended
    DelayedCall timeToReply_;
    DelayedCall toastEnd_;
    DelayedCall timedCollapse_;
    DelayedCall homeAfterCollapse_;
};

} // namespace vebo
