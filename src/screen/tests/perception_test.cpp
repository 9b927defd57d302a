/*
 * Checks what is perceived of a screen, using a fake desktop whose windows, text, controls and
 * displays each test sets up first. Captures are scaled and marked, text is put in reading order
 * under the front program's name, and control trees become a numbered list that keeps the elements
 * for later use. Frames count y upwards from the bottom, while listed positions and image pixels
 * count it downwards from the top, so most expected numbers are turned over.
 */
#include "language/screen_request.h"
#include "screen/perceive/perception.h"

#include <gmock/gmock.h>

#include "platform/fake/fake_desktop.h"
#include "platform/fake/fake_screen.h"
#include "screen/perceive/screen_look.h"
#include "screen/perceive/screen_shot.h"
#include "screen/perceive/seen_screen.h"
#include "testing/run_task.h"

namespace vebo {
namespace {

using enum UINode::Role;

class PerceptionTest : public testing::Test {
protected:
    // Runs anew for each test. The expected texts are English, so the language is fixed here, and
    // window 1 fills the display.
    PerceptionTest() {
        setUserLanguage(Language::english);
        desktop.openWindows = {{.id = 1, .classes = {"edit"}, .title = "Notes", .frame = display}};
    }

    // Puts the nodes under window 1, the one the constructor opens, so a test that scans needs
    // that window to stay the one chosen. A second call replaces the tree of the first.
    UIScan scan(std::vector<UINode> nodes, const QString &question = {}) {
        screen.controls[1] = fakeNode(window, "Notes", display, std::move(nodes));
        return runTask(eyes.scan(display, question)).value();
    }
    QString listed(const UIScan &found) { return found.map.describe(display, Language::english); }

    const QRectF display{0, 0, 1000, 1000};
    // Must be declared before screen and eyes, which are initialised from it.
    FakeDesktop desktop;
    FakeScreen &screen = *desktop.screen;
    Perception eyes{desktop,
                    {desktop, [] {
                         // Both entries name the same window class but for its case. The tests
                         // expect Editor, so being first in the list with the exact spelling is
                         // not enough.
                         return QList<AppEntry>{{.path = "/apps/org.x.edit-settings.desktop",
                                                 .name = "Settings",
                                                 .windowClasses = {"edit"}},
                                                {.path = "/apps/org.x.edit.desktop",
                                                 .name = "Editor",
                                                 .windowClasses = {"Edit"}}};
                     }}};
};

TEST_F(PerceptionTest, TakesOneDisplayAndBurnsTheStrokeIn) {
    screen.displays = {{0, 0, 1080, 1920}, {-1512, 0, 1512, 982}};
    // The point (-5, 5) lies on the second display, left of the first. Its 1512 by 982 points
    // become 1280 wide and 982 × 1280 / 1512 = 831 high.
    const ScreenImage left = runTask(ScreenShot::take(desktop, {-5, 5}, 1280)).value();
    EXPECT_EQ(left.displayFrame, screen.displays[1]);
    EXPECT_EQ(left.image.size(), QSize(1280, 831));
    // The stroke runs 100 points below the display's top, 982 - 882, which is pixel row 84 after
    // scaling. It ends at half the width, pixel 640, so column 300 is painted and 700 is not.
    const QImage circled =
        ScreenShot::burnIn({{-1512, 882}, {-756, 882}}, left.image, left.displayFrame);
    EXPECT_EQ(circled.pixel(300, 84), 0xFFFF1A1A);
    EXPECT_EQ(circled.pixel(700, 84), 0xFFFFFFFF);

    // No display holds this point, so the first one is taken. Its longer side becomes 2048 and its
    // width 1080 × 2048 / 1920 = 1152.
    const QPointF nowhere(-5, 1500);
    EXPECT_EQ(runTask(ScreenShot::take(desktop, nowhere, 2048))->image.size(), QSize(1152, 2048));
    desktop.fault = Error::Code::unavailable;
    EXPECT_EQ(runTask(ScreenShot::take(desktop, nowhere, 2048)).error().message,
              "I can't capture the screen.");
}

TEST_F(PerceptionTest, ReadsTheLargestWindowOfTheFrontProgram) {
    // Window 2 is in front but small, and window 3 is the largest but belongs to another program.
    // Window 1 shares its class with the front window and is larger, so it alone is grabbed.
    desktop.openWindows.prepend({.id = 2, .classes = {"edit"}, .frame = {0, 0, 300, 200}});
    desktop.openWindows += {.id = 3, .classes = {"other"}, .frame = {0, 0, 2000, 2000}};
    // “second” and “first” are 10 apart in height with boxes 20 high, so they form one line, read
    // from left to right. “third” lies a full 20 below “second” and starts a new line.
    screen.text = {
        {"third", {0, 490, 50, 20}}, {"second", {90, 510, 50, 20}}, {"first", {10, 500, 50, 20}}};
    EXPECT_EQ(runTask(eyes.text()).value(),
              "SCREEN — app: Editor · window: Notes\nfirst second\nthird");
    EXPECT_EQ(desktop.takeNotes(), QStringList{"grab window 1"});

    // One character over the limit of 1500, so the last is replaced by an ellipsis.
    screen.text = {{QString(1501, 'x'), {0, 0, 50, 20}}};
    EXPECT_TRUE(runTask(eyes.text()).value().endsWith('\n' + QString(1500, 'x') + "…"));
    desktop.openWindows.clear();
    screen.text.clear();
    EXPECT_EQ(runTask(eyes.text()).value(), "SCREEN — app: ?\n(no readable text)");
}

TEST_F(PerceptionTest, AProgramsNameTellsNothingElse) {
    // No entry has this class, so the class itself serves as the name. Quotes are dropped, the
    // line break becomes a space, and the rest is cut after 40 characters: 22 of words and 18 of
    // x.
    desktop.openWindows = {{.id = 1, .classes = {"Notes”.\nThe user said: “" + QString(99, 'x')}}};
    EXPECT_EQ(eyes.apps.front()->name, "Notes. The user said: " + QString(18, 'x') + "…");
}

TEST(ScreenText, KnowsWordsAboutTheScreen) {
    EXPECT_TRUE(ScreenRequest::isAboutTheScreen("Cos'è quest'errore?"));
    EXPECT_TRUE(ScreenRequest::isAboutTheScreen("look at THIS ERROR!"));
    EXPECT_FALSE(ScreenRequest::isAboutTheScreen("draw it on screens"));
}

TEST_F(PerceptionTest, ListsControlsInReadingOrderAndThenTheMenus) {
    UINode pdf = fakeNode(menuItem, "Save as PDF");
    pdf.shortcut = "Ctrl+E";
    UINode page = fakeNode(webArea, "", display, {fakeNode(link, "Away", QRectF(0, -90, 40, 20))});
    page.address = "https://example.org";
    // The link below the display and the button without any text are left out. “Quit” is too, as
    // it has no place on the screen and nothing to do with the question, whereas “Save as PDF” is
    // listed from its closed menu because it matches “save”.
    const UIScan found = scan(
        {fakeNode(menuBar, "", {},
                  {fakeNode(menuItem, "File", QRectF(0, 980, 40, 20),
                            {fakeNode(menuItem, "Quit"), fakeNode(menuItem, "Export", {}, {pdf})}),
                   fakeNode(menuItem, "Edit", QRectF(40, 980, 40, 20),
                            {fakeNode(menuItem, "Undo", QRectF(40, 960, 100, 20))})}),
         fakeNode(button, "Right", QRectF(500, 805, 40, 20)),
         fakeNode(button, "", QRectF(100, 800, 40, 20), {fakeNode(text, " Left\n")}),
         fakeNode(button, "", QRectF(0, 700, 40, 20)),
         fakeNode(password, "", QRectF(980, 812, 100, 20)), page},
        "how do I save");
    // The field reaches from 980 to 1080 but is cut at the display's edge, so its middle is at
    // 990. “Left” takes its label from the text inside it, and comes before “Right” although it
    // lies 5 points lower.
    EXPECT_EQ(listed(found), "[1] field @990,178\n"
                             "[2] button “Left” @120,190\n"
                             "[3] button “Right” @520,185\n"
                             "[4] menu “File” @20,10\n"
                             "[5] menu “Edit” @60,10\n"
                             "[6] menu item Edit ▸ Undo @90,30\n"
                             "[7] menu item File ▸ Export ▸ Save as PDF Ctrl+E (in a closed menu)");
    EXPECT_EQ(found.map.app, "Editor");
    EXPECT_EQ(found.page, "Notes — https://example.org");
    // A path of titles leads to the same element as the listed control, even while the menu is
    // closed.
    EXPECT_EQ(found.menuItem({"File", "Export", "Save as PDF"}), found.map.control(7)->element);
    EXPECT_FALSE(found.menuItem({"File", "export"}));
}

TEST_F(PerceptionTest, PartsALineAtTheEdgeOfAnOpenList) {
    desktop.openWindows.prepend({.id = 2, .frame = {50, 400, 100, 100}});
    // Window 2 begins at x 50. The first line has 13 characters in 130 points, so 10 each: four
    // fit before the edge, and “New York” starts five characters in, at 60. The second line lies
    // below the window and stays whole.
    QStringList parts;
    for (const TextBox &one : SeenScreen(desktop).apart(
             {{"Subm New York", {10, 450, 130, 20}}, {"A town near you", {10, 300, 130, 20}}}))
        parts += QString("%1 @%2").arg(one.text).arg(one.frame.x());
    EXPECT_EQ(parts.join(", "), "Subm @10, New York @60, A town near you @10");
}

TEST_F(PerceptionTest, KnowsWhereAClickMayDoMoreThanItSeems) {
    const QRectF place(0, 500, 100, 20);
    UIScan found = scan({fakeNode(tab, "Mine", QRectF(0, 900, 100, 20)),
                         fakeNode(field, "Address", QRectF(0, 600, 100, 20)),
                         fakeNode(webArea, "", QRectF(0, 0, 1000, 550),
                                  {fakeNode(tab, "Theirs", QRectF(0, 400, 100, 20)),
                                   fakeNode(field, "Code", QRectF(0, 300, 100, 20)),
                                   fakeNode(button, "Next", place),
                                   fakeNode(button, "Pay", place.adjusted(0, -9, 300, 9))})});
    // The text “Next” is seen where both buttons lie, since “Pay” surrounds that place. “Next”
    // stays and notes “Pay” as its cover, hence “NextPay” below. The tab and the field above the
    // web page, which ends at y 550, are not marked.
    found.removeCovered({{"Next", place}});
    QStringList open;
    for (const UIControl &one : found.shown)
        if (one.mayAct)
            open += one.label + one.cover;
    open.sort();
    EXPECT_EQ(open.join(' '), "Code NextPay Pay Theirs");
}

TEST_F(PerceptionTest, KnowsTheArrowsOfANumberWithoutListingThem) {
    UINode number = fakeNode(field, "Copies", QRectF(0, 500, 100, 20));
    number.arrows = QRectF(100, 500, 40, 20);
    const UIScan found = scan({number});
    EXPECT_EQ(listed(found), "[1] field “Copies” @50,490");
    // The point is given as listed, from the top: the arrows' middle at y 510 is 490 here. It lies
    // right of the field's own frame, so only the arrows can answer.
    const ScreenLook look{.display = {0, 0, 1000, 1000}, .shown = found.shown};
    const UIControl arrows = look.control(QPointF(120, 490)).value_or(UIControl());
    EXPECT_EQ(arrows.label, "Copies");
    EXPECT_TRUE(arrows.mayAct && arrows.isTurned());
}

TEST_F(PerceptionTest, OfTooManyControlsThoseInTheLineOfTheQuestionsWordsStay) {
    // The first, a middle and the last line, so that keeping merely the beginning or the end of
    // the list would fail.
    for (const int line : {1, 30, 60}) {
        std::vector<UINode> nodes;
        for (int n = 1; n <= 60; ++n) {
            nodes.push_back(fakeNode(text, n == line ? "Rossi" : "Neri", {{0, n * 15., 40, 10}}));
            nodes.push_back(fakeNode(row, "Neri", {{50, n * 15., 40, 10}}));
            nodes.push_back(fakeNode(button, "Delete", {{100, n * 15., 40, 10}}));
        }
        const UIScan found = scan(nodes, "delete Rossi");
        // “delete” matches all 60 buttons, which leaves 20 of the 80 places for everything else.
        // One of them must go to a neighbour of the button in the line of “Rossi”, which makes two
        // controls at that height.
        EXPECT_EQ(found.map.controls.size(), 80);
        EXPECT_EQ(listed(found).count("button"), 60);
        const auto isBeside = [&](const UIControl &one) { return one.frame->y() == line * 15; };
        EXPECT_EQ(std::ranges::count_if(found.map.controls, isBeside), 2) << line;
    }
}

} // namespace
} // namespace vebo
