/*
 * Checks the backends that put a conversation to a command line program, and the reader that sorts
 * such a program's output into answers and problems. Shell scripts installed under the names
 * claude, codex and agy play the programs: they print prepared lines, or hand back their input and
 * arguments so that the call itself can be compared. The helpers run a backend to its end and
 * collect both the result and the pieces heard on the way. An installed script stays until it is
 * replaced or removed, so the tests for a missing program remove it first.
 */
#include <QJsonDocument>
#include <QJsonObject>

#include "brains/online/cli_answer.h"
#include "brains/online/upper_backend.h"
#include "model/providers/cli_brains.h"
#include "testing/run_task.h"
#include "testing/user_programs.h"

using namespace vebo;
using Kind = UpperError::Kind;

namespace {

// Has a picture in both user messages, so a test can tell whether all of them are sent or just the
// last.
const QList<ChatMessage> conversation{{.content = "ciao", .images = {"AA"}},
                                      {ChatMessage::Role::assistant, "salve"},
                                      {.content = "e poi?", .images = {"BB"}}};
// The conversation as the programs get it: one line for each message, with the speaker in front
// and without the pictures.
const QString transcript = "USER: ciao\nVEBO: salve\nUSER: e poi?";

struct Asked {
    UpperResult result;
    QStringList heard;
};

Asked ask(const UpperBackend &backend) {
    Asked asked;
    asked.result = runTask(backend("rules", conversation, 100,
                                   [&](const QString &text) { asked.heard.append(text); }));
    // Empty pieces are dropped, so the tests do not depend on whether a backend reports any.
    asked.heard.removeAll(QString());
    return asked;
}

/// What `claude` says when it prints these lines.
Asked askClaude(const QByteArray &script) {
    UserPrograms::install("claude", script);
    return ask(claudeBackend("opus", Language::english));
}

UpperResult error(Kind kind, const QString &message) {
    return upperFailure(kind, message);
}

} // namespace

TEST(ClaudeBackend, DoesNotWaitForAProgramThatTriesAgainAndAgain) {
    // Builds a shell command that prints one retry event as a single line; the semicolon at its
    // end lets further commands follow.
    const auto retry = [](int attempt, int status) {
        return QString(R"(echo '{"type":"system","subtype":"api_retry","attempt":%1,)"
                       R"("error_status":%2,"error":"no"}';)")
            .arg(attempt)
            .arg(status)
            .toUtf8();
    };
    const QByteArray result = R"(echo '{"type":"result","result":"Hi"}';)";
    // A first retry after status 529 is put up with, and the result that follows counts as usual.
    EXPECT_TRUE(askClaude(retry(1, 529) + result).result);
    // A second attempt is one too many: with a status it is an HTTP error, with status 0 the
    // service counts as silent. A 401 blocks at the first attempt, since trying again cannot mend
    // a refused login.
    const struct {
        int attempt, status;
        Kind kind;
    } cases[] = {{2, 529, Kind::http}, {2, 0, Kind::silent}, {1, 401, Kind::blocked}};
    for (const auto &[attempt, status, kind] : cases) {
        // The script prints no result and stays alive after the event, so the failure has to come
        // from the event itself and not from the program's end.
        const UpperResult end = askClaude(retry(attempt, status) + "sleep 60").result;
        ASSERT_FALSE(end);
        EXPECT_EQ(end.error().kind, kind);
        EXPECT_EQ(end.error().status, status);
    }
}

TEST(ClaudeBackend, HearsAnAnswerOnce) {
    // The three kinds of line carry different texts, "Hi ", "Hi you" and "Hi all", so the expected
    // text shows which of them was used.
    const QByteArray delta =
        R"(echo '{"type":"stream_event","event":{"type":"content_block_delta",)"
        R"("delta":{"type":"text_delta","text":"Hi "}}}';)";
    const QByteArray whole = R"(echo '{"type":"assistant","message":{"content":)"
                             R"([{"type":"text","text":"Hi you"}]}}';)";
    const QByteArray result = R"(echo '{"type":"result","result":"Hi all",)"
                              R"("usage":{"input_tokens":5,"output_tokens":2}}';)";
    // The finest source wins: pieces before whole messages, whole messages before the final
    // result, and the later ones are not heard again. The usage still comes from the result line.
    // An exit code of 1 after a result does not spoil the answer, and pieces without a result line
    // are an answer without usage.
    const struct {
        QByteArray script;
        QStringList heard;
        UpperResult result;
    } cases[] = {
        {delta + delta + whole + result + "exit 1", {"Hi ", "Hi "}, {{"Hi Hi ", {{5, 2}}}}},
        {whole + whole + result, {"Hi you", "Hi you"}, {{"Hi youHi you", {{5, 2}}}}},
        {result, {"Hi all"}, {{"Hi all", {{5, 2}}}}},
        {delta, {"Hi "}, {{"Hi "}}},
    };
    for (const auto &[script, heard, expected] : cases) {
        const Asked asked = askClaude(script);
        EXPECT_EQ(asked.heard, heard) << script.constData();
        EXPECT_TRUE(asked.result == expected) << script.constData();
    }
}

TEST(ClaudeBackend, SaysWhyThereIsNoAnswer) {
    // The reason is taken from the best source there is: the text of the error result, then a
    // general message when that result has none. Without a result line it is what the program
    // wrote to its error output, or else its exit code. Ending well without a word is a failure
    // too.
    const struct {
        QByteArray script;
        UpperResult result;
    } cases[] = {
        {R"(echo '{"type":"result","is_error":true,"result":"Invalid API key"}')",
         error(Kind::blocked, "Invalid API key")},
        {R"(echo '{"type":"result","subtype":"error_max_turns"}')",
         error(Kind::failed, "Claude error")},
        {"exit 0", error(Kind::failed, "claude exited 0")},
        {"echo 'no disk' >&2; exit 3", error(Kind::failed, "no disk")},
    };
    for (const auto &[script, expected] : cases)
        EXPECT_TRUE(askClaude(script).result == expected) << script.constData();
    UserPrograms::remove("claude");
    EXPECT_TRUE(ask(claudeBackend("opus", Language::english)).result ==
                error(Kind::blocked, "Claude Code non è installato"));
}

TEST(ClaudeBackend, GivesTheWholeConversationAndTheLastPictures) {
    // Saves the standard input, then writes each argument in angle brackets so that empty ones
    // show as <>. An argument that starts with a slash is taken for a file and replaced by its
    // mode and contents, because its path is not known beforehand. The raw string needs its own
    // delimiter, since the script contains a bracket followed by a quote.
    askClaude(R"sh(cat > ~/input; for word; do
        case $word in /*) word="$(stat -c %a "$word") $(cat "$word")";; esac; echo "<$word>"
        done > ~/arguments)sh");
    const QJsonDocument input = QJsonDocument::fromJson(UserPrograms::read("input"));
    // Both sides are parsed, so spaces and the order of keys do not matter. Of the two pictures
    // only BB, from the last message, is sent.
    EXPECT_EQ(input, QJsonDocument::fromJson(
                         R"({"type": "user", "message": {"role": "user", "content": [
                             {"type": "image", "source": {"type": "base64",
                              "media_type": "image/jpeg", "data": "BB"}},
                             {"type": "text", "text": "USER: ciao\nVEBO: salve\nUSER: e poi?"}]}})"));
    // The system prompt is not on the command line but in a file with mode 600, which its owner
    // alone can read. That file must exist for as long as the program runs.
    EXPECT_EQ(UserPrograms::read("arguments").replace('\n', ' '),
              "<-p> <--input-format> <stream-json> <--output-format> <stream-json> <--verbose> "
              "<--include-partial-messages> <--no-session-persistence> <--strict-mcp-config> "
              "<--max-turns> <1> <--model> <opus> <--tools> <> <--setting-sources> <> "
              "<--system-prompt-file> <600 rules> ");
}

TEST(CodexBackend, AnswersInOnePiece) {
    // Skips to the option -o and copies the input into the file named after it, so the answer that
    // comes back is the very prompt that was sent.
    UserPrograms::install("codex", R"(
        while [ "$1" != -o ]; do shift; done; cat > "$2")");
    const Asked asked = ask(codexBackend("gpt", "low", Language::english));
    EXPECT_EQ(asked.heard, QStringList("rules\n\n" + transcript + "\nVEBO:"));
    EXPECT_TRUE(asked.result == UpperResult({asked.heard[0]}));
    // The program ends well but writes no answer file, which must count as a failure whatever the
    // exit code says.
    UserPrograms::install("codex", "exit 0");
    EXPECT_TRUE(ask(codexBackend("gpt", "low", Language::english)).result ==
                error(Kind::failed, "codex exec failed"));
    UserPrograms::remove("codex");
    EXPECT_TRUE(ask(codexBackend("gpt", "low", Language::english)).result ==
                error(Kind::blocked, "Codex non è installato"));
}

TEST(CLIBrainBackend, ReadsWhatTheProgramPrints) {
    // The test counts on the first spec being the one whose program is called agy.
    const CLIBrainSpec &spec = CLIBrains::all().first();
    // Text on the error output is an answer if the program ends well, and the reason for the
    // failure if it does not. Problems are found in the words, whatever their case: "Quota"
    // becomes a 429 with an hour's rest even though the program exited with 0.
    const struct {
        QByteArray script;
        UpperResult result;
    } cases[] = {
        {R"(echo '{"response": "Hi"}')", {{"Hi"}}},
        {"echo Hi >&2", {{"Hi"}}},
        {"echo 'Please Sign In' >&2; exit 1",
         error(Kind::blocked, "Antigravity (Google): sign in again")},
        {"echo Quota",
         std::unexpected(UpperError{Kind::http, "Antigravity (Google) quota", 429, 1h})},
        {"echo 'no such model' >&2; exit 1", error(Kind::failed, "no such model")},
        {"exit 0", error(Kind::failed, "agy failed")},
        {"stat -c %a .", {{"700"}}}, // it takes settings from its folder, which is the user's own
    };
    for (const auto &[script, expected] : cases) {
        UserPrograms::install("agy", script);
        EXPECT_TRUE(ask(cliBackend(spec, "m", Language::english)).result == expected)
            << script.constData();
    }
    // The prompt is the second argument and has line breaks, so it is printed last and in quotes.
    // The list ends at $9, so the value that follows --print-timeout is not compared.
    UserPrograms::install("agy", "echo $1 $3 $4 $5 $6 $7 $8 $9; echo \"$2\"");
    EXPECT_TRUE(ask(cliBackend(spec, "m", Language::english)).result ==
                UpperResult({"-p --output-format json --model m --effort low --print-timeout\nrules"
                             "\n\n" +
                             transcript + "\nVEBO:"}));
    UserPrograms::remove("agy");
    EXPECT_TRUE(ask(cliBackend(spec, "m", Language::italian)).result ==
                error(Kind::blocked, "Antigravity (Google) non è installato"));
}

TEST(CLIBrainBackend, SurvivesAPromptThatNoProgramCanTake) {
    UserPrograms::install("agy", "echo Hi");
    const UpperBackend backend = cliBackend(CLIBrains::all().first(), "m", Language::english);
    // Linux takes at most 128 KiB in a single argument, so with 200,000 characters the program
    // cannot even be started. That must come back as an ordinary failure.
    const UpperResult result =
        runTask(backend(QString(200'000, 'x'), {}, 100, [](const QString &) {}));
    EXPECT_EQ(result.error().kind, Kind::failed);
}

TEST(CLIAnswer, TellsAnswersFromProblems) {
    using Answer = CLIAnswer::Kind;
    const CLIBrainSpec &json = CLIBrains::all().first();
    // Without an answer key the output is not searched for a field: the last case gets its JSON
    // back as plain text.
    CLIBrainSpec plain = json;
    plain.jsonAnswerKey.clear();
    const struct {
        QString output;
        // Only a reference, so both specs have to outlive the table.
        const CLIBrainSpec &spec;
        // Words such as "rate limit" inside a good answer are no problem; they count in the error
        // field. If that names both a limit and a missing login, the login wins. A response that
        // is not a string, such as 3, is no answer, while JSON that is not an object, such as [1],
        // is kept as text.
        CLIAnswer answer;
    } cases[] = {
        {" \n", json, {}},
        {" Hi\n", json, {Answer::answered, "Hi"}},
        {"[1]", json, {Answer::answered, "[1]"}},
        {R"({"response": "rate limit? No.", "status": "success"})",
         json,
         {Answer::answered, "rate limit? No."}},
        {R"({"response": "Hi", "status": "error"})", json, {}},
        {R"({"response": "", "error": "RATE LIMIT; not signed in"})", json, {Answer::signedOut}},
        {R"({"response": 3, "error": "Resource exhausted"})", json, {Answer::limitReached}},
        {R"({"response": "Hi"})", plain, {Answer::answered, R"({"response": "Hi"})"}},
    };
    for (const auto &[output, spec, answer] : cases)
        EXPECT_EQ(CLIAnswer::read(output, spec), answer) << qPrintable(output);
}
