// Stands for the `claude` program: speaks its protocol and does what a small script says.

#include <algorithm>
#include <cstdlib>

#include <fnmatch.h>

#include <QDir>
#include <QJsonArray>
#include <QJsonDocument>

#include "developer/stand_ins/agent_stand_in.h"

namespace {

// Plays one conversation over JSON messages: it waits for a user's message, announces the session,
// and turns each step of the script into messages. Steps arrive in take, which first ends a
// background task if there is one, then goes through takeStep to the helpers that send.
// Permissions are the shared state: rules from the arguments and grants from answers decide
// whether ask has to stop and read a reply. A final result is followed by reading until the input
// ends, so the program stays until its caller closes that.
const char usage[] = R"(  text TEXT            an answer that streams in odd pieces
  tool NAME INPUT      uses a tool without asking, unless a rule of --settings says so
  ask NAME INPUT       asks first; when denied it says so and goes on. INPUT is JSON, or else the
                       command or the path
  question             asks three questions at once and says the answers
  plan TEXT            asks to have a plan approved
  denied NAME INPUT    could not ask, went on without, and reports it with the result
  usage INPUT OUTPUT   tokens used, reported with the result
  delegate TEXT        starts a sub-agent and writes a result; the sub-agent ends at the next step
  background TEXT      the same with a command instead
  retry                says that the model did not answer
  result TEXT          ends well
  fail TEXT            ends with an error, such as a model that doesn't exist
  refuse TEXT          the same, with the reason among its "errors"
)";

const char story[] = R"(text I'll look at the **tests** first.
tool Read tests/basket_test.py
ask Bash npm test
question
write notes.txt fixed by the stand-in
usage 1200 300
result The tests pass again.)";

class FakeClaude : public AgentStandIn {
public:
    FakeClaude(const QStringList &arguments)
        : AgentStandIn("claude", story)
        , asksNothing_(arguments.contains("--dangerously-skip-permissions"))
        , canAsk_(arguments.contains("--permission-prompt-tool")) {
        // The value is JSON itself, such as {"permissions": {"ask": ["Bash(npm *)"]}}. Without
        // such a list there are no rules that force a question.
        if (const qsizetype settings = arguments.indexOf("--settings"); settings >= 0) {
            const auto json = QJsonDocument::fromJson(arguments.value(settings + 1).toUtf8());
            askRules_ = json["permissions"]["ask"].toVariant().toStringList();
        }
        const qsizetype resume = arguments.indexOf("--resume");
        // Replaces the new id that the field starts with, so both the first message and the result
        // name the resumed session.
        if (resume >= 0)
            session_ = arguments.value(resume + 1);
        const qsizetype allowed = arguments.indexOf("--allowedTools");
        // Takes every argument that follows as a permission, so this option has to come last.
        if (allowed >= 0)
            allowed_ = arguments.sliced(allowed + 1);
    }

    // A step that ends the conversation gives a status, and its result has been sent by then. A
    // script that merely runs out gets a successful result here, with the text streamed last.
    int run() {
        const QString prompt = readPrompt();
        send({{"type", "system"}, {"subtype", "init"}, {"session_id", session_}});
        if (const ExitStatus status = play(prompt))
            return *status;
        return result({{"subtype", "success"}, {"is_error", false}, {"result", lastText_}});
    }

private:
    // Passes over messages of other types. If the input ends before a user's message, nothing was
    // asked and the program ends with status 0.
    static QString readPrompt() {
        for (QJsonObject line = receive(); !line.isEmpty(); line = receive())
            if (const QJsonValue message = line["message"]; line["type"] == "user")
                return message["content"].toString();
        std::exit(0);
    }

    // "npm test" is not JSON, so it becomes {"command": "npm test"} for Bash and {"file_path":
    // "npm test"} for another tool. An empty JSON object is treated as plain text too.
    static QJsonObject inputOf(const QString &tool, const QString &text) {
        const QJsonObject json = QJsonDocument::fromJson(text.toUtf8()).object();
        if (!json.isEmpty())
            return json;
        return {{tool == "Bash" ? "command" : "file_path", text}};
    }

    ExitStatus take(const QString &what, const QString &rest) override {
        // A wait leaves the task running, so "delegate", "wait", "text" shows it for the length of
        // the wait. The message that it ended goes out before the next step's own.
        if (isInBackground_ && what != "wait")
            setBackground({});
        return takeStep(what, rest);
    }

    ExitStatus takeStep(const QString &what, const QString &rest) {
        // "Bash npm test" gives the name "Bash" and the input "npm test". Steps that want the
        // whole text use rest instead.
        const QString name = rest.section(' ', 0, 0), input = rest.section(' ', 1);
        if (what == "text") {
            stream(rest);
        } else if (what == "tool" && !mustAsk(name, inputOf(name, input))) {
            use(name, inputOf(name, input));
        } else if (what == "ask" || what == "tool") {
            // A "tool" step gets here only when a rule demands a question. An "ask" step may still
            // go through without one, if the tool is already allowed.
            if (ask(name, inputOf(name, input))["behavior"] == "allow")
                use(name, inputOf(name, input));
            else
                stream("I may not use " + name + '.');
        } else if (what == "question") {
            askQuestions();
        } else if (what == "plan") {
            const bool isApproved = ask("ExitPlanMode", {{"plan", rest}})["behavior"] == "allow";
            stream(isApproved ? "I follow the plan." : "I drop the plan.");
        } else if (what == "denied") {
            // With the permission already given there was nothing to deny, so the result then
            // reports no denial for this step.
            if (!mayUse(name, inputOf(name, input)))
                denials_.append(
                    QJsonObject{{"tool_name", name}, {"tool_input", inputOf(name, input)}});
        } else if (what == "usage") {
            // Replaces the earlier numbers: after two such steps the result has those of the
            // second.
            usage_ = {{"input_tokens", name.toInt()}, {"output_tokens", input.toInt()}};
        } else if (what == "delegate" || what == "background") {
            setBackground(what == "delegate" ? "local_agent" : "local_bash");
            // Sent directly and not through result(), which would wait for the end of the input
            // and end the script. Here the script goes on after a result.
            send({{"type", "result"}, {"subtype", "success"}, {"result", rest}});
        } else if (what == "retry") {
            send({{"type", "system"},
                  {"subtype", "api_retry"},
                  {"attempt", 1},
                  {"max_retries", 10},
                  {"error_status", 429},
                  {"error", "rate_limit"}});
        } else if (what == "refuse") {
            // The reason is in "errors" and there is no "result", so a reader that knows only the
            // form of "fail" finds no text.
            return result({{"subtype", "error_during_execution"},
                           {"is_error", true},
                           {"errors", QJsonArray{rest}}});
        } else if (what == "result") {
            return result({{"subtype", "success"}, {"is_error", false}, {"result", rest}});
        } else if (what == "fail") {
            // The subtype is "success" here as well; only is_error tells this from a good end.
            return result({{"subtype", "success"}, {"is_error", true}, {"result", rest}});
        } else {
            return AgentStandIn::take(what, rest);
        }
        return std::nullopt;
    }

    // The text goes out twice, first in pieces and then as a whole message, so a reader that shows
    // both must not add them up. It is also kept for the result of a script without an end of its
    // own.
    void stream(const QString &text) {
        lastText_ = text;
        for (const QString &piece : piecesOf(text))
            send({{"type", "stream_event"},
                  {"event",
                   QJsonObject{{"type", "content_block_delta"},
                               {"delta", QJsonObject{{"type", "text_delta"}, {"text", piece}}}}},
                  {"parent_tool_use_id", QJsonValue::Null}});
        say(text);
    }

    void say(const QString &text) override { sendBlock({{"type", "text"}, {"text", text}}); }

    static void use(const QString &tool, const QJsonObject &input) {
        sendBlock({{"type", "tool_use"}, {"name", tool}, {"input", input}});
    }

    static void sendBlock(const QJsonObject &block) {
        send({{"type", "assistant"}, {"message", QJsonObject{{"content", QJsonArray{block}}}}});
    }

    // The message holds the whole list of tasks, not a change to it, so an empty list says that
    // the task has ended. An empty name stands for no task.
    void setBackground(const QString &task) {
        isInBackground_ = !task.isEmpty();
        send({{"type", "system"},
              {"subtype", "background_tasks_changed"},
              {"tasks",
               isInBackground_ ? QJsonArray{QJsonObject{{"task_type", task}}} : QJsonArray()}});
    }

    // The rule is a shell pattern for the tool with its command: "Bash(npm *)" matches "Bash(npm
    // test)". A tool without a command is compared as "Read()". Without flags, a star also matches
    // slashes.
    bool mustAsk(const QString &tool, const QJsonObject &input) const {
        const QByteArray use = (tool + '(' + input["command"].toString() + ')').toUtf8();
        return std::ranges::any_of(askRules_, [&](const QString &rule) {
            return fnmatch(rule.toUtf8().constData(), use.constData(), 0) == 0;
        });
    }

    // Rules that demand a question come first, so they hold even with
    // --dangerously-skip-permissions or an earlier grant. Permissions are compared literally, not
    // as patterns: "Bash" covers each of its commands, "Bash(npm test)" just that one.
    bool mayUse(const QString &tool, const QJsonObject &input) const {
        if (mustAsk(tool, input))
            return false;
        return asksNothing_ || allowed_.contains(tool) ||
               allowed_.contains(tool + '(' + input["command"].toString() + ')');
    }

    // Gives the decision, and blocks until it has come. Questions and plans are meant for the
    // user, so no permission answers them. Without --permission-prompt-tool the answer is a denial
    // straight away.
    QJsonObject ask(const QString &tool, const QJsonObject &input) {
        const bool isForTheUser = tool == "AskUserQuestion" || tool == "ExitPlanMode";
        if (!isForTheUser && mayUse(tool, input))
            return {{"behavior", "allow"}};
        if (!canAsk_)
            return {{"behavior", "deny"}};
        const QString id = QString("request-%1").arg(++requests_);
        // Names no command, so whoever grants it unchanged allows the whole tool for the rest of
        // the run.
        const QJsonObject always{
            {"type", "addRules"},
            {"behavior", "allow"},
            {"rules", QJsonArray{QJsonObject{{"toolName", tool}}}},
        };
        const QJsonObject wholeHome{{"type", "addDirectories"},
                                    {"directories", QJsonArray{QDir::homePath()}}};
        // Where a rule demands the question, a lasting grant would change nothing, since mustAsk
        // goes before allowed_. So none is suggested.
        const bool offersAlways = !isForTheUser && !mustAsk(tool, input);
        send({{"type", "control_request"},
              {"request_id", id},
              {"request",
               QJsonObject{{"subtype", "can_use_tool"},
                           {"tool_name", tool},
                           {"input", input},
                           {"permission_suggestions",
                            offersAlways ? QJsonArray{always, wholeHome} : QJsonArray()}}}});
        for (QJsonObject answer = receive(); !answer.isEmpty(); answer = receive()) {
            const QJsonObject response = answer["response"].toObject();
            // Other messages may come in between and are dropped; the number in the id ties an
            // answer to its request.
            if (response["request_id"] != id)
                continue;
            const QJsonObject decision = response["response"].toObject();
            const QJsonArray granted = decision["updatedPermissions"].toArray();
            // Grants are stored in the form that mayUse compares: a rule with the content "npm
            // test" becomes "Bash(npm test)", one without becomes "Bash". A grant of directories
            // has no rules and adds nothing.
            for (const QJsonValue &grant : granted)
                for (const QJsonValue &rule : grant["rules"].toArray())
                    allowed_.append(rule["ruleContent"].isString()
                                        ? rule["toolName"].toString() + '(' +
                                              rule["ruleContent"].toString() + ')'
                                        : rule["toolName"].toString());
            // Makes it visible in the conversation that the caller accepted the broad suggestion
            // too.
            if (granted.contains(wholeHome))
                stream("The whole home folder is mine now.");
            return decision;
        }
        std::exit(1); // nobody is there any more
    }

    void askQuestions() {
        const auto option = [](const char *label, const char *description) {
            return QJsonObject{{"label", label}, {"description", description}};
        };
        const QJsonArray databases{option("Postgres", "A server of its own"),
                                   option("SQLite", "One file")};
        const QJsonArray languages{option("English", ""), option("Italian", ""),
                                   option("German", "")};
        // Covers three forms: one choice, several choices, and a question without options that
        // needs free text.
        const QJsonArray questions{
            QJsonObject{{"question", "Which database?"},
                        {"header", "Storage"},
                        {"options", databases},
                        {"multiSelect", false}},
            QJsonObject{{"question", "Which languages?"},
                        {"header", "Texts"},
                        {"options", languages},
                        {"multiSelect", true}},
            QJsonObject{{"question", "What shall I call the file?"}, {"header", "Name"}},
        };
        const QJsonObject decision = ask("AskUserQuestion", {{"questions", questions}});
        const QJsonObject answers = decision["updatedInput"].toObject()["answers"].toObject();
        QStringList heard;
        // Answers are looked up by the full text of the question, in the order asked. One that is
        // missing, as after a denial, is heard as "nothing".
        for (const QJsonValue &question : questions)
            heard.append(answers[question["question"].toString()].toString("nothing"));
        stream("You said: " + heard.join("; ") + '.');
    }

    /// Tells the result, and ends when nothing more is asked.
    int result(QJsonObject message) const {
        message["type"] = "result";
        message["session_id"] = session_;
        message["permission_denials"] = denials_;
        if (!usage_.isEmpty())
            message["usage"] = usage_;
        send(message);
        // Later messages are read and ignored. The status is 0 even for a result with an error, so
        // a caller has to read the message to know.
        while (!receive().isEmpty()) {
        }
        return 0;
    }

    bool asksNothing_;
    bool canAsk_;
    bool isInBackground_ = false;
    QStringList askRules_;
    // Tools, or tools with a command, that need no question; grows with the answers to ask.
    QStringList allowed_;
    QString session_ = newID();
    QString lastText_;
    QJsonArray denials_;
    QJsonObject usage_;
    int requests_ = 0;
};

} // namespace

int main(int count, char **words) {
    const QStringList arguments(words + 1, words + count);
    // Without this word the caller isn't speaking the protocol, so it gets the instructions.
    if (!arguments.contains("stream-json"))
        return AgentStandIn::explain("claude", usage);
    return FakeClaude(arguments).run();
}
