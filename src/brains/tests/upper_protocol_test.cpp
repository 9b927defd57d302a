/*
 * Tests how UpperProtocol writes tools and a conversation as plain text: tools become lines of a
 * list, tool calls become JSON in the assistant's words, and tool results become messages of the
 * user.
 */
#include "brains/online/upper_protocol.h"

#include <gtest/gtest.h>
#include <QJsonDocument>

using namespace vebo;
using Role = ChatMessage::Role;

TEST(UpperProtocol, ListsTools) {
    const auto tool = [](const char *json) { return QJsonDocument::fromJson(json).object(); };
    // The parameters come sorted, as QJsonObject keeps its keys in order, so count stands before
    // mode. A tool without a name is left out, and one without parameters gets empty brackets.
    EXPECT_EQ(UpperProtocol::toolList({
                  tool(R"({"function": {"name": "t", "description": "Does it", "parameters":
                       {"properties": {"mode": {"enum": ["a", "b"]}, "count": {}}}}})"),
                  tool(R"({"function": {"description": "has no name"}})"),
                  tool(R"({"function": {"name": "u", "description": "Rests"}})"),
              }),
              "- t(count, mode: a|b): Does it\n- u(): Rests");
}

TEST(UpperProtocol, TellsAConversationInPlainText) {
    const QList<ChatMessage> messages{
        {Role::system, "rules"},
        {Role::user, "ciao", {}, {"picture"}},
        {Role::assistant, "Look.", {{"look", R"({"source":"screen"})"}}},
        {Role::tool, "ok"},
        {Role::assistant, "Done."},
    };
    const QString call = R"({"actions":[{"args":{"source":"screen"},"tool":"look"}]})";
    const QList<ChatMessage> plain{
        {Role::system, "rules"},
        {Role::user, "ciao", {}, {"picture"}},
        {Role::assistant, "Look.\n" + call},
        {Role::user, "[Risultato di Vebo] ok"},
        {Role::assistant, "Done."},
    };
    // The label before a tool's result follows the language. plain() keeps the system's message
    // and the picture, while transcript() drops both.
    EXPECT_EQ(UpperProtocol::plain(messages, Language::italian), plain);
    EXPECT_EQ(UpperProtocol::transcript(messages, Language::english),
              "USER: ciao\nVEBO: Look.\n" + call +
                  "\nUSER: [Vebo's result] ok\n"
                  "VEBO: Done.");
}
