#include "brains/online/upper_protocol.h"

#include <gtest/gtest.h>
#include <QJsonDocument>

using namespace vebo;
using Role = ChatMessage::Role;

TEST(UpperProtocol, ListsTools) {
    const auto tool = [](const char *json) { return QJsonDocument::fromJson(json).object(); };
    EXPECT_EQ(UpperProtocol::toolList({
                  tool(R"({"function": {"name": "t", "description": "Does it", "parameters":
                       {"properties": {"mode": {"enum": ["a", "b"]}, "count": {}}}}})"),
                  tool(R"({"function": {"description": "has no name"}})"),
                  tool(R"({"function": {"name": "u", "description": "Rests"}})"),
              }),
              "- t(count, mode: a|b): Does it\n- u(): Rests");
}

TEST(UpperProtocol, SplitsAnswersIntoWordsAndActions) {
    const struct {
        QString answer;
        UpperProtocol::Reply reply;
    } cases[] = {
        {"Ciao!", {"Ciao!", {}}},
        {R"(Fatto. {"actions":[{"tool":"t","args":{"b":2,"a":"/}"}}]})",
         {"Fatto.", {{"t", R"({"a":"/}","b":2})"}}}},
        {R"(Ok {"actions":[{"tool":""},{"tool":3},{"args":{}},{"tool":"t","args":7}]})",
         {"Ok", {{"t", "{}"}}, true}},
        {R"(Ok [ {"actions": []} ])", {"Ok", {}}},
        {R"(Ok {"actions": ["open", {"tool":"t"}]})", {"Ok", {{"t", "{}"}}, true}},
        {R"(Ok {"actions":[{"tool":"t"}]} {"actions":[{"tool":"t"}]})", {"Ok", {{"t", "{}"}}}},
        {R"(A 5" nail :-{D {"actions":[{"tool":"t"}]})", {R"(A 5" nail :-{D)", {{"t", "{}"}}}},
        {R"(Ok {"actions": "none"})", {"Ok", {}}},
        // Other ways to write it
        {R"(Ok {"tool":"t"})", {"Ok", {{"t", "{}"}}}},
        {R"(Ok {"actions":[{"tool":"t","args":{"a":"5" nail"}}]})",
         {"Ok", {{"t", R"({"a":"5\" nail"})"}}}},
        {R"(Ok {"actions":[{"tool":"t","args":{"a":1}})", {"Ok", {{"t", R"({"a":1})"}}}},
        {R"(Ok {"actions":[{"tool":"t","args":{"a":"b)", {"Ok", {}, true}},
        {"Ok ```json\n[{'tool': 'timer', 'seconds': 60, 'loud': True,}]\n```",
         {"Ok", {{"timer", R"({"loud":true,"seconds":60})"}}}},
        {"Ok {\"timer\": {\"seconds\": 60}}", {"Ok", {{"timer", R"({"seconds":60})"}}}},
        {"Ok {\"tool\":\"t\"}\n{\"tool\":\"u\"}", {"Ok", {{"t", "{}"}, {"u", "{}"}}}},
        {R"(Noted. make_note(text: "Buy tea, milk", title=Shop))",
         {"Noted.", {{"make_note", R"({"text":"Buy tea, milk","title":"Shop"})"}}}},
        {"Ecco. [crea_promemoria('pane')]", {"Ecco.", {{"crea_promemoria", R"({"1":"pane"})"}}}},
        {R"(Noted. <function=make_note>{"text": "Buy tea"}</function>)",
         {"Noted.", {{"make_note", R"({"text":"Buy tea"})"}}}},
        {"Noted.\n```tool_code\nmake_note(text='Buy tea')\n```",
         {"Noted.", {{"make_note", R"({"text":"Buy tea"})"}}}},
        {"Noted. *calls make_note*", {"Noted. calls make_note", {}, true}},
        // No calls
        {"Close the window(s), or print(1).", {"Close the window(s), or print(1).", {}}},
        {R"(Use {"name": "Anna", "age": 3} here.)", {"Use here.", {}}},
        {"```\ntimer(seconds=3)\n```", {"", {}}},
        {"In Python `open_url` does it.", {"In Python open_url does it.", {}}},
    };
    for (const auto &[answer, reply] : cases)
        EXPECT_EQ(UpperProtocol::parse(answer), reply) << qPrintable(answer);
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
    EXPECT_EQ(UpperProtocol::plain(messages, Language::italian), plain);
    EXPECT_EQ(UpperProtocol::transcript(messages, Language::english),
              "USER: ciao\nVEBO: Look.\n" + call +
                  "\nUSER: [Vebo's result] ok\n"
                  "VEBO: Done.");
}
