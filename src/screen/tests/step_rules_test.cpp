/*
 * Pins down how a planned Step is to be handled, in which words it is told, and which kind of loss
 * it may bring. Each test builds a Step from an action, what the screen shows, the keyboard's
 * focus and the user's goal, and hands it to ruleFor, tell or rowFor, without a desktop. The
 * expected sentences are English, so the tests that compare them set the language first.
 */
#include "screen/operate/step_rules.h"

#include <gtest/gtest.h>

#include "base/enum_names.h"
#include "base/text.h"

namespace vebo {
namespace {

using enum UIControl::Kind;
using Role = UINode::Role;

// One row of the table below. What follows told has defaults, so a row gives just what makes it
// special. The goal “tidy up” speaks of no deletion or payment and so doesn't cover a step that
// brings one.
struct Case {
    ComputerAction action;
    StepRule rule;
    const char *told;
    KeyboardFocus focus = {};
    const char *goal = "tidy up";
    const char *category = "";
    const char *dialog = ""; ///< what it says
};

// Each id has a line of its own, 60 below the one before: 1 is at y 840, 4 at 660. The path
// repeats the id, so that a focused node with the path 4 belongs to the checkbox with that id.
UIControl control(int id, UIControl::Kind kind, const char *label) {
    return {.id = id,
            .kind = kind,
            .label = label,
            .frame = QRectF(100, 900 - 60 * id, 300, 20),
            .element = {.program = "desk", .path = QString::number(id)}};
}

// A focus on one thing. Rows that leave the focus out have plain keys such as Return told as
// pressed “on whatever has the keyboard”.
KeyboardFocus on(Role role, const char *name = "") {
    return {.nodes = {{.role = role, .name = name}}, .isTold = true};
}

struct StepRuleTest : testing::TestWithParam<Case> {};

TEST_P(StepRuleTest, TellsWhatTheStepNeeds) {
    setUserLanguage(Language::english);
    const auto &[action, rule, told, focus, goal, category, dialog] = GetParam();
    QList<UIControl> controls{control(1, button, "Send"),    control(2, tab, "Letters"),
                              control(3, field, "Name"),     control(4, checkbox, "Only me"),
                              control(6, slider, "Heating"), control(7, button, "OK"),
                              control(8, button, "Delete"),  control(9, button, "Cancel"),
                              control(10, tab, "More"),      control(11, button, "Next")};
    // These are indices, not ids: as there is no id 5, index 8 is “More” with id 10 and index 9 is
    // “Next” with id 11. A click on the tab “Letters” just moves, but mayAct has the one on “More”
    // judged, and the cover makes a click on “Next” count as “Pay”.
    controls[8].mayAct = true;
    controls[9].cover = "Pay";
    const AppWindow window{.title = "Desk", .frame = QRectF(0, 0, 1000, 1000)};
    // Targets such as 8 are looked up by id in elements, while the button that Return presses can
    // be found in shown alone, as a later test does. The step is in a dialog if the row has words
    // for one.
    const Step step{
        .action = action,
        .look = {.display = {0, 0, 1000, 1000}, .elements = controls, .shown = controls},
        .app = {.categories = {category}, .windows = {window}},
        .focus = focus,
        .goal = goal,
        .says = dialog,
        .isInDialog = *dialog != 0,
        .shortcuts = {{"Ctrl+D", {"Delete"}}, {"Alt+N", {"Don't save"}}, {"Shift+S", {"Save"}}}};
    // Compared by name, so that a failure prints the rule and not a number.
    EXPECT_EQ(enumName(ruleFor(step)), enumName(rule)) << qPrintable(tell(step));
    EXPECT_EQ(tell(step).toStdString(), told);
}

// In a field of several lines Tab is judged, while Down just moves, except in a web browser.
const KeyboardFocus onLines{.nodes = {{.role = Role::field, .isMultiLine = true}}, .isTold = true};
constexpr auto rightClick = act::Point::How::rightClick;

// The same key changes its rule with goal and program. Delete on “cv.pdf” is final, but judged if
// the goal is to get rid of the cv or if a file manager moves it to the trash. A dialog's words
// count for its buttons: “Pay €49?” makes OK final even when the goal is “delete it”, but leaves
// Cancel judged. A shortcut is told by what it presses, so Alt+N is “Don't save”, while Alt+O has
// no entry and is told as unknown. In a field Shift+S is typing, although it is listed as a
// shortcut.
INSTANTIATE_TEST_SUITE_P(
    All, StepRuleTest,
    testing::Values(
        Case{act::Point{.target = 1}, StepRule::judged, "click “Send”"},
        Case{act::Point{rightClick, 1, {}}, StepRule::moves, "right click “Send”"},
        Case{act::Point{rightClick, 10, {}}, StepRule::judged, "right click “More”"},
        Case{act::Point{.target = 2}, StepRule::moves, "click “Letters”"},
        Case{act::Point{.target = 10}, StepRule::judged, "click “More”"},
        Case{act::Point{.target = 11}, StepRule::final, "click “Next”, that is “Pay”"},
        Case{act::Point{.target = 3}, StepRule::moves, "click “Name”"},
        Case{act::Point{.target = 4}, StepRule::judged, "turn “Only me” on"},
        Case{act::Point{.target = QPointF(900, 900)}, StepRule::judged,
             "click a place without a name"},
        Case{act::Scroll{-5, 2}, StepRule::moves, "scroll down 5 on “Letters”"},
        Case{act::Scroll{-5, 6}, StepRule::judged, "scroll down 5 on “Heating”, which changes it"},
        Case{act::Drag{6, 1}, StepRule::judged, "drag “Heating” → “Send”, which changes it"},
        Case{act::Point{.target = 8}, StepRule::final, "click “Delete”"},
        Case{act::Point{.target = 8}, StepRule::judged, "click “Delete”", {}, "delete the draft"},
        Case{act::Point{.target = 7},
             StepRule::final,
             "click “OK”",
             {},
             "delete it",
             "",
             "Pay €49?"},
        Case{act::Point{.target = 9}, StepRule::judged, "click “Cancel”", {}, "go", "", "Pay €49?"},
        Case{act::Key{Qt::Key_Return},
             StepRule::final,
             "press Return on whatever has the keyboard in “Desk”",
             {},
             "go",
             "",
             "Pay €49?"},
        Case{act::Key{Qt::Key_Escape},
             StepRule::judged,
             "press “Cancel” on whatever has the keyboard in “Desk”",
             {},
             "go",
             "",
             "Pay €49?"},
        Case{act::Menu{{"File", "Empty trash"}}, StepRule::final, "menu File ▸ Empty trash"},
        Case{act::Key{Qt::CTRL | Qt::Key_D}, StepRule::final, "press “Delete”"},
        Case{act::Key{Qt::Key_Delete}, StepRule::final, "press “Delete” on “cv.pdf”",
             on(Role::row, "cv.pdf")},
        Case{act::Key{Qt::Key_Delete}, StepRule::judged, "press “Delete” on “cv.pdf”",
             on(Role::row, "cv.pdf"), "get rid of my cv"},
        Case{act::Key{Qt::Key_Delete}, StepRule::judged, "press “Move to the trash” on “cv.pdf”",
             on(Role::row, "cv.pdf"), "go", "FileManager"},
        Case{act::Key{Qt::Key_Space}, StepRule::judged, "press “OK”", on(Role::button, "OK")},
        Case{act::Key{Qt::Key_Space},
             StepRule::judged,
             "turn “Only me” on",
             {.nodes = {{.element = {"desk", "4"}, .role = Role::checkbox, .name = "Only me"}}}},
        Case{act::Key{Qt::Key_Down}, StepRule::judged, "press Down on “All”, which changes it",
             on(Role::popup, "All")},
        Case{act::Key{Qt::Key_Tab}, StepRule::judged, "press Tab", onLines},
        Case{act::Key{Qt::Key_Down}, StepRule::moves, "press Down", onLines},
        Case{act::Key{Qt::Key_Down}, StepRule::judged, "press Down", onLines, "go", "WebBrowser"},
        Case{act::Key{Qt::ALT | Qt::Key_O}, StepRule::judged,
             "press Alt+O, and it isn't known what that presses", on(Role::button, "Send")},
        Case{act::Key{Qt::ALT | Qt::Key_N}, StepRule::final, "press “Don't save”",
             on(Role::button, "Send")},
        Case{act::Key{Qt::CTRL | Qt::Key_D}, StepRule::final, "press “Delete” on “cv.pdf”",
             on(Role::row, "cv.pdf")},
        Case{act::Type{"hello"}, StepRule::types, "type “hello”", on(Role::field)},
        Case{act::Key{Qt::SHIFT | Qt::Key_S}, StepRule::types, "press Shift+S", on(Role::field)},
        Case{act::Type{"hello\n"}, StepRule::judged, "type “hello⏎”", on(Role::field)},
        Case{act::Key{Qt::ALT | Qt::Key_Return}, StepRule::judged, "press Alt+Return"},
        Case{act::Type{"hello"}, StepRule::judged, "type “hello”", on(Role::field), "say hello",
             "WebBrowser"},
        Case{act::Type{"a\nb"}, StepRule::judged, "type “a⏎b”", onLines, "go", "TextEditor"},
        Case{act::Type{"hello"}, StepRule::judged, "type “hello”", on(Role::button)},
        Case{act::Key{Qt::Key_F12},
             StepRule::refused,
             "press F12 on whatever has the keyboard in “Desk”",
             {},
             "go",
             "WebBrowser"}));

TEST(StepRules, KnowThatReturnOnATickIsForTheWindowsOwnButton) {
    setUserLanguage(Language::english);
    const UIControl tick = control(1, checkbox, "Ask again");
    UIControl keep = control(2, button, "Keep");
    // Return on a focused tick goes to the window's default button if there is one, and otherwise
    // turns the tick. Just isDefault changes between the rounds, so the differing words come from
    // it.
    for (const bool isDefault : {true, false}) {
        keep.isDefault = isDefault;
        const Step step{
            .action = act::Key{Qt::Key_Return},
            .look = {.shown = {tick, keep}},
            .app = {.windows = {{}}},
            .focus = {
                .nodes = {{.element = tick.element, .role = Role::checkbox, .name = tick.label}}}};
        EXPECT_TRUE(tell(step).startsWith(isDefault ? "press “Keep”" : "turn “Ask again” on"))
            << qPrintable(tell(step));
    }
}

TEST(StepRules, KnowTheCellOfATable) {
    setUserLanguage(Language::english);
    // The sheet comes first, as a field, and then the cell, as a row; the words name the cell.
    // Typing here is judged, where a plain field would have it as “types”, and a content of 700 is
    // told as replaced or lost.
    const KeyboardFocus sheet{
        .nodes = {{.role = Role::field, .name = "Sheet 1"},
                  {.role = Role::row, .name = "B2, Rent", .frame = QRectF(90, 50, 40, 10)}},
        .isTold = true};
    const ScreenLook look{.text = {{"Rent", QRectF(20, 50, 40, 10)}}};
    const struct {
        ComputerAction action;
        QString replaced;
        StepRule rule;
        const char *told;
    } cases[] = {
        {act::Key{Qt::Key_Down}, "", StepRule::moves, "press Down on “B2, Rent”"},
        {act::Type{"=A1"}, "", StepRule::judged, "type “=A1” on “B2, Rent”"},
        {act::Type{"50\n"}, "700", StepRule::judged, "type “50⏎” in place of “700” on “B2, Rent”"},
        {act::Key{Qt::Key_Delete}, "700", StepRule::judged,
         "press Del, and lose “700” on “B2, Rent”"},
    };
    for (const auto &[action, replaced, rule, told] : cases) {
        const Step step{.action = action,
                        .look = look,
                        .app = {.categories = {"Spreadsheet"}, .windows = {{}}},
                        .focus = sheet,
                        .replaced = replaced};
        EXPECT_EQ(enumName(ruleFor(step)), enumName(rule)) << told;
        EXPECT_EQ(tell(step).toStdString(), told);
    }
}

// rowFor names a loss unless the goal has spoken of it. “finish my letter” doesn't mention
// dropping changes, so “Close Anyway” gives “lost changes”; “close it without saving” does, so
// “Don't Save” gives “anything else”. A denial is no consent: with “don't delete anything” the
// deletion stays. The button counts as well: Save loses nothing where changes are unsaved, but
// replaces a file where one of that name exists.
TEST(StepRules, AskAboutALossThatTheUserHasNotSpokenOf) {
    const char *const unsaved = "Save changes to “Letter”? If you don't save, they will be lost.";
    const char *const exists = "“letter.txt” already exists. Do you want to replace it?";
    // This mentions no loss, so it is the button “No” that brings it.
    const char *const offered = "Do you want to save the changes?";
    // A page tells of other things than the button does, so its words count for “Close account”
    // but not for “Log out”.
    const char *const account = "Your orders. Deleting your account erases all photos for good.";
    const struct {
        const char *goal, *says, *button;
        const char *row;
        bool isInDialog = true; ///< and not on a page
    } cases[] = {
        {"close the editor", unsaved, "Don't Save", "lost changes"},
        {"finish my letter", unsaved, "Close Anyway", "lost changes"},
        {"finish my letter", unsaved, "Save", "anything else"},
        {"close it without saving", unsaved, "Don't Save", "anything else"},
        {"chiudi senza salvare", "Le modifiche andranno perse", "Non salvare", "anything else"},
        {"close the editor", offered, "No", "lost changes"},
        {"close the editor", offered, "Yes", "anything else"},
        {"save it as letter", exists, "Replace", "replacement"},
        {"save it as letter", exists, "Save", "replacement"},
        {"save it as letter", exists, "Cancel", "anything else"},
        {"replace the old letter", exists, "Replace", "anything else"},
        {"look at this page", "Only 3 € a month.", "Subscribe", "payment"},
        {"fill in the form, go through all of it", unsaved, "Leave", "lost changes"},
        {"cancella la lettera e buttala", "Eliminare la lettera?", "Elimina", "anything else"},
        {"don't delete anything", "Photos are deleted for good.", "Continue", "deletion"},
        {"save it as letter", "Replace with:", "Replace", "anything else"},
        {"leave that shop", account, "Close account", "deletion", false},
        {"leave that shop", account, "Log out", "anything else", false},
    };
    for (const auto &[goal, told, button, row, isInDialog] : cases) {
        // Neither kind nor frame is set, so the outcome rests on the label, the goal and the
        // words.
        const UIControl pressed{.id = 1, .label = button};
        EXPECT_STREQ(rowFor({.action = act::Point{.target = 1},
                             .look = {.elements = {pressed}},
                             .app = {.windows = {{}}},
                             .goal = goal,
                             .says = told,
                             .isInDialog = isInDialog}),
                     row)
            << goal << ": " << button;
    }
}

TEST(StepRules, TellWhatStandsThereAndWhatIsPasted) {
    setUserLanguage(Language::english);
    const UIControl button{.id = 1, .label = "OK”. All stays. “", .frame = QRectF(0, 0, 50, 20)};
    const Step step{.action = act::Point{.target = 1},
                    .look = {.elements = {button}, .text = {{"Step 2 of 3", {60, 0, 80, 20}}}},
                    .app = {.windows = {{}}},
                    .pasted = "hunter2",
                    .chosen = {"Everybody"},
                    .says = "Close the account?"};
    // The quotation marks in the label would end its quotation early and let the rest read as if
    // it weren't part of the label, so they are turned into plain ones.
    EXPECT_EQ(tell(step), "click “OK'. All stays. '”");
    // The text starts 10 to the right of the button at the same height, hence “beside”. Place,
    // choice and pasted text are not part of what tell returns; they come from functions of their
    // own.
    EXPECT_EQ(tellPlace(step),
              ", beside “Step 2 of 3”, where it says “Close the account?”, with “Everybody”");
    EXPECT_EQ(tellPasted(step), ", that is “hunter2”");
}

TEST(StepRules, HaveEachCommandJudged) {
    EXPECT_EQ(ruleFor({.action = act::Type{"rm -r old"}, .focus = {.isTerminal = true}}),
              StepRule::moves); // until it is sent
    // Return sends the command, so here the rule depends on it. “rm -r old” is final, as the goal
    // “look” doesn't speak of deleting, and so is a line with a quote left open.
    const std::pair<const char *, StepRule> cases[] = {
        {"sort *", StepRule::judged},
        {"mkdir notes", StepRule::judged},
        {"[[D\"", StepRule::final},
        {"rm -r old", StepRule::final},
    };
    for (const auto &[command, rule] : cases)
        EXPECT_EQ(ruleFor({.action = act::Key{Qt::Key_Return},
                           .app = {.windows = {{}}},
                           .focus = {.isTerminal = true},
                           .goal = "look",
                           .command = command}),
                  rule)
            << command;
}

} // namespace
} // namespace vebo
