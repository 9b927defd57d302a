/*
 * Plays whole rounds of a question about the screen, on a fake desktop and with a clock that is
 * moved by hand. showMe starts a round, reply answers in the brain's place, and clock.advance lets
 * rings, marks and texts come and go; the outcome is then read from orb, io and desktop. Points in
 * a reply run from 0 to 1000 from the top left, while places on the screen have y upwards, so
 * [500, 400] is (500, 600).
 */
#include "model/notch/notch.h"
#include "platform/fake/played_wayland.h"
#include "screen/guide/dry_run.h"
#include "screen/tests/guide_fixture.h"

namespace vebo {
namespace {

using testing::ElementsAre;
using ShowMeTest = GuideTest;

constexpr auto twoSteps = R"({"steps": [{"point_2d": [1, 1]}, {"point_2d": [900, 900]}]})";

// A label pulls the point to the control it names if that is near: [200, 100] is 100 from the
// middle of “Bold” and still rings it, while [220, 100] gets a ring of 44 around the point itself.
// Of two controls called “Bold”, the one nearer to the point wins. The box gets 10 added at each
// side and 8 above and below. A control named in the question outweighs another id in the reply.
// 1500 is off the scale and 99 without a label leads nowhere, so there is no ring.
TEST_F(ShowMeTest, RingsTheRealControl) {
    const QRectF bold(66, 878, 68, 44);
    const struct {
        const char *question;
        const char *reply;
        std::optional<QRectF> ring;
        const char *said;
    } cases[] = {
        {"bold?", R"(There. {"id": <Bold>})", bold, "There."},
        {"bold?", R"({"id": 99, "label": "Bold"})", bold, "It's here."},
        {"bold?", R"({"point_2d": [200, 100], "label": "Bold button"})", bold, "It's here."},
        {"bold?", R"({"point_2d": [850, 850], "label": "Bold"})", bold.translated(800, -800),
         "It's here."},
        {"bold?", R"({"point_2d": [550, 150], "label": "Page button"})", bold.translated(400, 0),
         "It's here."},
        {"bold?", R"({"point_2d": [220, 100], "label": "Bold"})", QRectF(198, 878, 44, 44),
         "It's here."},
        {"bold?", R"({"box_2d": [300, 300, 400, 500]})", QRectF(290, 492, 120, 216), "It's here."},
        {"bold?", "Use “Bold”.", bold, "Use “Bold”."},
        {"where is page setup", R"({"id": <Bold>})", bold.translated(400, 0), "It's here."},
        {"bold?", R"(It's a letter. {"point_2d": null})", {}, "It's a letter."},
        {"bold?", R"({"point_2d": null})", {}, "I can't find it on the screen."},
        {"bold?", R"(Here. {"point_2d": [1500, 20]})", {}, "Here. But I can't point at it."},
        {"bold?", R"(Here. {"id": 99})", {}, "Here. But I can't point at it."},
    };
    for (const auto &one : cases) {
        SCOPED_TRACE(one.reply);
        io.spoken.clear();
        guide.showMe(one.question);
        reply(one.reply);
        clock.advance(1500ms);
        EXPECT_EQ(orb.ring(), one.ring);
        EXPECT_THAT(io.spoken, ElementsAre(one.said));
        clock.advance(4s);
        EXPECT_FALSE(orb.isSeen() || guide.isBusy());
    }
    // 13 rounds have been played, but a question carries just 3 earlier ones.
    EXPECT_EQ(brain.asked.last().earlier.size(), 3);
}

TEST_F(ShowMeTest, PointsUntilAnAnswerThatIsOnlyWrittenHasBeenRead) {
    guide.showMe("bold?");
    reply(R"(It is the first button of the second row, right below the menus. {"id": <Bold>})");
    // The short answers above are gone after 5.5 seconds. This long one must still stand at 5 and
    // be gone at 8.
    clock.advance(5s);
    EXPECT_TRUE(orb.ring());
    clock.advance(3s);
    EXPECT_FALSE(orb.isSeen());
}

TEST_F(ShowMeTest, WritesBesideWhatTheNotchWouldHide) {
    const auto toastFor = [&](const char *point) {
        io.model().notch().setToast({});
        guide.showMe("bold?");
        reply(QString(R"(It is there. {"point_2d": [%1]})").arg(point));
        clock.advance(3s);
        return io.model().notch().toast().has_value();
    };
    EXPECT_TRUE(toastFor("500, 500"));
    // 20 of 1000 from the top is where the notch's toast would cover the thing, so the words go
    // beside the ring instead.
    EXPECT_FALSE(toastFor("500, 20"));
    EXPECT_EQ(orb.label(), "It is there.");
}

TEST_F(ShowMeTest, OffersNoMenuToWhoeverTypes) {
    for (const bool isInNotch : {false, true}) {
        guide.showMe("how do I get a pdf");
        screen.hasNotchKeyboard = isInNotch;
        // The key has to fall between the question and the answer, so this waits until the brain
        // has been asked.
        ASSERT_TRUE(waitUntil([&] { return brain.isAsked; }));
        if (!isInNotch)
            screen.userDoes({UserInput::Kind::key});
        reply(R"({"id": <PDF…>})");
        clock.advance(2s);
        EXPECT_FALSE(screen.isMenuOpen);
        EXPECT_EQ(orb.label(), "File ▸ Export ▸ PDF…");
        guide.stop();
    }
}

// The reply leaves out Export, but the marks include it, as the way to PDF… leads through it. The
// guide clicks on File and moves to Export, and goes no further: Plain PDF gets no mark.
TEST_F(ShowMeTest, OpensOneMenuOnTheWay) {
    guide.showMe("how do I get a pdf");
    reply(R"({"steps": [{"id": <File>}, {"id": <PDF…>}, {"id": <Plain PDF>}]})");
    clock.advance(10s);
    QStringList notes = desktop.takeNotes();
    notes.erase(notes.begin(), notes.begin() + notes.indexOf("down left"));
    EXPECT_THAT(notes, ElementsAre("down left", "up left", "move 44,950", "move 50,950"));
    EXPECT_THAT(marks(), ElementsAre("1 click File 20,990", "2 move Export 50,950",
                                     "3 click PDF… Ctrl+E 150,930"));
    EXPECT_THAT(io.spoken, ElementsAre("Here are the steps."));
    clock.advance(45s);
    EXPECT_FALSE(orb.isSeen());
}

TEST_F(ShowMeTest, ItsMarksLieOverNoOtherWindow) {
    guide.showMe("steps?");
    reply(twoSteps);
    clock.advance(10s);
    EXPECT_EQ(marks().size(), 2);
    desktop.openWindows.prepend({.id = 2, .classes = {"mail"}, .frame = display});
    clock.advance(1s);
    EXPECT_THAT(marks(), ElementsAre());
}

TEST_F(ShowMeTest, PointsByTheScreensTextWhereControlsHaveNoPlace) {
    const PlayedWayland wayland;
    // 17 characters over a width of 170 make 10 each, so “Export”, the 6 after the first 5, spans
    // 150 to 210. The ring adds 14 at the sides and 12 above and below, which gives (136, 478, 88,
    // 44).
    screen.text = {{"Save Export Print", {100, 490, 170, 20}}};
    guide.showMe("export?");
    reply(R"({"point_2d": [220, 540], "label": "Export"})");
    clock.advance(1500ms);
    EXPECT_EQ(brain.asked.last().request, "export?");
    EXPECT_EQ(orb.ring(), QRectF(136, 478, 88, 44));
}

TEST_F(ShowMeTest, SaysWhyThereIsNoAnswer) {
    guide.showMe("bold?");
    ASSERT_TRUE(waitUntil([&] { return std::exchange(brain.isAsked, false); }));
    brain.failure = "Try again in a minute.";
    brain.answer.complete({});
    clock.advance(0ms);
    desktop.fault = Error::Code::unavailable;
    guide.showMe("bold?");
    clock.advance(3s);
    EXPECT_THAT(io.spoken, ElementsAre("Try again in a minute.", "I can't capture the screen."));
    EXPECT_FALSE(orb.isSeen() || guide.isBusy());
}

TEST_F(ShowMeTest, NothingOfARequestOutlivesIt) {
    // The moments catch the first round at different stages. The second question stays unanswered,
    // so after a minute the orb must still be thinking and show none of the old marks.
    for (const milliseconds moment : {0ms, 1000ms, 2800ms, 9000ms}) {
        guide.showMe("steps?");
        reply(twoSteps);
        clock.advance(moment);
        guide.showMe("bold?");
        clock.advance(60s);
        EXPECT_EQ(orb.phase(), BuddyModel::Phase::thinking) << moment.count();
        EXPECT_THAT(marks(), ElementsAre());

        reply(twoSteps);
        clock.advance(moment);
        guide.stop();
        clock.advance(1300ms);
        EXPECT_FALSE(orb.isSeen()) << moment.count();
    }
}

TEST_F(ShowMeTest, AsksAboutWhatWasCircled) {
    guide.holdBegan();
    guide.holdEnded();
    // A hold with neither words nor a stroke is no question. With a stroke, the missing words
    // become “What's this?”.
    EXPECT_FALSE(guide.heldUtterance({}, intent::None()));
    clock.advance(1s);
    EXPECT_FALSE(orb.isSeen() || guide.isBusy());

    guide.holdBegan();
    orb.setStroke({{0, 500}, {1000, 500}});
    guide.holdEnded();
    EXPECT_TRUE(guide.heldUtterance({}, intent::None()));
    reply("A line.");
    const BrainQuestion &asked = brain.asked.last();
    EXPECT_TRUE(asked.request.startsWith("What's this?\n(The user circled in red"));
    const QImage seen = QImage::fromData(QByteArray::fromBase64(asked.image.toLatin1()));
    // Red ink is low in green, where white would give 255, so this tells that the stroke is in the
    // picture the brain gets.
    EXPECT_LT(qGreen(seen.pixel(seen.rect().center())), 150);
    EXPECT_TRUE(orb.stroke().isEmpty());
}

TEST_F(ShowMeTest, ShowsOffWithoutASound) {
    guide.onboardingDemo();
    reply(R"(cute little folder {"point_2d": [500, 400]})");
    clock.advance(2s);
    EXPECT_EQ(orb.label(), "cute little folder");
    EXPECT_EQ(orb.ring()->center(), QPointF(500, 600));
    clock.advance(5s);
    EXPECT_FALSE(orb.isSeen());
    EXPECT_THAT(io.spoken, ElementsAre());
}

// The result is written once dryRun is done, so printout must outlive the task. The test below
// declares it before the task, and so it is destroyed after it.
Task<> print(GuideTools &tools, QString *printout) {
    *printout = co_await dryRun(tools, "a pdf", {});
}

TEST_F(ShowMeTest, ADryRunOnlyTells) {
    QString printout;
    const TaskSlot run(print(guide.tools(), &printout));
    reply(R"(So. {"steps": [{"id": <PDF…>}, {"point_2d": [10, 20], "action": "type"}]})");
    // The click goes to 20,990, the place of File, since the way to PDF… starts there while the
    // menu is closed.
    EXPECT_THAT(printout.toStdString(),
                testing::EndsWith("menu item File ▸ Export ▸ PDF… | point (10, 20) \nstops: click "
                                  "“File ▸ Export ▸ PDF…” at 20,990 | type “” at 10,980"));
    EXPECT_FALSE(screen.isMenuOpen || orb.isSeen());
}

} // namespace
} // namespace vebo
