/*
 * Checks that the user's words reach the request or question they were meant for, and no other.
 * Stage joins the approvals, the open matters, three runs and a played voice under a clock moved
 * by hand, and collects the replies. Play drives a stage through random events and keeps its own
 * notes of what was put to the user, to compare with each delivery. The other tests ask, settle
 * the posted events, let the line be heard or the card be seen, and then take the words; that
 * order matters, because a request has to be put before a yes can count.
 */
#include "agents/approvals/approvals.h"

#include <random>

#include <gtest/gtest.h>

#include "agents/approvals/asking_voice.h"
#include "assistant/questions/open_matters.h"
#include "language/intent_parser.h"
#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"
#include "model/tests/fake_skill_io.h"
#include "testing/manual_clock.h"

using namespace vebo;

namespace {

using Kind = PermissionReply::Kind;

/// A voice whose line begins and ends when the test says so.
struct PlayedVoice : AskingVoice {
    OpenMatters &matters;
    bool isSilent = false, listens = false, userTalks = false;
    QString line; ///< that waits or is being spoken
    Progress progress;

    explicit PlayedVoice(OpenMatters &all)
        : matters(all) {}

    // Returns false when silent, which tells the caller that no line will come; the matter is
    // announced in either case. A new line replaces the one before, callbacks included.
    bool announce(OpenMatter &about, const QString &text, SpeechKind, Progress how) override {
        matters.announce(about);
        if (!isSilent)
            line = text, progress = std::move(how);
        return !isSilent;
    }
    void dropAnnouncement() override { line.clear(); }
    void put(OpenMatter &matter, bool isSeen) override { matters.put(matter, isSeen); }
    void withdraw(OpenMatter &matter) override { matters.withdraw(matter); }
    // The microphone is not opened for an answer while the user talks, so listens and userTalks
    // are not both set here.
    void listen(const QList<QStringList> & /*answers*/) override { listens = !userTalks; }
    void stopListening() override { listens = false; }
    bool mayAsk() const override { return !listens && !userTalks; }

    void finish(std::function<void()> Progress::*how) {
        // The line is emptied before the callback runs, and the callback is called as a copy,
        // because it may announce the next line and so overwrite both.
        if (!std::exchange(line, {}).isEmpty())
            std::function(progress.*how)();
    }
};

/// A question of Vebo's own.
struct PlayedQuestion : OpenMatter {
    OpenMatters &matters;
    bool isAsked = false;
    int answers = 0;

    explicit PlayedQuestion(OpenMatters &all)
        : matters(all) {}

    void ask() {
        isAsked = true;
        matters.announce(*this);
    }
    bool isOpen() const override { return isAsked; }
    void end() override { isAsked = false; }
    Reception take(const UserWords &words) override {
        // Takes a bare answer that is for this question and nothing else; the answer closes the
        // question, so isOpen is false for the words after it.
        if (!words.isBareAnswer() || !words.areForThis())
            return Reception::notMine;
        ++answers;
        end();
        return Reception::answered;
    }
};

/// Three askers, and a user who keeps own notes of what has reached them.
struct Stage {
    ManualClock clock;
    FakeSkillIO io{clock};
    AppModel &model = io.model();
    OpenMatters matters{clock};
    PlayedVoice voice{matters};
    Approvals approvals{io, voice};
    PlayedQuestion question{matters};
    std::array<std::shared_ptr<RunViewModel>, 3> runs;
    QList<std::pair<QString, PermissionReply>> delivered;

    Stage() {
        matters.add(approvals);
        matters.onTalk = [] {};
        for (auto &run : runs)
            run = std::make_shared<RunViewModel>(AITarget::claudeCode, "", std::nullopt);
    }
    void ask(size_t asker, const PermissionRequest &request) {
        const auto run = runs[asker];
        run->apply(request);
        // The name carries the id in angle brackets, so that a test can read from a spoken line
        // which request it is about.
        approvals.ask({.run = run,
                       .name = '<' + request.id + '>',
                       .show = [this, run] { model.jobs().setRun(run); },
                       .deliver =
                           [this, run](const QString &id, const PermissionReply &reply) {
                               delivered.append({id, reply});
                               run->setPermission({});
                               return true;
                           }});
    }
    void settle() {
        for (int round = 0; round < 3; ++round)
            QCoreApplication::sendPostedEvents();
    }
    QString hearOut() {
        const QString said = voice.line;
        // The beginning is reported before the end, as it would be with a real voice; without a
        // line nothing is called and the result is empty.
        if (!said.isEmpty())
            std::function(voice.progress.began)();
        voice.finish(&AskingVoice::Progress::ended);
        return said;
    }
    // The words are parsed twice, as a command and as an answer to something open, and both
    // readings go to the matters. No word counts as the name of a program here. Unclear words are
    // marked as unaddressed, with a clarity of 0.4 in place of 1.0.
    bool take(const QString &words, WordsFrom source, bool areUnclear = false) {
        return matters.take({.text = words,
                             .intent = IntentParser::parse(
                                 words, {.isProgram = [](const QString &) { return false; }}),
                             .answer = IntentParser::parse(words, {.awaitingAnswer = true}),
                             .areUnaddressed = areUnclear,
                             .clarity = areUnclear ? 0.4 : 1.0},
                            source);
    }
};

/// Plays one random order of events: requests and their withdrawals, questions of Vebo's own,
/// timers that ring, music, and the user's words. It notes by itself what was put to the user.
class Play : Stage {
public:
    // One seed gives one fixed order of events, so a failure can be played again. Every third
    // seed, such as 0, 3 and 6, has a silent voice, where requests are put by the card alone.
    explicit Play(unsigned seed)
        : random_(seed) {
        voice.isSilent = seed % 3 == 0;
    }

    void step() {
        const size_t asker = random_() % runs.size();
        switch (random_() % 19) {
        case 0:
        case 1:
            // A run holds one request at a time in this play; a busy asker is passed over.
            if (!runs[asker]->permission())
                ask(asker, {.id = QString::number(++requests_),
                            .toolName = "Task",
                            .summary = random_() % 2 ? "ls" : "rm -r a"});
            break;
        case 2: // taken back, or its job has ended
            random_() % 2 ? runs[asker]->setPermission({}) : runs[asker]->apply(ai::Failed{});
            break;
        case 3:
        case 4:
            beginLine();
            break;
        case 5:
            beginLine();
            if (isSilenceAround()) // else the line is held back
                voice.finish(&AskingVoice::Progress::ended);
            break;
        case 6:
        case 7:
            // Either 0 to 1.25 seconds in quarters, which falls on both sides of the one second
            // that a card needs, or seven seconds at once.
            pass(random_() % 2 ? 250ms * int(random_() % 6) : 7s);
            break;
        case 8: // the talk key, or the end of "Hey Vebo"
            // Starts only if neither the voice listens nor the user already talks. A question of
            // Vebo's own that has not been put by then is no longer expected.
            if (!voice.listens && !std::exchange(voice.userTalks, true)) {
                isQuestionComing_ = false;
                matters.fellSilent();
                voice.finish(&AskingVoice::Progress::interrupted);
            }
            break;
        case 9:
        case 10:
            endListening();
            break;
        case 11:
            // Typed words are meant for the last thing put if its card has been seen or if it is
            // Vebo's own question. Else they are meant for nothing, and a yes must not get
            // through.
            answer(WordsFrom::keyboard,
                   shownLongEnough_ == putLast_ || putLast_ == own ? putLast_ : QString());
            break;
        case 12:
            tapChip(asker);
            break;
        case 13:
            if (random_() % 2) {
                model.notch().collapse();
                break;
            }
            approvals.giveWay();
            // Giving way takes back what was put, so no later yes may count on it; the note of a
            // call in progress is cleared too. Vebo's own question is not the approvals' to take
            // back.
            for (QString *meant : {&putLast_, &meant_, call_ ? &call_->second : &meant_})
                if (*meant != own)
                    meant->clear();
            break;
        case 14: // "Hey …"
            // Keeps the time and what had been put when the call began, as the words that follow
            // belong to that moment.
            if (isSilenceAround())
                call_ = {clock.uptime(), putLast_};
            break;
        case 15: // to be sent, closed or forgotten
            model.notch().open(NotchPage::reply);
            break;
        case 16:
            question.ask();
            isQuestionComing_ = true;
            putLast_.clear(), meant_.clear(), call_.reset();
            break;
        case 17: // "Time's up"
            if (isSilenceAround()) {
                matters.putOther();
                putLast_.clear();
            }
            break;
        case 18:
            // The words are an order and not an answer. When no matter takes them, a later yes may
            // be for them, so nothing counts as put any more.
            if (!take("play some music", WordsFrom::keyboard))
                putLast_.clear();
        }
        look();
        settle();
        look();
    }

    /// Whatever is left gets its turn, though the user answers nothing.
    void leaveAlone() {
        // Twelve rounds of 21 seconds, with the pointer on the notch in every other one, give the
        // three runs time to be put.
        for (int round = 0; round < 12; ++round) {
            voice.listens = voice.userTalks = false;
            call_.reset();
            model.notch().setIsHovering(round % 2);
            for (const milliseconds time : {1000ms, 20000ms}) {
                settle(), look(), beginLine();
                voice.finish(&AskingVoice::Progress::ended);
                pass(time);
            }
        }
        // A request may be gone, but one that still waits must have been put at some time.
        for (const auto &run : runs)
            EXPECT_TRUE(!run->permission() || everPut_.contains(run->permission()->id));
    }

    qsizetype answers() const { return delivered.size() + question.answers; }

private:
    void put(const QString &id) { everPut_.insert(putLast_ = id); }

    void pass(milliseconds time) {
        // Time passes in quarters of a second with a look after each, so that a card is noticed
        // soon after it appears and its second is timed closely. Zero time does nothing.
        for (; time > 0ms; time -= 250ms) {
            clock.advance(250ms);
            look();
        }
    }

    bool isSilenceAround() const { return voice.mayAsk() && !call_; }

    void beginLine() {
        // Vebo's own question is put first; if the line of a request waits too, that request
        // becomes the last one put.
        if (isSilenceAround() && std::exchange(isQuestionComing_, false)) {
            matters.put(question);
            put(own);
        }
        if (voice.line.isEmpty() || !isSilenceAround())
            return;
        // From “<7> would like” this takes “7”: what follows the first “<”, up to the next “>”. A
        // line without brackets has no id and puts nothing.
        if (const QString id = voice.line.section('<', 1).section('>', 0, 0); !id.isEmpty())
            put(id);
        voice.progress.began();
    }

    void look() {
        const QString card =
            model.notch().showsCard() ? model.jobs().run()->permission()->id : QString();
        if (std::exchange(card_, card) != card)
            cardSince_ = clock.uptime(), isCardSeen_ = false;
        if (!card.isEmpty() && clock.uptime() - cardSince_ >= 1s) {
            shownLongEnough_ = card;
            const bool isNew = !std::exchange(isCardSeen_, true);
            // Where a voice speaks, its line puts the request and the card alone does not, unless
            // the user has tapped its chip. A card seen before does not push aside a question of
            // Vebo's own that came later; one that has just been seen does.
            if ((voice.isSilent || tapped_.contains(card)) && (isNew || putLast_ != own))
                put(card);
        }
        // True at the change from silence to listening, and not while the listening goes on.
        if (!std::exchange(isListening_, !voice.mayAsk()) && isListening_) {
            // After a call by name the words belong to the moment of the call; where the voice
            // itself opened the microphone, they belong to now.
            const auto [began, meant] =
                call_ && !voice.listens ? *call_ : std::pair(clock.uptime(), putLast_);
            call_.reset();
            meant_ = meant;
            matters.wordsBegan(began, false);
            model.voice().setIsListening(true);
        }
    }

    void tapChip(size_t asker) {
        if (!runs[asker]->permission())
            return;
        const QString id = runs[asker]->permission()->id;
        tapped_.insert(id);
        // A card that has already been on show for a second counts as put at the tap. Another one
        // has to be seen for a second first, which look notes.
        if (id == shownLongEnough_)
            put(id);
        model.jobs().setRun(runs[asker]);
        approvals.turnTo(runs[asker]);
    }

    void endListening() {
        if (voice.mayAsk())
            return;
        voice.listens = voice.userTalks = isListening_ = false;
        // Compared with what had been put when the listening began, since something else may have
        // been put meanwhile.
        answer(WordsFrom::microphone, meant_);
        model.voice().setIsListening(false);
    }

    void answer(WordsFrom source, QString meant) {
        const QString words = QStringList{"yes", "no", "confirm"}[random_() % 3];
        const qsizetype before = delivered.size();
        const int answersBefore = question.answers;
        take(words, source);
        ASSERT_LE(delivered.size() + question.answers, before + answersBefore + 1);
        // Vebo's own question may take words meant for a request only if that request no longer
        // waits.
        if (question.answers > answersBefore)
            EXPECT_TRUE(meant == own || !waits(meant)) << meant.toStdString();
        if (delivered.size() > before) {
            const QString id = delivered.last().first;
            // A yes or a confirm has to reach the very request it was meant for. A no may also
            // reach another, provided that one was put at some time.
            EXPECT_TRUE(id == meant || (words == "no" && everPut_.contains(id)))
                << id.toStdString() << " for " << meant.toStdString();
        }
    }

    bool waits(const QString &id) const {
        return std::ranges::any_of(runs, [&](const auto &run) {
            return run->permission() && run->permission()->id == id;
        });
    }

    // Ids are plain numbers in this play, so this text cannot be taken for one.
    static inline const QString own = "Vebo's own";

    std::mt19937 random_;
    bool isQuestionComing_ = false;
    int requests_ = 0;
    QString putLast_, meant_, card_, shownLongEnough_;
    QSet<QString> everPut_, tapped_;
    milliseconds cardSince_{};
    /// The user calls Vebo by name: since when, and what had been put then.
    std::optional<std::pair<milliseconds, QString>> call_;
    bool isListening_ = false, isCardSeen_ = false;
};

} // namespace

TEST(Approvals, NoAnswerReachesARequestThatWasNotPutToTheUser) {
    qsizetype answers = 0;
    // 400 seeds of 200 steps make 80,000 steps; the first failure ends both loops, and the trace
    // names its seed and step.
    for (unsigned seed = 0; seed < 400 && !testing::Test::HasFailure(); ++seed) {
        Play play(seed);
        for (int step = 0; step < 200 && !testing::Test::HasFailure(); ++step) {
            SCOPED_TRACE(testing::Message() << "seed " << seed << ", step " << step);
            play.step();
        }
        play.leaveAlone();
        answers += play.answers();
    }
    EXPECT_GT(answers, 500) << "else it would be enough to take no answer at all";
}

TEST(Approvals, TellsOfArrivalsAtOnceAndOfEveryEnd) {
    Stage stage;
    QStringList told;
    QObject::connect(&stage.approvals, &Approvals::arrived,
                     [&](const Asker &asker) { told.append('+' + asker.request.id); });
    QObject::connect(&stage.approvals, &Approvals::gone,
                     [&](const QString &id) { told.append('-' + id); });
    // A user who keeps talking keeps the requests from being put; arrivals and ends must be told
    // all the same.
    stage.voice.userTalks = true;
    stage.ask(0, {.id = "a"});
    stage.ask(1, {.id = "b"});
    // The first run asks anew, which ends its earlier request: a is gone before c arrives, and an
    // answer to a is refused.
    stage.ask(0, {.id = "c"});
    EXPECT_FALSE(stage.approvals.answer("a", {Kind::allow}));
    EXPECT_TRUE(stage.approvals.answer("b", {Kind::deny}));
    EXPECT_EQ(told.join(' '), "+a +b -a +c -b");
}

TEST(Approvals, AReplyPageGivesWayOnceNobodyTypesOnIt) {
    Stage stage;
    stage.model.notch().open(NotchPage::reply);
    stage.ask(0, {.id = "a", .toolName = "Task"});
    stage.clock.advance(59s);
    // Typing begins the minute anew: 59 seconds later the page has been open for 118, and the
    // request still waits until one more has passed.
    stage.model.notch().setReplyDraft("And the");
    stage.clock.advance(59s);
    stage.settle();
    EXPECT_EQ(stage.voice.line, "");
    stage.clock.advance(1s);
    stage.settle();
    EXPECT_TRUE(stage.voice.line.startsWith("<a>"));
    EXPECT_TRUE(stage.model.notch().showsCard());
    EXPECT_EQ(stage.model.notch().replyDraft(), "And the");
}

TEST(Approvals, OnlyAnAnswerAnswersAQuestion) {
    // When the words come: right after the question, after other news, into a microphone opened
    // for the answer, or typed on the reply page.
    enum When { atOnce, later, intoItsMicrophone, onItsPage };
    // The outcome is the answer that the agent gets, with several choices joined by “+”, or one of
    // “denied”, “asked again” and “not taken”. Between Tabs and Spaces, “two” picks the second
    // option and gives Spaces, while “use 2 spaces” goes through word for word. With Yes and No, a
    // “no” that comes later leads to the question being asked again, since it may be for the other
    // news.
    const struct {
        QStringList labels;
        const char *words, *outcome;
        When when = atOnce;
        bool multiSelect = false;
        const char *question = "";
    } cases[] = {
        {{"Yes", "No"}, "no", "No"},
        {{"Yes", "No"}, "no thanks", "No"},
        {{"Yes, delete", "No, keep it"}, "no", "no"},
        {{"No backup, delete at once", "Back up first"}, "no", "no"},
        {{"Yes, delete", "No, keep it"}, "ok", "asked again"}, // it may be meant for other news
        {{"Sì, cancella", "Sì, tutto", "No"}, "ok", "asked again"},
        {{"Red", "Blue"}, "yes", "asked again"},
        {{"Yes, delete", "No, keep it"}, "keep it", "keep it"},
        {{"Show it and keep going", "Ignore it"}, "keep going", "keep going"},
        {{"Show it and keep going", "Ignore it"}, "keep going", "not taken", later},
        {{"Notes", "Mail"}, "no", "denied"},
        {{"Red", "Blue"}, "skip", "denied"},
        {{"Red", "Blue"}, "set a timer for one minute", "not taken", intoItsMicrophone},
        {{"Red", "Blue"}, "the colour of the sea", "the colour of the sea", intoItsMicrophone},
        {{"Red", "Blue"}, "the colour of the sea", "the colour of the sea"},
        {{"Red", "Blue"}, "write a poem about the sea", "not taken"},
        {{"Red", "Blue"}, "who painted the sea?", "not taken", intoItsMicrophone},
        {{"Red", "Blue"}, "use the second one, but darker", "use the second one, but darker"},
        {{"Red", "Blue"}, "Blue, but without the sea", "Blue, but without the sea"},
        {{"Red", "Blue"}, "what did you say", "asked again", intoItsMicrophone},
        {{"Red", "Blue"}, "what were the options?", "asked again", intoItsMicrophone},
        {{"Red", "Blue"}, "puoi ripetere la domanda", "asked again", atOnce},
        {{"Red", "Blue"}, "no, wait", "asked again", intoItsMicrophone},
        {{"Red", "Blue"}, "the second one", "Blue", later},
        {{"Red", "Blue"}, "skip", "denied", later},
        {{"Yes", "No"}, "no", "asked again", later},
        {{"Delete the data", "Keep it"}, "not the first", "not the first", intoItsMicrophone},
        {{"Red", "Blue", "Green"}, "red and not blue", "red and not blue", atOnce, true},
        {{"Red", "Blue", "Green"}, "red and green please", "Red+Green", atOnce, true},
        {{"Red", "Blue", "Green"}, "all but the red", "all but the red", atOnce, true},
        {{"Red", "Blue", "Green"}, "all but one", "all but one", atOnce, true},
        {{"Red", "Blue", "Green"}, "yes, all of them", "Red+Blue+Green", atOnce, true},
        {{"Red", "Blue"}, "all of them", "all of them"},
        {{"Red", "Blue"}, "red and blue", "red and blue"},
        {{"Nessuna, buttale", "Tutte, tienile"}, "tutte", "tutte"},
        {{"Keep none", "Keep one"}, "one", "one"},
        {{"Tabs", "Spaces"}, "use 2 spaces", "use 2 spaces"},
        {{"Tabs", "Spaces"}, "two", "Spaces"},
        {{"As many as cores", "One"}, "two", "two", atOnce, false, "How many workers?"},
        {{"Red", "Blue"}, "the last one we talked about", "the last one we talked about"},
        {{"All", "None"}, "the last one", "the last one", atOnce, false, "Which backups?"},
        {{"Red", "Blue"}, "blue?", "asked again"},
        {{"Red", "Blue"}, "skip?", "not taken"},
        {{"Red: write a poem first", "Blue: go on"}, "write a poem", "write a poem"},
        {{"Red: write a poem", "Blue: write a poem later"}, "write a poem", "not taken"},
        {{"Keep none", "Keep one"}, "number one", "Keep none"},
        {{"Red", "Blue"}, "nothing", "denied", atOnce, true},
        {{"Red", "Blue"}, "fai tu", "fai tu"},
        {{"Red", "Blue"}, "red and something sweet", "red and something sweet", atOnce, true},
        {{"Red", "Blue"}, "whichever you like", "whichever you like", intoItsMicrophone},
        {{"Red", "Blue"}, "never mind", "denied"},
        {{"Red", "Blue"}, "never mind", "not taken", later},
        {{"Red", "Blue"}, "annulla", "denied"},
        {{"Red", "Blue"}, "cancel", "denied"},
        {{"Red", "Blue"}, "stop", "not taken"},
        {{"Retry", "Cancel"}, "cancel", "Cancel"},
        {{"Go on", "Stop"}, "stop", "Stop"},
        {{"Go on", "Stop"}, "stop", "not taken", later},
        {{"Vai avanti", "Ferma"}, "ferma", "Ferma"},
        {{"Go on", "Stop the server"}, "stop", "stop"},
        {{"Dark", "Light"}, "dark mode", "Dark"},
        {{"Dark", "Light"}, "good morning", "not taken", intoItsMicrophone},
        {{}, "how far is the moon?", "not taken"},
        {{}, "close the connection", "close the connection", intoItsMicrophone},
        {{}, "two", "two", intoItsMicrophone},
        {{}, "close the connection", "not taken"},
        {{}, "stop everything", "not taken", intoItsMicrophone},
        {{}, "crea una cartella nuova", "crea una cartella nuova", onItsPage},
        {{}, "timer 5 minutes", "not taken", onItsPage},
        {{}, "weather in Rome", "not taken", onItsPage},
        {{}, "weather", "weather", onItsPage},
        {{}, "good morning", "good morning", intoItsMicrophone},
        {{}, "apri le impostazioni", "apri le impostazioni", intoItsMicrophone},
        {{"Red", "Blue"}, "put them in a folder", "not taken", onItsPage},
        {{"Red", "Blue"}, "put a blue one on top", "put a blue one on top", onItsPage},
        {{"Red", "Blue"}, "why is the sky blue", "not taken", onItsPage},
        {{"Yes", "No"}, "open the page it mentions", "not taken", onItsPage},
        {{"Red", "Blue"}, "ricordamelo tra un'ora", "not taken", intoItsMicrophone},
        {{"Red", "Blue"}, "sort out what I copied", "not taken", onItsPage},
    };
    for (const auto &[labels, words, outcome, when, multiSelect, asked] : cases) {
        Stage stage;
        AgentQuestion question{.id = "q", .question = asked, .multiSelect = multiSelect};
        // “Red: write a poem first” becomes the label “Red” with the rest as the option's second
        // part, which stays empty where there is no colon.
        for (const QString &label : labels)
            question.options.append({label.section(": ", 0, 0), label.section(": ", 1)});
        stage.voice.isSilent = true;
        stage.ask(0, {.id = "a", .questions = {question}});
        stage.settle();
        // The voice is silent, so the card has to be on show for a second before the question
        // counts as put.
        stage.clock.advance(1s);
        if (when == later)
            stage.matters.putOther();
        if (when == onItsPage)
            stage.matters.askOnPage();
        else
            stage.matters.wordsBegan(stage.clock.uptime(), when == intoItsMicrophone);
        QString result = "not taken";
        if (stage.take(words, when == onItsPage ? WordsFrom::keyboard : WordsFrom::microphone)) {
            // Words can be taken with nothing delivered, which is when the question is put again;
            // value(0) then gives a default reply, where first() would not be allowed.
            const PermissionReply reply = stage.delivered.value(0).second;
            result = stage.delivered.isEmpty()  ? "asked again"
                     : reply.kind == Kind::deny ? "denied"
                                                : reply.answers["q"].join('+');
        }
        EXPECT_EQ(result.toStdString(), outcome) << words;
    }
}

TEST(Approvals, WhoeverHasTickedEnoughSendsIt) {
    for (const bool isTicked : {true, false}) {
        Stage stage;
        stage.ask(
            0, {.id = "a",
                .questions = {{.id = "q", .options = {{"Red"}, {"Blue"}}, .multiSelect = true}}});
        stage.settle();
        stage.hearOut();
        if (isTicked)
            stage.approvals.changeDraft("a", [](QuestionDraft &draft) { draft.choose(1); });
        // “basta” ends the choice once an option is ticked, and sends it. With nothing ticked it
        // is not taken here and is left to others.
        EXPECT_EQ(stage.take("basta", WordsFrom::microphone), isTicked)
            << "else it stops the agent";
        EXPECT_EQ(stage.delivered.size(), isTicked);
    }
}

TEST(Approvals, AnOptionCountsHoweverOftenSomethingElseWasAsked) {
    Stage stage;
    stage.ask(0, {.id = "a", .questions = {{.id = "q", .options = {{"Red"}, {"Blue"}}}}});
    stage.settle();
    stage.hearOut();
    // The request stays open through three unrelated questions of the user and three of Vebo's
    // own, and the bare label is still taken.
    for (int round = 0; round < 3; ++round) {
        EXPECT_FALSE(stage.take("who painted the sea?", WordsFrom::microphone));
        stage.settle();
        stage.question.ask();
        stage.question.end();
    }
    EXPECT_TRUE(stage.take("Blue", WordsFrom::microphone));
    EXPECT_EQ(stage.delivered.size(), 1);
}

TEST(Approvals, ACounterQuestionAllowsNothing) {
    for (const char *words : {"yes", "always", "every time", "sempre", "yes to shop"})
        for (const bool isAsking : {false, true}) {
            Stage stage;
            // The project gives “yes to shop” something to name; the run is replaced before ask,
            // which hands it to the approvals.
            stage.runs[0] =
                std::make_shared<RunViewModel>(AITarget::claudeCode, "", QString("shop"));
            stage.model.jobs().setProjects({{"shop", "/home/me/shop"}});
            stage.ask(0, {.id = "a", .toolName = "Bash", .summary = "ls"});
            stage.settle();
            stage.hearOut();
            stage.take(QString(words) + (isAsking ? "?" : ""), WordsFrom::microphone);
            EXPECT_EQ(stage.delivered.isEmpty(), isAsking) << words;
        }
}

TEST(Approvals, AToolFromElsewhereIsAllowedForGoodOnceThatIsConfirmed) {
    Stage stage;
    const QString tool = "mcp__browser__click";
    stage.ask(0, {.id = "a", .toolName = tool, .summary = "browser · click", .always = tool});
    stage.settle();
    stage.hearOut();
    // The first “always” delivers nothing: it makes Vebo say what would be allowed, and the
    // confirmation then gives the lasting permission.
    stage.take("always", WordsFrom::microphone);
    EXPECT_TRUE(stage.hearOut().contains("always allow “browser · click”, whatever it is given"));
    EXPECT_TRUE(stage.delivered.isEmpty());
    stage.take("confirm", WordsFrom::microphone);
    ASSERT_EQ(stage.delivered.size(), 1);
    EXPECT_EQ(stage.delivered.first().second.kind, PermissionReply::Kind::allowAlways);
}

TEST(Approvals, WhereVeboIsSilentTheCardAsksAgain) {
    Stage stage;
    stage.voice.isSilent = true;
    stage.ask(0, {.id = "1", .toolName = "Task", .summary = "ls"});
    stage.settle();
    stage.clock.advance(7s);
    stage.matters.putOther(); // a "yes" may be for that
    // Not counted, because something else was put a moment ago; the card is marked as asking
    // again, and two seconds later the same word is enough.
    stage.take("yes", WordsFrom::microphone);
    EXPECT_TRUE(stage.delivered.isEmpty());
    EXPECT_TRUE(stage.runs[0]->asksAgain());
    stage.clock.advance(2s);
    stage.take("yes", WordsFrom::microphone);
    EXPECT_EQ(stage.delivered.size(), 1);
    EXPECT_FALSE(stage.runs[0]->asksAgain());
}

TEST(Approvals, WhatWasHeardBadlyCountsOnceItAddsUp) {
    // Returns the kind of reply that was delivered, or “open”. Nothing may be delivered before the
    // last answer of the list, so two unclear ones are not enough, and over the whole list Vebo
    // speaks up again once.
    const auto hear = [](const QStringList &answers) {
        Stage stage;
        stage.ask(0, {.id = "a", .toolName = "Bash", .summary = "ls"});
        stage.settle();
        stage.hearOut();
        int repeats = 0;
        for (const QString &words : answers) {
            EXPECT_TRUE(stage.delivered.isEmpty()) << answers.join(' ').toStdString();
            stage.take(words, WordsFrom::microphone, true);
            repeats += !stage.hearOut().isEmpty();
        }
        EXPECT_EQ(repeats, 1) << "others may talk on";
        return stage.delivered.isEmpty() ? "open" : enumName(stage.delivered[0].second.kind);
    };
    EXPECT_EQ(hear({"yes", "yes", "yes"}), "allow");
    EXPECT_EQ(hear({"no", "no", "no"}), "deny");
    // Opposite answers do not add up, and neither does a lasting permission or a word that is no
    // answer.
    EXPECT_EQ(hear({"yes", "no", "yes", "no", "yes"}), "open");
    EXPECT_EQ(hear({"always allow it", "always allow it", "always allow it"}), "open");
    EXPECT_EQ(hear({"stick", "stick", "stick"}), "open");
}

TEST(Approvals, WhoIsNotHeardOverOthersIsToldOnce) {
    Stage stage;
    // With no request open there is nothing to tell, and the one notice is not used up by it: the
    // call after the question still gives it, and the next one is silent.
    stage.approvals.hearNoAnswer();
    stage.ask(0, {.id = "a", .toolName = "Bash", .summary = "ls"});
    stage.settle();
    stage.hearOut();
    stage.approvals.hearNoAnswer();
    EXPECT_TRUE(stage.hearOut().contains("press the button"));
    stage.approvals.hearNoAnswer();
    EXPECT_EQ(stage.hearOut(), "");
}

TEST(Approvals, FreeWordsThatWereHeardBadlyAreSaidBack) {
    Stage stage;
    stage.ask(0, {.id = "a", .questions = {{.id = "q"}}});
    stage.settle();
    stage.hearOut();
    const auto hear = [&](const char *words, bool areUnclear) {
        stage.matters.wordsBegan(stage.clock.uptime(), true);
        stage.take(words, WordsFrom::microphone, areUnclear);
        return stage.hearOut();
    };
    // Unclear words are said back in quotes and not sent. The second attempt replaces the first,
    // so the clear “yes” at the end sends “welcome to our garden”.
    EXPECT_TRUE(hear("welcome to our god", true).contains("“welcome to our god”"));
    EXPECT_TRUE(hear("welcome to our garden", true).contains("“welcome to our garden”"));
    EXPECT_TRUE(stage.delivered.isEmpty());
    hear("yes", false);
    ASSERT_EQ(stage.delivered.size(), 1);
    EXPECT_EQ(stage.delivered[0].second.answers["q"], QStringList("welcome to our garden"));
}
