#include <QDir>

#include "base/vebo_files.h"
#include "language/intent_parser.h"
#include "platform/fake/played_wayland.h"
#include "screen/draw/art_studio.h"
#include "screen/draw/svg_reader.h"
#include "screen/tests/drawing_codex.h"
#include "screen/tests/guide_fixture.h"

namespace vebo {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

const QString onClipboard =
    "The drawing is on the clipboard: paste it with Ctrl+V wherever you like.";
const QString pastePicture = "paste application/pdf image/png";

struct DrawMeTest : GuideTest {
    // Paint is allowed in advance, so a drawing starts without a question unless a test empties
    // that list. With Codex on, a drawing is pasted; tests of the pen turn it off or take its
    // answer away.
    DrawMeTest() {
        Settings::shared().setAgentAlwaysApps({"paint"});
        Settings::shared().setCodexDrawing(true);
        installed = {{.path = "/paint.desktop", .name = "Paint", .windowClasses = {"edit"}}};
        screen.controls.clear();
        screen.hasPen = true;
        installDrawingCodex();
    }

    // Each poll moves the fake clock by 50 ms, so pauses pass without real waiting, but time
    // limits run as well. Movements are left out of `done`, and pasted elements are shortened to a
    // fixed text that can be compared.
    void runUntil(const std::function<bool()> &condition) {
        EXPECT_TRUE(waitUntil(
            [&] {
                clock.advance(50ms);
                for (const QString &note : desktop.takeNotes())
                    if (!note.startsWith("move"))
                        done += note.startsWith("paste {") ? "paste elements" : note;
                return condition();
            },
            40s));
    }
    /// Until Vebo waits for a model or the user, or has ended. Gives what it said last.
    std::string goOn() {
        runUntil([&] { return brain.isAsked || guide.isWaiting() || !guide.isBusy(); });
        // The value is empty, not out of range, when nothing has been spoken.
        return io.spoken.value(io.spoken.size() - 1).toStdString();
    }
    std::string draw(const QString &subject = "a cat") {
        guide.draw(subject);
        return goOn();
    }
    // Clears `done` first, so that afterwards it holds the input of this change alone. True if the
    // guide takes the text as a change to its drawing.
    bool isFeedback(const QString &text) {
        done.clear();
        return guide.handleDrawingFeedback(text, IntentParser::parse(text, {}));
    }
    std::string redraw() {
        EXPECT_TRUE(isFeedback("make it bigger"));
        return goOn();
    }
    // Replies are written with ' for ", so a reply can't contain an apostrophe.
    std::string modelSays(QString text) {
        reply(text.replace('\'', '"'));
        return goOn();
    }
    void openExcalidraw() {
        window().title = "Excalidraw";
        window().frame.setWidth(1200);
    }
    // The drawing program's window is last in the list, so it is still found when coverWithAnother
    // has put one before it.
    AppWindow &window() { return desktop.openWindows.last(); }
    void coverWithAnother() {
        desktop.openWindows.prepend({.id = 2, .classes = {"bank"}, .frame = display});
    }

    QStringList done; ///< with mouse and keyboard
};

// The drawing as Vebo keeps it: the file and the next prompt hold this form, not the raw answer.
const QByteArray plainCircles = SVGReader::plain(threeCircles)->toUtf8();

TEST_F(DrawMeTest, AsksPastesAndKeepsTheDrawing) {
    Settings::shared().setAgentAlwaysApps({});
    draw("a Cat!");
    guide.tools().question.answer(ScreenGuide::Grant::notNow);
    EXPECT_EQ(goOn(), "Okay, stopping.");

    // Empties the folder, so that the count of files below is about this drawing.
    QDir(ArtStudio::folder()).removeRecursively();
    // The slash and dots go to the model as written but are dropped from the file's name, where
    // they could lead to another folder: "a Cat/..!" becomes "a-cat".
    draw("a Cat/..!");
    guide.tools().question.answer(ScreenGuide::Grant::once);
    EXPECT_THAT(goOn(), testing::StartsWith("Here's a Cat"));
    EXPECT_TRUE(UserPrograms::read("prompt").contains("Draw: \"a Cat/..!\".\nOutput ONE"));
    EXPECT_THAT(done, ElementsAre(pastePicture));
    EXPECT_EQ(screen.pointer, QPointF(500, 460));
    const QFileInfoList files = QDir(ArtStudio::folder()).entryInfoList(QDir::Files);
    ASSERT_EQ(files.size(), 1);
    EXPECT_THAT(files[0].fileName().toStdString(),
                testing::MatchesRegex("2026-03-05T..-..-..Z-a-cat.svg"));
    EXPECT_EQ(VeboFiles::read(files[0].filePath()).value(), plainCircles);
}

TEST_F(DrawMeTest, ChangesTheDrawingForFiveMinutes) {
    // Nothing has been drawn yet, so there is nothing to change.
    EXPECT_FALSE(isFeedback("make it bigger"));
    draw();
    // Two seconds short of five minutes, which leaves room for what the redraw itself takes on the
    // clock.
    clock.advance(298s);
    EXPECT_FALSE(isFeedback("turn it up"));
    // Each request comes while the one before may still be at work. A single paste arrives in the
    // end, for the last request, and its prompt has lost the "Vebo, ".
    for (const char *text : {"add a hat", "aggiungi un cappello", "make it more realistic",
                             "rendilo più realistico", "fallo rosso", "Vebo, make it bigger"})
        EXPECT_TRUE(isFeedback(text)) << text;
    EXPECT_EQ(goOn(), "Here's the new version.");
    EXPECT_THAT(done, ElementsAre(pastePicture));
    EXPECT_TRUE(UserPrograms::read("prompt").contains(plainCircles +
                                                      "\nRedraw it as asked: \"make it bigger\""));

    installDrawingCodex("");
    EXPECT_EQ(redraw(), "Codex didn't answer: try again in a moment.");
    EXPECT_THAT(done, IsEmpty());
    // Together with the time before, this is past the five minutes.
    clock.advance(300s);
    EXPECT_FALSE(isFeedback("make it bigger"));
}

TEST_F(DrawMeTest, DeletesInExcalidrawOnlyWhatItDrew) {
    openExcalidraw();
    draw();
    // The click goes to the other program, which covers the canvas, and a mere movement changes
    // nothing. Neither counts as a touch, so the redraw may still delete the old drawing.
    coverWithAnother();
    screen.userDoes({UserInput::Kind::click});
    desktop.openWindows.removeFirst();
    screen.userDoes({UserInput::Kind::move, 50});
    EXPECT_EQ(redraw(), "Here's the new version.");
    EXPECT_THAT(done, ElementsAre("press Del", "down left", "up left", "paste elements"));

    EXPECT_TRUE(isFeedback("make it red"));
    runUntil([&] { return done.contains("paste elements"); });
    // A key right after the paste is already the user's. What is marked may no longer be the
    // drawing, so the next version goes beside it and nothing is deleted.
    screen.userDoes({UserInput::Kind::key}); // at once
    goOn();
    EXPECT_EQ(redraw(), "Here's the new version, next to the first one.");
    EXPECT_THAT(done, Not(Contains("press Del")));
    EXPECT_EQ(screen.pointer, QPointF(1060, 460));

    // The title alone makes the window Excalidraw here. Under another title the new version is
    // left on the clipboard.
    window().title = "Mail";
    EXPECT_EQ(redraw(), onClipboard.toStdString());
    openExcalidraw();
    EXPECT_EQ(redraw(), "Here's the new version."); // there is no room beside it
    EXPECT_THAT(done, Not(Contains("press Del")));
}

TEST_F(DrawMeTest, ClicksIntoExcalidrawUnlessItsCanvasHasTheKeyboard) {
    openExcalidraw();
    // A web area or a field with the keyboard may be something other than the canvas, so a click
    // has to come first. With any other role the paste can go straight in.
    for (const auto role : {UINode::Role::webArea, UINode::Role::field, UINode::Role::other}) {
        done.clear();
        screen.controls[1] = fakeNode(role, "Excalidraw");
        screen.controls[1].isFocused = true;
        draw();
        EXPECT_EQ(done.contains("down left"), role != UINode::Role::other);
    }
}

TEST_F(DrawMeTest, LeavesItOnTheClipboardWhenItCannotPaste) {
    const std::function<void()> mishaps[] = {
        [&] { desktop.fault = Error::Code::unavailable; },
        [&] { coverWithAnother(); },
        [&] { desktop.openWindows.clear(); },
    };
    // Each mishap strikes after the request and before the paste. The round first restores the
    // window, the fault and the clipboard, so that no case inherits from the one before.
    for (const auto &mishap : mishaps) {
        desktop.openWindows = {{.id = 1, .classes = {"edit"}, .frame = display}};
        desktop.fault.reset();
        desktop.clipboard.reset();
        guide.draw("a cat");
        mishap();
        EXPECT_EQ(goOn(), onClipboard.toStdString());
        EXPECT_EQ(desktop.clipboard, "application/pdf image/png");
        EXPECT_THAT(done, Not(Contains(pastePicture)));
        // What isn't known to be on the canvas can't be changed there.
        EXPECT_FALSE(isFeedback("make it bigger"));
    }
}

TEST_F(DrawMeTest, SaysNothingOfADrawingThatADialogHasSwallowed) {
    // The paste is sent but the picture stays the same, so Vebo must not present the drawing as
    // done.
    screen.showsPastes = false;
    EXPECT_EQ(draw(), onClipboard.toStdString());
    EXPECT_THAT(done, Contains(pastePicture));
    EXPECT_EQ(desktop.clipboard, "application/pdf image/png");
    EXPECT_FALSE(isFeedback("make it bigger"));
}

TEST_F(DrawMeTest, EscapeEndsTheHandButNotAPasteThatHasBegun) {
    openExcalidraw();
    // The exec keeps the shell's process number for sleep, so the number in ~/pid is that of the
    // process to be ended. Its line end shows that it has been written in full.
    UserPrograms::install("codex", "echo $$ > ~/pid; exec sleep 60");
    guide.draw("a cat");
    ASSERT_TRUE(waitUntil([] { return UserPrograms::read("pid").endsWith('\n'); }));
    guide.stop();
    EXPECT_TRUE(
        waitUntil([] { return !QFile::exists("/proc/" + UserPrograms::read("pid").trimmed()); }));
    EXPECT_FALSE(guide.isHandAtWork());

    installDrawingCodex();
    draw();
    ASSERT_TRUE(isFeedback("make it bigger"));
    // Stopping between the deletion and the paste would leave the canvas without either version.
    // The paste is therefore still made, and only then does the hand end.
    runUntil([&] { return done.contains("press Del"); });
    guide.stop();
    runUntil([&] { return done.contains("paste elements"); });
    clock.advance(5s);
    EXPECT_EQ(io.spoken.last(), "Okay, stopping.");
    EXPECT_FALSE(orb.isOut());
}

TEST_F(DrawMeTest, TakesThePenWhenTheCodingAgentSaysNothing) {
    Settings::shared().setAgentAlwaysApps({});
    installDrawingCodex("");
    draw("a star");
    guide.tools().question.answer(ScreenGuide::Grant::once);
    runUntil([&] { return io.toast() == "Codex didn't answer: I'll draw a simpler one."; });
    // The model gives the area, a place for the pen and its key; the key is used, so no click on
    // the pen is needed. Its area begins at y 0 while the stroke is expected at y 650 to 950, so
    // the two y axes must not be taken for one.
    EXPECT_EQ(modelSays("{'area': [0, 0, 400, 400], 'pen': [10, 10], 'key': 'b'}"),
              "Here's a star.");
    EXPECT_THAT(done, ElementsAre("press B", "down left", "up left"));
    EXPECT_TRUE(QRectF(50, 650, 300, 300).contains(screen.pointer));
    // Strokes of the pen can't be replaced, so no change is offered.
    EXPECT_FALSE(isFeedback("make it bigger"));
}

TEST_F(DrawMeTest, PicksThePenInEachWay) {
    UserPrograms::remove("codex");
    draw("a star");
    // An area only 50 wide is given up for one in the middle, from 200 to 800. Ctrl+Q is not taken
    // as the key of a pen, so the pen is clicked: the first pair is that click, the second the
    // star.
    modelSays("{'area': [0, 0, 50, 900], 'pen': [10, 10], 'key': 'ctrl+q'}");
    EXPECT_THAT(done, ElementsAre("down left", "up left", "down left", "up left"));
    EXPECT_TRUE(QRectF(200, 200, 600, 600).contains(screen.pointer));

    done.clear();
    openExcalidraw();
    draw("a star");
    // In Excalidraw the model's key is ignored: a click gives the canvas the keyboard, P takes the
    // pen and V puts it back.
    modelSays("{'pen': [10, 10], 'key': 'b'}");
    EXPECT_THAT(done,
                ElementsAre("down left", "up left", "press P", "down left", "up left", "press V"));
}

TEST_F(DrawMeTest, PresentsNothingWhereItsFirstStrokeLeavesNoLine) {
    Settings::shared().setCodexDrawing(false);
    screen.hasPen = false;
    // Three stars are asked for, so one stroke shows that it gave up after the first.
    draw("tre stelle");
    EXPECT_EQ(modelSays(""), "Nothing appears where I draw: pick the pen and ask me again.");
    EXPECT_EQ(done.count("down left"), 1);
}

TEST_F(DrawMeTest, LeavesNothingMarkedWhereItWasToDraw) {
    Settings::shared().setCodexDrawing(false);
    // The stroke marks things instead of drawing, so Ctrl+Shift+A has to undo the marking before
    // Vebo gives up.
    screen.isPenMarking = true;
    draw("a star");
    EXPECT_EQ(modelSays(""), "Nothing appears where I draw: pick the pen and ask me again.");
    EXPECT_THAT(done, ElementsAre("down left", "up left", "press Ctrl+Shift+A"));
}

TEST_F(DrawMeTest, DrawsAsManyAsAreAskedFor) {
    Settings::shared().setCodexDrawing(false);
    draw("tre stelle");
    EXPECT_EQ(modelSays(""), "Here's tre stelle.");
    // One stroke for each star: "tre" counts as 3. The 30 below is over the limit of 12 and is
    // refused before anything is drawn.
    EXPECT_EQ(done.count("down left"), 3);
    EXPECT_EQ(draw("30 stars"), "That's too many: with the pen I draw 12 at most.");
}

TEST_F(DrawMeTest, AsksTheLocalModelForAnUnknownSubject) {
    Settings::shared().setCodexDrawing(false);
    draw("a unicorn");
    EXPECT_TRUE(brain.asked.last().request.contains("or NONE: airplane, ant.fill, "));
    // The subject isn't known, so the model is asked for the nearest name in a list. This answer
    // leads to no drawing, whereas " star.fill.\n" is accepted in spite of its space, full stop
    // and line end.
    EXPECT_EQ(modelSays("horse.fill"), "I can't draw a unicorn yet.");
    draw("a comet");
    modelSays(" star.fill.\n");
    EXPECT_EQ(modelSays(""), "Here's the closest that I can draw.");
}

TEST_F(DrawMeTest, ThePenStopsAtEscapeAndNeverDrawsOnAnotherProgram) {
    Settings::shared().setCodexDrawing(false);
    draw();
    reply({});
    // Waits for the first stroke, so that the stop falls in the middle of the drawing. One pair of
    // down and up shows that the button was let go and no second stroke begun.
    runUntil([&] { return !done.isEmpty(); });
    guide.stop();
    EXPECT_EQ(goOn(), "Okay, stopping.");
    EXPECT_THAT(std::exchange(done, {}), ElementsAre("down left", "up left"));

    draw();
    reply({});
    runUntil([&] { return !done.isEmpty(); });
    // Another program is now in front, and a further stroke would land in it.
    coverWithAnother();
    EXPECT_EQ(goOn(), "I can't reach Paint, so I'm stopping.");
    EXPECT_THAT(done, ElementsAre("down left", "up left"));

    desktop.openWindows.clear();
    EXPECT_EQ(draw(), "Open a drawing program first.");
}

TEST_F(DrawMeTest, OnWaylandThereIsTheClipboardButNoPen) {
    // Plays a Wayland session for as long as it lives, so it has to stay in scope for the whole
    // test.
    const PlayedWayland wayland;
    EXPECT_EQ(draw(), onClipboard.toStdString());
    Settings::shared().setCodexDrawing(false);
    EXPECT_EQ(draw(), "Wayland doesn't let me use the pen over other programs.");
    EXPECT_THAT(done, IsEmpty());
}

TEST_F(DrawMeTest, TheHandPassesItsDrawingOn) {
    guide.operate("open the board and draw a cat");
    // The action hands the subject to the same drawing as a direct request, and the hand has to be
    // free again once it is pasted.
    EXPECT_THAT(modelSays("{'actions': [{'action': 'draw', 'subject': 'a cat'}]}"),
                testing::StartsWith("Here's a cat."));
    EXPECT_THAT(done, Contains(pastePicture));
    EXPECT_FALSE(guide.isHandAtWork());
}

} // namespace
} // namespace vebo
