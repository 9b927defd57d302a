/*
 * Checks what a ConversationHistory hands to a brain: turns open with beginTurn, answers and tool
 * results join the open turn, and messages tells them for a given moment. Time is passed in, so no
 * clock is needed.
 */
#include "brains/conversation_history.h"

#include <gtest/gtest.h>

using namespace vebo;
using namespace std::chrono_literals;

namespace {

const QDateTime start(QDate(2026, 3, 5), QTime(12, 0));

/// "user 1|assistant Ok|tool done"
QString told(const ConversationHistory &history, const QDateTime &now) {
    // The order must be that of the role's enum, whose number is the index.
    const QStringList roles{"system", "user", "assistant", "tool"};
    QStringList lines;
    for (const ChatMessage &message : history.messages(now))
        lines.append(roles[int(message.role)] + ' ' + message.content);
    return lines.join('|');
}

} // namespace

TEST(ConversationHistory, TellsTheRecentTurns) {
    ConversationHistory history(6);
    // Without an open turn, answers and results are dropped.
    history.assistant("too early", {{"t"}});
    history.tool("too early");
    EXPECT_EQ(told(history, start), "");
    history.beginTurn("1", start);
    // Two calls get one result, so the next turn closes the second as cancelled.
    history.assistant("Ok", {{"a"}, {"b"}});
    history.tool("done");
    history.beginTurn("2", start.addSecs(60));
    // The 1200 seconds count from the start of the latest turn.
    EXPECT_EQ(told(history, start.addSecs(60 + 1200)),
              "user 1|assistant Ok|tool done|tool cancelled|user 2");
    EXPECT_EQ(told(history, start.addSecs(60 + 1201)), "");
    history.assistant("Hm", {{"a"}});
    history.beginTurn("3", start.addSecs(60 + 1201));
    EXPECT_EQ(told(history, start.addSecs(60 + 1201)), "user 3");
}

TEST(ConversationHistory, ForgetsTheOlderHalf) {
    ConversationHistory history(6);
    for (int turn = 1; turn <= 6; ++turn)
        history.beginTurn(QString::number(turn), start);
    EXPECT_EQ(history.messages(start).size(), 6);
    history.beginTurn("7", start);
    history.noteForeign("a mail");
    EXPECT_EQ(history.messages(start).size(), 7); // which its brain has read
    // With a limit of 6, the seven turns shrink to the newest three, 5 to 7.
    history.forgetOld(start);
    history.beginTurn("8", start);
    EXPECT_EQ(told(history, start), "user 5|user 6|user 7|user 8");
    EXPECT_EQ(history.foreignTexts(), "a mail\n");
}
