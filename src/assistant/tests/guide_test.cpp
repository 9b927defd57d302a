#include "assistant/tests/assistant_fixture.h"
#include "model/notch/notch.h"
#include "model/providers/provider_catalog.h"
#include "model/state/brains_state.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"
#include "platform/fake/fake_screen.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

/// The screen guide among its neighbours, with providers that see a spot in any picture.
struct AssistantGuideTest : AssistantTest {
    AssistantGuideTest() {
        Settings::shared().setOnlineVision(true);
        Settings::shared().setVisionNotified({});
        providers.setManners("*", {"answer"});
        providers.firstSentence = "Up there. ";
        providers.rest = R"({"point_2d": [100, 100]})";
        restart();
        EXPECT_TRUE(waitUntil([&] { return model.brains().hasUpperBrain(); }));
    }

    ScreenGuide &guide() { return assistant->services().guide; }
    BuddyModel &orb() { return assistant->services().buddy.model(); }

    bool says(const QString &line) {
        return waitUntil([&] { return voice->isSpeaking && voice->asked.back().text == line; });
    }
    QStringList hostsWithAPicture() const {
        QStringList hosts;
        for (const FakeProvider::Request &request : providers.requests)
            if (request.body.contains("image/jpeg"))
                hosts += request.host;
        return hosts;
    }
    /// The words end by themselves, while the chord is still down.
    void sayHolding(const QString &words) {
        Q_EMIT keys->modifiersChanged({});
        Q_EMIT keys->modifiersChanged(Qt::ControlModifier | Qt::AltModifier);
        clock.advance(250ms);
        EXPECT_TRUE(orb().capturingStroke());
        assistant->services().voice.cancel();
        assistant->handleUtterance(words);
        EXPECT_FALSE(orb().capturingStroke());
        Q_EMIT keys->modifiersChanged({});
    }
};

TEST_F(AssistantGuideTest, TellsOnceWhoGetsTheScreen) {
    assistant->handleUtterance("show me where the export button is");
    EXPECT_TRUE(model.notch().buddyOut());
    ASSERT_TRUE(says("Up there."));
    EXPECT_TRUE(model.notch().toast()->text.startsWith("Sending the screen to "));
    clock.advance(3s);
    EXPECT_EQ(model.notch().toast()->text, "Up there.");
    EXPECT_TRUE(orb().ring()) << "for as long as it speaks";
    voice->endLine();
    clock.advance(5s);
    EXPECT_FALSE(model.notch().buddyOut());

    assistant->handleUtterance("show me where the export button is");
    ASSERT_TRUE(says("Up there."));
    EXPECT_EQ(model.notch().toast()->text, "Up there.");
}

TEST_F(AssistantGuideTest, ShowsWhatTheProgramInFrontHas) {
    using enum UINode::Role;
    const QRectF frame(0, 0, 800, 600);
    desktop->openWindows = {{.id = 7, .frame = frame}};
    desktop->screen->controls[7] =
        fakeNode(window, "Letter", frame,
                 {fakeNode(menuBar, {}, {},
                           {fakeNode(menuItem, "Insert", {}, {fakeNode(menuItem, "Table")})})});
    for (const auto &[question, isShown] :
         {std::pair{"how do I bake a table", false}, std::pair{"how do I insert a table", true},
          std::pair{"where is Table", true}, std::pair{"where is Paris", false}}) {
        providers.requests.clear();
        assistant->handleUtterance(question);
        ASSERT_TRUE(says("Up there.")) << question;
        EXPECT_EQ(!hostsWithAPicture().isEmpty(), isShown) << question;
        voice->endLine();
        clock.advance(5s);
    }
}

TEST_F(AssistantGuideTest, APictureGoesOnlyWhereItMay) {
    Settings::shared().setOnlineVision(false);
    assistant->handleUtterance("show me where the export button is");
    ASSERT_TRUE(waitUntil([&] { return !guide().isBusy(); }));
    EXPECT_TRUE(model.notch().toast()) << "tells why";
    EXPECT_TRUE(hostsWithAPicture().isEmpty());
    voice->endLine();

    Settings::shared().setOnlineVision(true);
    providers.setManners("*", {"500"}); // so that all are tried
    assistant->handleUtterance("show me where the export button is");
    ASSERT_TRUE(waitUntil([&] { return !guide().isBusy(); }));
    EXPECT_FALSE(hostsWithAPicture().isEmpty());
    for (const ProviderEntry &entry : ProviderCatalog::all())
        EXPECT_FALSE(entry.mayLogRequests &&
                     hostsWithAPicture().contains(QUrl(entry.baseURL).host()));
}

TEST_F(AssistantGuideTest, TheOrbGoesHomeWhenItsSpeechIsCutShort) {
    const std::function<void()> interruptions[] = {
        [&] { Q_EMIT keys->keyPressed(true); },
        [&] { assistant->services().speaker.stop(); },
    };
    for (const auto &interrupt : interruptions) {
        assistant->services().speaker.stop();
        assistant->handleUtterance("show me where the export button is");
        ASSERT_TRUE(says("Up there."));
        interrupt();
        clock.advance(6s);
        EXPECT_FALSE(orb().isSeen() || guide().isBusy());
    }
}

TEST_F(AssistantGuideTest, HeldWordsAreFirstForTheWalkthrough) {
    assistant->handleUtterance("guide me to export a PDF");
    ASSERT_TRUE(says("Step 1: Up there."));
    clock.advance(1s);
    sayHolding("next");
    clock.advance(900ms);
    ASSERT_TRUE(says("Step 2: Up there."));
    clock.advance(1s);
    EXPECT_EQ(orb().marks().size(), 2);
    sayHolding("stop");
    EXPECT_FALSE(guide().isBusy());
}

Task<> ask(GuideQuestion &question, QList<std::optional<GuideQuestion::Grant>> *answers) {
    answers->append(co_await question.ask("May I?"));
}

TEST_F(AssistantGuideTest, HeldWordsAreFirstForItsQuestion) {
    QList<std::optional<GuideQuestion::Grant>> answers;
    TaskSlot asking(ask(guide().tools().question, &answers));
    sayHolding("yes");
    clock.advance(29s);
    asking.start(ask(guide().tools().question, &answers));
    clock.advance(29s);
    EXPECT_TRUE(guide().isWaiting());
    clock.advance(1s);
    EXPECT_EQ(answers, (decltype(answers){GuideQuestion::Grant::once, std::nullopt}));
    EXPECT_TRUE(hostsWithAPicture().isEmpty());
}

TEST_F(AssistantGuideTest, AHeldOrderIsCarriedOutUntilTheScreenLocks) {
    providers.rest = R"({"action": "type", "text": "hello"})";
    sayHolding("type hello there");
    ASSERT_TRUE(waitUntil([&] { return guide().isWaiting(); }));
    EXPECT_TRUE(guide().isHandAtWork());
    assistant->services().microphone.onLockChanged(true);
    EXPECT_FALSE(guide().isBusy());
}

TEST_F(AssistantGuideTest, NothingGoesOnOrIsLeftOnALockedScreen) {
    assistant->handleUtterance("guide me to export a PDF");
    ASSERT_TRUE(says("Step 1: Up there."));
    clock.advance(1s);
    EXPECT_EQ(orb().marks().size(), 1);
    assistant->services().microphone.onLockChanged(true);
    EXPECT_FALSE(guide().isBusy());
    clock.advance(1s);
    EXPECT_TRUE(orb().marks().isEmpty());
}

TEST_F(AssistantGuideTest, AQuestionThatNobodyAnswersLeavesItsPage) {
    QList<std::optional<GuideQuestion::Grant>> answers;
    TaskSlot asking(ask(guide().tools().question, &answers));
    model.notch().setReplyPrompt("May I?");
    model.notch().open(NotchPage::reply);
    model.notch().setReplyDraft("ye");
    clock.advance(40s);
    EXPECT_TRUE(guide().isWaiting() && model.notch().isExpanded());
    model.notch().setReplyDraft({});
    clock.advance(1s);
    EXPECT_FALSE(guide().isWaiting() || model.notch().isExpanded());
}

TEST_F(AssistantGuideTest, StopEverythingStopsTheWorkOnTheScreenAndTheThinking) {
    assistant->handleUtterance("do it for me: rename the file");
    ASSERT_TRUE(guide().isHandAtWork());
    assistant->handleUtterance("stop everything");
    EXPECT_FALSE(guide().isBusy());

    assistant->handleUtterance("why is the sky blue");
    ASSERT_TRUE(model.voice().isAnswering());
    assistant->handleUtterance("stop everything");
    EXPECT_FALSE(model.voice().isAnswering());
}

TEST_F(AssistantGuideTest, NeverMindEndsWhatItHasLeftOnTheScreen) {
    providers.rest = R"({"steps": [{"point_2d": [100, 100]}, {"point_2d": [100, 200]}]})";
    assistant->handleUtterance("show me how to export this");
    ASSERT_TRUE(says("Up there."));
    voice->endLine();
    ASSERT_TRUE(waitUntil([&] {
        clock.advance(100ms);
        return !guide().isBusy();
    }));
    ASSERT_EQ(orb().marks().size(), 2);
    assistant->handleUtterance("never mind");
    clock.advance(1ms);
    EXPECT_TRUE(orb().marks().isEmpty());
}

TEST_F(AssistantGuideTest, AnOkayToAStepAllowsNoCommand) {
    const auto run = std::make_shared<RunViewModel>(AITarget::claudeCode, "tidy up", "orto");
    run->apply(PermissionRequest{.id = "1", .toolName = "Bash", .summary = "make"});
    bool isAnswered = false;
    Approvals &approvals = assistant->services().approvals;
    approvals.ask({run, "Claude Code", [&] { model.jobs().setRun(run); },
                   [&](const QString &, const PermissionReply &) { return isAnswered = true; }});
    ASSERT_TRUE(says("Claude Code wants to use Bash: make. Allow?"));
    clock.advance(2s);
    assistant->conversation().stop.stopEverything();

    assistant->handleUtterance("guide me to export a PDF");
    ASSERT_TRUE(says("Step 1: Up there."));
    assistant->handleUtterance("ok");
    EXPECT_FALSE(isAnswered);
}

TEST_F(AssistantGuideTest, AHeldQuestionIsAboutTheScreen) {
    sayHolding("what is this for");
    EXPECT_TRUE(says("Up there."));
    EXPECT_EQ(hostsWithAPicture().size(), 1);
}

} // namespace
