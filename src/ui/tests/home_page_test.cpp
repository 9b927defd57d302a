/*
 * Checks the home page in two ways: the functions homeTitle(), homeJobs(), homeProjects() and
 * timerRows() are asked directly for what the page would show, and the page itself is shown in a
 * ShownView for taps and focus. Tests change the model's states and read again. What a tap sets
 * off is written down in AskedActions, in the order it was asked.
 */
#include "model/notch/notch.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "ui/tests/asked_actions.h"
#include "ui/tests/shown_view.h"

#include "ui/pages/home_view_model.h"

using namespace vebo;

namespace {

struct HomePage : testing::Test {
    HomePage() {
        // The settings are shared and some tests change the language or the wake word, so each
        // test sets both before it begins.
        Settings::shared().setLocaleID("en-GB");
        Settings::shared().setWakeWordEnabled(true);
        view.model.addActions(&actions);
        view.model.notch().expand();
    }

    // The ids count from 1, because the size is read before the chip is added: the first gets 0 +
    // 1. The tests rely on it, as in "show job 1".
    QList<JobChip> chips(const QList<JobState> &states) {
        QList<JobChip> chips;
        for (const JobState state : states)
            chips += JobChip{.id = int(chips.size()) + 1, .state = state};
        return chips;
    }
    void tapFirst(const char *name) {
        // Lets the page catch up with changes to the model, so that a row that is new is there to
        // be found.
        QCoreApplication::processEvents();
        view.tap(view.item(name));
    }

    ShownView view{"HomePage { width: 584 }"};
    // A reference into the view, which therefore has to be declared first.
    AppModel &model = view.model;
    AskedActions actions;
};

TEST_F(HomePage, SaysWhatGoesOn) {
    using enum JobState;
    EXPECT_EQ(homeTitle(model).headline, "Ready");
    model.jobs().setJobChips(chips({done, failed}));
    EXPECT_EQ(homeTitle(model).headline, "Ready");
    // A job that waits counts as being at work, one that is done or failed does not, so this is
    // one agent and not two.
    model.jobs().setJobChips(chips({done, waiting}));
    EXPECT_EQ(homeTitle(model).headline, "One agent at work");
    model.jobs().setJobChips(chips({running, queued, waiting, running, running}));
    EXPECT_EQ(homeTitle(model).headline, "5 agents at work");
    // The headline counts all five, but the page lists three at most.
    EXPECT_EQ(homeJobs(model).size(), 3);
    model.voice().setIsThinking(true);
    EXPECT_EQ(homeTitle(model).headline, "Thinking…");
    // Thinking is still set, so listening wins when both hold.
    model.voice().setIsListening(true);
    EXPECT_EQ(homeTitle(model).headline, "Listening…");
    Settings::shared().setLocaleID("it-CH");
    EXPECT_EQ(homeTitle(model).headline, "Ti ascolto…");
}

TEST_F(HomePage, ARowKeepsTheKeyboardWhileJobsChange) {
    using enum JobState;
    model.jobs().setJobChips(chips({running, running}));
    // The second of two rows. Of the jobs that come next, the done one falls out and two remain,
    // so the number of rows is the same while what they show is not. The item must be kept and
    // filled anew; a new one would lose the focus.
    QQuickItem *row = view.items("agentRow").last();
    row->forceActiveFocus();
    QList<JobChip> later = chips({done, waiting, queued});
    model.jobs().setJobChips(later);
    EXPECT_EQ(view.items("agentRow").size(), 2);
    EXPECT_TRUE(row->hasFocus());
}

TEST_F(HomePage, SaysWhetherItHears) {
    EXPECT_EQ(homeTitle(model).microphone, "Listening for “Hey Vebo” · tap to turn off");
    const QColor awake = homeTitle(model).microphoneColor;
    model.voice().setMicSleep("The microphone sleeps while you are away");
    EXPECT_EQ(homeTitle(model).microphone, "The microphone sleeps while you are away");
    EXPECT_NE(homeTitle(model).microphoneColor, awake);
    // With the microphone already asleep, this leaves the text as it was.
    model.stealth().setIsOn(true);
    EXPECT_EQ(homeTitle(model).microphone, "The microphone sleeps while you are away");
    model.stealth().setIsOn(false);
    // The reason for sleeping is still set, so this also shows that a microphone turned off is
    // told before one that sleeps.
    view.tap(view.item("home.microphone"));
    EXPECT_FALSE(Settings::shared().wakeWordEnabled());
    EXPECT_EQ(homeTitle(model).microphone, "Mic off · press Alt+Space");
    EXPECT_EQ(homeTitle(model).microphoneSymbol, "mic.slash.fill");
}

TEST_F(HomePage, ShowsRecentProjectsWhereNoAgentWorks) {
    const auto session = [](AITarget agent) { return SessionSummary{.target = agent}; };
    model.jobs().setProjects(
        {{.name = "Orto",
          .path = "/p/orto",
          .sessions = {session(AITarget::codex), session(AITarget::claudeCode)}},
         {.name = "Sito", .sessions = {session(AITarget::gemini)}},
         {.name = "Terzo"}});
    // The third project has no sessions and is left out. Each of the others shows one symbol for
    // each session, in the order of the sessions.
    ASSERT_EQ(homeProjects(model).size(), 2);
    EXPECT_EQ(homeProjects(model)[0].shows["agents"],
              QStringList({"chevron.left.forwardslash.chevron.right", "terminal.fill"}));
    EXPECT_EQ(homeProjects(model)[1].shows["agents"], QStringList("sparkle"));
    EXPECT_FALSE(homeProjects(model)[0].shows["isFocused"].toBool());
    model.jobs().setFocusProject("Orto");
    EXPECT_TRUE(homeProjects(model)[0].shows["isFocused"].toBool());

    tapFirst("projectRow");
    // One tap asks for two things, and in this order: the focus goes by the project's name, the
    // history by its path.
    EXPECT_EQ(actions.asked, QStringList({"focus Orto", "history of /p/orto"}));

    // A timer takes the place of one project, and an agent at work, below, takes the place of them
    // all.
    model.everyday().setTimers({{.id = 4, .fireDate = view.clock.now().addSecs(60)}});
    EXPECT_EQ(homeProjects(model).size(), 1);
    model.jobs().setJobChips(chips({JobState::queued}));
    EXPECT_TRUE(homeProjects(model).isEmpty());
    tapFirst("agentRow");
    tapFirst("timerChip");
    // The first two entries are from the tap on the project above.
    EXPECT_EQ(actions.asked.sliced(2), QStringList({"show job 1", "cancel timer 4"}));
}

TEST_F(HomePage, ItsSuggestionsAreCarriedOut) {
    model.brains().setHasUpperBrain(true);
    model.everyday().setBriefedToday(true);
    QCoreApplication::processEvents();
    const auto tap = [this](const char *text) {
        // A suggestion may have closed the notch, so it is opened again before each tap.
        model.notch().expand();
        for (QQuickItem *chip : view.items("home.suggestion")) {
            if (chip->property("text") == text)
                return view.tap(*chip);
        }
        // Reached when no suggestion has this text. It does not stop the test, so the expectations
        // after it fail as well.
        ADD_FAILURE() << text;
    };
    tap("Show me how…");
    // This suggestion leaves the notch open, while the question about the weather closes it.
    EXPECT_TRUE(model.notch().isExpanded());
    tap("What's the weather?");
    EXPECT_FALSE(model.notch().isExpanded());
    EXPECT_EQ(actions.asked, QStringList({"talk on show me how", "say what's the weather?"}));

    model.brains().setHasUpperBrain(false);
    tap("Set up brains");
    QCoreApplication::processEvents();
    EXPECT_EQ(model.notch().page(), NotchPage::ai);
}

TEST(TimerRows, CountDownOrSayWhenTheyRing) {
    const QDateTime seven(QDate(2026, 3, 5), QTime(7, 5));
    const QList<Row> rows =
        timerRows({{.kind = VeboTimer::Kind::alarm, .fireDate = seven}, {.fireDate = seven}});
    // An alarm tells the time at which it rings. The other timer counts down and gives no such
    // text, although its date is the same.
    EXPECT_EQ(rows[0].shows["time"], "7:05");
    EXPECT_EQ(rows[1].shows["time"], "");
}

} // namespace
