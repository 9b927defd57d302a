// Stands for the `codex` program, as `codex app-server` and as `codex exec --json`.

#include <cstdio>
#include <cstdlib>

#include <QDir>
#include <QJsonArray>

#include "developer/stand_ins/agent_stand_in.h"

namespace {

// Plays scripted turns in two protocols. FakeCodex handles the steps both have and counts tokens,
// and leaves the form of each message to its subclasses. FakeExec does a single turn and ends;
// FakeAppServer answers requests until its input ends, and plays a script for a turn that starts.
// A step goes to the subclass first and is passed down when it isn't known there. The thread's id
// and totals must be set before a turn, since messages carry them.
const char usage[] =
    R"(  text TEXT            an answer; from the app server it streams in odd pieces
  run COMMAND          runs a command without asking
  retry TEXT           an error after which it tries again
  usage INPUT OUTPUT   tokens used; a resumed thread has used 1000 and 100 before
  refuse               fails for its model, unless another one was chosen
  fail TEXT            ends with an error of its server

The app server also has:
  ask COMMAND          asks first, and says the decision
  edit FILE LINES      asks to add that many lines to a file, and says the decision
  question             asks two questions and waits, then says the answers
  async                asks in a message and goes on; says the text of a further turn
  subagent             lets a sub-agent talk and end, in a thread of its own
  interrupt            ends as interrupted

With FAKE_CODEX_NO_SERVER set, the app server dies at once.
)";

const char story[] = R"(text I'll look at the **tests** first.
run npm test
write notes.txt fixed by the stand-in
usage 1200 300
text The tests pass again.)";

/// The steps that both ways of running it have.
class FakeCodex : public AgentStandIn {
protected:
    FakeCodex()
        : AgentStandIn("codex", story) {}

    virtual void startCommand(const QString &command) = 0;
    virtual void tellRetry(const QString &message) = 0;
    // Does nothing by default, for a protocol that gives the totals when the turn ends.
    virtual void tellUsage(int /*lastInput*/, int /*lastOutput*/) {}
    virtual void fail(const QString &message) = 0;

    // A status stops the script, and just "fail" gives one here, directly or through "refuse".
    ExitStatus take(const QString &what, const QString &rest) override {
        if (what == "text") {
            say(rest);
        } else if (what == "run") {
            startCommand(inShell(rest));
        } else if (what == "retry") {
            tellRetry(rest);
        } else if (what == "usage") {
            const int input = rest.section(' ', 0, 0).toInt();
            const int output = rest.section(' ', 1).toInt();
            // After a resume, "usage 1200 300" makes the totals 2200 and 400, while the step's own
            // numbers are passed on as the last use.
            totalInput += input;
            totalOutput += output;
            tellUsage(input, output);
        } else if (what == "refuse") {
            // With another model chosen the step does nothing and the script goes on, so the same
            // script can fail first and succeed on a second try.
            if (!hasOtherModel)
                return take("fail", "The 'x' model is not supported when using Codex with a "
                                    "ChatGPT account.");
        } else if (what == "fail") {
            // The message is itself JSON in a string, so a reader has to parse it once more to
            // reach the text.
            fail(QString(R"({"error": {"code": "400", "message": "%1"}})").arg(rest));
            return 1;
        } else {
            return AgentStandIn::take(what, rest);
        }
        return std::nullopt;
    }

    // Starts from tokens used earlier, so that a reader who takes a total for the use of one turn
    // gets a visibly wrong number.
    void resume(const QString &id) {
        thread = id;
        totalInput = 1000;
        totalOutput = 100;
    }

    // Closes the quotes around each single quote and puts it in double ones: echo 'a' becomes
    // /usr/bin/bash -lc 'echo '"'"'a'"'"''. The copy is changed in place.
    static QString inShell(QString command) {
        return "/usr/bin/bash -lc '" + command.replace("'", R"('"'"')") + "'";
    }

    QString thread = newID();
    bool hasOtherModel = false;
    int totalInput = 0, totalOutput = 0; ///< the whole thread's tokens
};

// Does one turn whose prompt is the last argument, or the whole input when that is "-". Its
// messages carry no ids of turns or items, and texts come whole.
class FakeExec : public FakeCodex {
public:
    int run(const QStringList &arguments) {
        hasOtherModel = arguments.contains("--ignore-user-config");
        // The id stands just before the prompt, as in "resume ID -".
        if (arguments.contains("resume"))
            resume(arguments.value(arguments.size() - 2));
        send({{"type", "thread.started"}, {"thread_id", thread}});
        send({{"type", "turn.started"}});
        // A failed turn has already sent turn.failed, so it leaves here without turn.completed.
        if (const ExitStatus status =
                play(arguments.last() == "-" ? wholeInput() : arguments.last()))
            return *status;
        // These are the totals of the thread: a resumed one without a usage step reports 1000 and
        // 100.
        send(
            {{"type", "turn.completed"},
             {"usage", QJsonObject{{"input_tokens", totalInput}, {"output_tokens", totalOutput}}}});
        return 0;
    }

private:
    void say(const QString &text) override {
        send({{"type", "item.completed"},
              {"item", QJsonObject{{"type", "agent_message"}, {"text", text}}}});
    }
    void startCommand(const QString &command) override {
        // Both messages follow at once, as nothing is really run.
        for (const char *type : {"item.started", "item.completed"})
            send({{"type", type},
                  {"item", QJsonObject{{"type", "command_execution"}, {"command", command}}}});
    }
    void tellRetry(const QString &message) override {
        send({{"type", "error"}, {"message", message}});
    }
    void fail(const QString &message) override {
        send({{"type", "turn.failed"}, {"error", QJsonObject{{"message", message}}}});
    }
};

// Serves one request after another in a single process, so thread, turn and totals last between
// them. While a turn plays, no other request is served: a step that waits for an answer reads the
// input itself.
class FakeAppServer : public FakeCodex {
public:
    int run() {
        for (QJsonObject request = receive(); !request.isEmpty(); request = receive())
            if (const ExitStatus status = serve(request))
                return *status;
        return 0;
    }

private:
    // A status ends the server. Methods not known here get no reply and change nothing.
    ExitStatus serve(const QJsonObject &request) {
        const QString method = request["method"].toString();
        const QJsonValue parameters = request["params"];
        // Repeats the request's id, by which the caller finds the reply to its request.
        const auto reply = [&](const QJsonObject &result) {
            send({{"id", request["id"]}, {"result", result}});
        };
        if (method == "initialize") {
            reply({{"platformOs", "linux"}});
        } else if (method == "model/list") {
            reply({{"data", QJsonArray{QJsonObject{{"id", "small"}},
                                       QJsonObject{{"id", "usual"}, {"isDefault", true}}}}});
        } else if (method == "thread/start" || method == "thread/resume") {
            hasOtherModel = parameters["model"].isString();
            // One server may open several threads, so the state of the last is cleared first. A
            // resume then replaces the new id and the zero totals, which is why it comes after.
            thread = newID();
            totalInput = totalOutput = 0;
            if (method == "thread/resume")
                resume(parameters["threadId"].toString());
            // Steps that touch files then work in the thread's folder. If it can't be entered, the
            // server ends with status 1 and sends no reply.
            if (!QDir::setCurrent(parameters["cwd"].toString()))
                return 1;
            reply({{"thread", QJsonObject{{"id", thread}}}});
        } else if (method == "turn/start") {
            // On a resumed thread, before any turn has completed here, this reports 200 and 20 as
            // last and 1000 and 100 as total. It has to come before the new id, so that it carries
            // the older turn's.
            if (totalInput > 0 && completedTurn_.isEmpty())
                tellUsage(200, 20); // that of the turn before
            turn_ = newID();
            // The reply goes out before the work, so the caller knows the turn's id when messages
            // about it arrive.
            reply({{"turn", QJsonObject{{"id", turn_}}}});
            return work(parameters["input"][0]["text"].toString());
        }
        return std::nullopt;
    }

    // Plays a turn, or says the prompt back when the turn before asked in a message. The flag is
    // cleared in the same step, so one question takes one answer.
    ExitStatus work(const QString &prompt) {
        ExitStatus status;
        if (std::exchange(hasAsked_, false))
            say("You said: " + prompt);
        else
            status = play(prompt);
        // A step that completed its turn, such as "fail" or "interrupt", stops the script but not
        // the server. A status without a completed turn ends the server too.
        if (status && turn_ != completedTurn_)
            return status;
        if (!status)
            complete({{"status", "completed"}});
        return std::nullopt;
    }

    ExitStatus take(const QString &what, const QString &rest) override {
        if (what == "ask") {
            // The command is announced before the question, and both carry the same wrapped text.
            startCommand(inShell(rest));
            approve("commandExecution", {{"command", inShell(rest)}, {"reason", "May I?"}});
        } else if (what == "edit") {
            edit(rest.section(' ', 0, 0), rest.section(' ', 1).toInt());
        } else if (what == "question") {
            askQuestions();
        } else if (what == "async") {
            // The question is part of a finished message, so nothing waits here and the turn can
            // complete. The answer comes as the prompt of the next one.
            const QJsonObject question{{"title", "Which colour?"},
                                       {"options", QJsonArray{"Red", "Blue"}}};
            notify("item/completed", {{"item", QJsonObject{{"type", "agentMessage"},
                                                           {"text", "Which colour?"},
                                                           {"delivery", "async"},
                                                           {"questions", QJsonArray{question}}}}});
            hasAsked_ = true;
        } else if (what == "subagent") {
            // A second object has its own thread, turn and totals, so its messages differ by
            // thread id and its completed turn leaves this one open.
            FakeAppServer other;
            other.turn_ = newID();
            (void)other.work("{text I am the sub-agent.; usage 5 5}");
        } else if (what == "interrupt") {
            // Completes the turn itself; the status then merely stops the script.
            complete({{"status", "interrupted"}});
            return 0;
        } else {
            return FakeCodex::take(what, rest);
        }
        return std::nullopt;
    }

    // Adds the current thread and turn, so a message sent before turn_ changes still belongs to
    // the old turn.
    void notify(const QString &method, QJsonObject parameters) const {
        parameters["threadId"] = thread;
        parameters["turnId"] = turn_;
        send({{"method", method}, {"params", parameters}});
    }

    /// Waits for the answer.
    QJsonObject ask(const QString &method, QJsonObject parameters) {
        // Counts from 0 independently of the caller's own ids, so the two may coincide. The check
        // for "result" below keeps a request with the same id from passing as the answer.
        const int id = requests_++;
        parameters["threadId"] = thread;
        send({{"method", method}, {"id", id}, {"params", parameters}});
        // Whatever else arrives during the wait is dropped, and an answer without a result doesn't
        // end it.
        for (QJsonObject answer = receive(); !answer.isEmpty(); answer = receive())
            if (answer["id"] == id && answer.contains("result"))
                return answer["result"].toObject();
        std::exit(1); // nobody is there any more
    }

    // Only says the decision: neither the command nor the edit is carried out.
    void approve(const QString &item, const QJsonObject &parameters) {
        say(ask("item/" + item + "/requestApproval", parameters).value("decision").toString());
    }

    void edit(const QString &file, int lines) {
        // For 3 lines the diff is "+a" three times, joined by line feeds with none at the end.
        const QJsonObject change{{"path", file}, {"diff", QStringList(lines, "+a").join('\n')}};
        const QString id = newID();
        // Has to go first: the request for approval names just the item's id, and the caller finds
        // the changes by it.
        notify("item/started", {{"item", QJsonObject{{"type", "fileChange"},
                                                     {"id", id},
                                                     {"changes", QJsonArray{change}}}}});
        approve("fileChange", {{"itemId", id}});
    }

    void askQuestions() {
        const QJsonArray colours{QJsonObject{{"label", "Red"}}, QJsonObject{{"label", "Blue"}}};
        const QJsonArray questions{
            QJsonObject{{"id", "colour"}, {"question", "Which colour?"}, {"options", colours}},
            QJsonObject{{"id", "name"}, {"question", "What shall I call it?"}}};
        // Answers are found by the question's id, and each is a list of which the first entry is
        // said. A missing one is heard as "nothing".
        const QJsonValue answers =
            ask("item/tool/requestUserInput", {{"questions", questions}}).value("answers");
        say("You said: " + answers["colour"]["answers"][0].toString("nothing") + "; " +
            answers["name"]["answers"][0].toString("nothing"));
    }

    void complete(QJsonObject turn) {
        // Marks the turn as done, by which work knows not to complete it again.
        turn["id"] = completedTurn_ = turn_;
        notify("turn/completed", {{"turn", turn}});
    }

    void say(const QString &text) override {
        // The pieces come first and the whole text after them, so a reader must replace what it
        // gathered, not add to it.
        for (const QString &piece : piecesOf(text))
            notify("item/agentMessage/delta", {{"delta", piece}});
        notify("item/completed", {{"item", QJsonObject{{"type", "agentMessage"}, {"text", text}}}});
    }
    void startCommand(const QString &command) override {
        // No message of completion follows, so the command stays open for the reader.
        notify("item/started",
               {{"item", QJsonObject{{"type", "commandExecution"}, {"command", command}}}});
    }
    void tellRetry(const QString &message) override {
        // The turn goes on after this error, and willRetry tells it from a final one.
        notify("error", {{"error", QJsonObject{{"message", message}}}, {"willRetry", true}});
    }
    void tellUsage(int lastInput, int lastOutput) override {
        const QJsonObject total{{"inputTokens", totalInput}, {"outputTokens", totalOutput}};
        const QJsonObject last{{"inputTokens", lastInput}, {"outputTokens", lastOutput}};
        notify("thread/tokenUsage/updated",
               {{"tokenUsage", QJsonObject{{"total", total}, {"last", last}}}});
    }
    void fail(const QString &message) override {
        // A failure completes the turn, so the server stays and can take another.
        complete({{"status", "failed"}, {"error", QJsonObject{{"message", message}}}});
    }

    // Stands in the usage message that may come before the first turn of this process.
    QString turn_ = "an earlier one";
    QString completedTurn_;
    bool hasAsked_ = false; ///< in a message, so that the next turn brings the answer
    int requests_ = 0;
};

} // namespace

int main(int count, char **words) {
    const QStringList arguments(words + 1, words + count);
    // The answer goes to standard error, so a caller that reads just standard output sees nothing
    // but the status 0.
    if (arguments == QStringList{"login", "status"})
        return std::fputs("Logged in using ChatGPT\n", stderr), 0;
    // Needs this to be the sole argument. The variable is checked before anything is read, so the
    // caller gets no reply at all, just status 2.
    if (arguments == QStringList{"app-server"})
        return qEnvironmentVariableIsSet("FAKE_CODEX_NO_SERVER") ? 2 : FakeAppServer().run();
    if (arguments.contains("--json"))
        return FakeExec().run(arguments);
    return AgentStandIn::explain("codex", usage);
}
