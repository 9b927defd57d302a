// Stands for the `gemini` program.

#include <cstdio>

#include <QJsonDocument>

#include "developer/stand_ins/agent_stand_in.h"

namespace {

const char usage[] = R"(  text TEXT            an answer that streams in odd pieces
  tool NAME JSON       uses a tool
  note TEXT            an error after which it goes on
  usage INPUT OUTPUT   tokens used, reported with the result
  fail TEXT            ends with an error of its server

With FAKE_GEMINI_UNTRUSTED set, it trusts its folder only with --skip-trust.
)";

// One command to a line, as take() below reads them; write is none of its own and goes on to
// AgentStandIn::take. The usage line sends nothing in its turn: 400 and 80 wait in stats_ until
// run() sends the result.
const char story[] = R"(text I'll look at the **tests** first.
tool grep_search {"pattern": "basket"}
tool write_file {"file_path": "notes.txt"}
write notes.txt fixed by the stand-in
usage 400 80
text The tests pass again.)";

class FakeGemini : public AgentStandIn {
public:
    FakeGemini()
        : AgentStandIn("gemini", story) {}

    int run(const QStringList &arguments) {
        // Without --resume the index is -1 and a new ID is made; with it, the word that follows
        // comes back as session_id, so the session keeps its ID.
        const qsizetype resume = arguments.indexOf("--resume");
        const QString prompt = wholeInput();
        send(
            {{"type", "init"}, {"session_id", resume < 0 ? newID() : arguments.value(resume + 1)}});
        send({{"type", "message"}, {"role", "user"}, {"content", prompt}});
        // A status ends the run here, as after "fail", which has sent its own result: no success
        // may follow that.
        if (const ExitStatus status = play(prompt))
            return *status;
        send({{"type", "result"}, {"status", "success"}, {"stats", stats_}});
        return 0;
    }

private:
    ExitStatus take(const QString &what, const QString &rest) override {
        // Only the first space divides, so the JSON in grep_search {"pattern": "basket"} stays
        // whole with its own spaces.
        const QString first = rest.section(' ', 0, 0), others = rest.section(' ', 1);
        if (what == "text") {
            for (const QString &piece : piecesOf(rest))
                send({{"type", "message"},
                      {"role", "assistant"},
                      {"content", piece},
                      {"delta", true}});
        } else if (what == "tool") {
            send({{"type", "tool_use"},
                  {"tool_name", first},
                  {"parameters", QJsonDocument::fromJson(others.toUtf8()).object()}});
            send({{"type", "tool_result"}, {"status", "success"}});
        } else if (what == "note") {
            send({{"type", "error"}, {"message", rest}});
        } else if (what == "usage") {
            // Held for the result that ends the run, be it success or failure; a later usage line
            // replaces the numbers.
            stats_ = {{"input_tokens", first.toInt()}, {"output_tokens", others.toInt()}};
        } else if (what == "fail") {
            // The error is JSON inside a text, so the code 400 can only be found by looking into
            // the message.
            const QString message = R"([API Error: {"error":{"code":"400","message":"%1"}}])";
            send({{"type", "result"},
                  {"status", "error"},
                  {"error", QJsonObject{{"message", message.arg(rest)}}},
                  {"stats", stats_}});
            return 144;
        } else {
            return AgentStandIn::take(what, rest);
        }
        return std::nullopt;
    }

    void say(const QString &text) override {
        send({{"type", "message"}, {"role", "assistant"}, {"content", text}});
    }

    QJsonObject stats_;
};

} // namespace

int main(int count, char **words) {
    const QStringList arguments(words + 1, words + count);
    if (!arguments.contains("stream-json"))
        return AgentStandIn::explain("gemini", usage);
    // Comes before the first JSON line, so the caller gets nothing but stderr and the exit status
    // 55.
    if (qEnvironmentVariableIsSet("FAKE_GEMINI_UNTRUSTED") && !arguments.contains("--skip-trust"))
        return std::fputs("Gemini CLI is not running in a trusted directory.\n", stderr), 55;
    return FakeGemini().run(arguments);
}
