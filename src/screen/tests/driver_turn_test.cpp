#include "screen/operate/driver_turn.h"

#include <gtest/gtest.h>

#include "screen/operate/agent_progress.h"
#include "screen/operate/agent_risk.h"
#include "screen/operate/driver_ladder.h"

namespace vebo {
namespace {

const ScreenLook look{
    .display = {0, 0, 1000, 1000},
    .elements = {{{.id = 1, .label = "Send", .frame = QRectF(0, 900, 100, 100)}},
                 {{.id = 2, .label = "Sender", .frame = QRectF(500, 0, 100, 100)}}}};

/// Written with ' for ".
QList<ComputerAction> actions(const QString &list) {
    return DriverTurn::parse(QString("{'actions': [" + list + "]}").replace('\'', '"'));
}

QString described(const QList<ComputerAction> &all) {
    setUserLanguage(Language::english);
    QStringList lines;
    for (const ComputerAction &action : all)
        lines += describe(action, look);
    return lines.join("; ");
}

TEST(DriverTurn, ReadsWhatModelsWrite) {
    const std::pair<QString, const char *> cases[] = {
        {"{'action': 'LEFT_CLICK', 'id': '[1]'}", "click #1 “Send”"},
        {"{'action': 'tap'}, {'action': 'doubleclick', 'point_2d': [512.9, 300], 'label': 'A'}",
         "double click @512,300 “A”"},
        {"{'action': 'move', 'id': 2}, {'action': 'type'}, {'action': 'wait'}",
         "hover #2 “Sender”"},
        {"{'action': 'click', 'point_2d': [1200, 5]}, {'action': 'wait'}", ""},
        {"{'action': 'drag', 'id': 1, 'to_id': '2', 'to_point_2d': [1, 2]}",
         "drag #1 “Send” → @1,2"},
        {"{'action': 'scroll', 'amount': 1e30}, {'action': 'scroll', 'direction': 'UP'}",
         "scroll down 20; scroll up 5"},
        {"{'action': 'wait', 'seconds': 0}, {'action': 'wait', 'seconds': '2'}",
         "wait 0.2 s; wait 1.0 s"},
        {"{'action': 'key', 'keys': '⌘⇧s'}, {'action': 'key', 'keys': 'ctrl-alt-del'}, "
         "{'action': 'key', 'keys': 'F5'}, {'action': 'key', 'keys': 'hyper+a'}",
         "keys Ctrl+Shift+S; keys Ctrl+Alt+Del; keys F5"},
        {"{'action': 'open_url', 'url': 'example.org'}, {'action': 'open_url', 'url': "
         "'file:///etc'}",
         "open https://example.org"},
        {"{'action': 'menu', 'path': ['File']}", ""},
        {"{'action': 'open_app', 'name': 'Files'}, {'action': 'done'}", "open app Files"},
        {"{'action': 'done', 'summary': 'Ok'}, {'action': 'wait'}", "done: Ok"},
        {"{'action': 'wait'}, 'then'", ""},
    };
    for (const auto &[list, expected] : cases)
        EXPECT_EQ(described(actions(list)).toStdString(), expected) << list.toStdString();
    EXPECT_EQ(actions(QString("{'action': 'wait'},").repeated(4) + "{'action': 'wait'}").size(), 4);
    EXPECT_EQ(described(DriverTurn::parse(R"(Sure! {"action": "key", "keys": "enter"})")),
              "keys Return");
}

TEST(AgentRisk, AsksBeforeWhatCannotBeTakenBack) {
    const auto app = [](const char *category, const char *title = "") {
        return RunningApp{.categories = {category}, .windows = {{.title = title}}};
    };
    const auto keys = [](const QString &text) {
        return "{'action': 'key', 'keys': '" + text + "'}";
    };
    const struct {
        QString action;
        const char *reason;
        RunningApp app;
        AgentRisk::Focus focus;
    } cases[] = {
        {"{'action': 'click', 'id': 1, 'label': 'harmless'}", "send", app("")},
        {"{'action': 'click', 'id': 2}", "", app("")},
        {"{'action': 'right_click', 'id': 1}", "", app("")},
        {"{'action': 'drag', 'id': 2, 'to_id': 1}", "send", app("")},
        {"{'action': 'menu', 'path': ['File', 'Deleted Items']}", "", app("")},
        {"{'action': 'menu', 'path': ['File', 'Move to Trash…']}", "trash", app("")},
        {keys("ctrl+q"), "ctrl+q", app("")},
        {keys("cmd+q"), "ctrl+q", app("")},
        {keys("alt+f4"), "alt+f4", app("")},
        {keys("ctrl+alt+f2"), "ctrl+alt+f2", app("")},
        {keys("ctrl+alt+backspace"), "ctrl+alt+backspace", app("")},
        {keys("shift+delete"), "delete", app("FileManager")},
        {keys("delete"), "", app("FileManager"), AgentRisk::Focus::inTextField},
        {keys("delete"), "", app("TextEditor")},
        {keys("return"), "", app("WebBrowser", "News")},
        {keys("return"), "invio del messaggio", app("WebBrowser", "(2) WhatsApp - Browser")},
        {"{'action': 'type', 'text': 'ciao'}", "", app("Chat")},
        {"{'action': 'type', 'text': 'ciao\\n'}", "invio del messaggio", app("Chat")},
    };
    for (const auto &one : cases)
        EXPECT_EQ(
            AgentRisk::reason(actions(one.action).at(0), look, one.app, one.focus).value_or(""),
            one.reason)
            << one.action.toStdString();
}

TEST(AgentProgress, NoticesTheSameTurnAgain) {
    const auto repeats = [](const QString &first, const QString &second) {
        AgentProgress progress;
        return progress.record(actions(first)) || progress.record(actions(second));
    };
    const QString at = "{'action': 'click', 'point_2d': [100, %1]}";
    EXPECT_TRUE(
        repeats("{'action': 'click', 'id': 7}", "{'action': 'click', 'id': 7, 'label': 'x'}"));
    EXPECT_TRUE(repeats(at.arg(100), at.arg(111)));
    EXPECT_FALSE(repeats(at.arg(100), at.arg(112)));
    EXPECT_FALSE(repeats("{'action': 'scroll'}", "{'action': 'scroll'}"));
}

TEST(AgentProgress, GoesOnOnlyWhileThePictureHolds) {
    using enum StepOutcome::Kind;
    const ComputerAction click = act::Point{.target = 1};
    const ComputerAction type = act::Type{"a"};
    const auto changedAt = [](QRectF region) { return StepOutcome{changed, {}, region}; };
    EXPECT_TRUE(mayFollow(click, {unchanged}, type, look));
    EXPECT_FALSE(mayFollow(click, {unchanged}, click, look));
    EXPECT_FALSE(mayFollow(click, {failed}, type, look));
    EXPECT_TRUE(mayFollow(type, changedAt({0.5, 0.5, 0.5, 0.5}), click, look));
    EXPECT_FALSE(mayFollow(type, changedAt({0, 0, 0.05, 0.05}), click, look));
    EXPECT_FALSE(mayFollow(click, changedAt({0, 0, 0.6, 0.6}), type, look));
    EXPECT_FALSE(mayFollow(act::OpenApp{"Files"}, {changed}, type, look));
}

TEST(DriverLadder, ClimbsOnTroubleAndComesDownAfterFourSuccesses) {
    DriverLadder ladder;
    QString moves;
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
