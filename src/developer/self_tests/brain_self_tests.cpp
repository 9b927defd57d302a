/*
 * Puts requests to the brains and reports which one answers, how fast and with what. One test
 * follows a request through the rules, the local model and the online chain; one asks each online
 * target for a single word; one scores the local model against the benchmark. All three pause
 * before their first question, and they time answers with the clock's uptime. The actions that
 * come back are only written down as text.
 */
#include "developer/self_tests/self_tests.h"

#include "assistant/assistant.h"
#include "base/characters.h"
#include "brains/brain_prompt.h"
#include "brains/lane_picker.h"
#include "brains/online/brain_rows.h"
#include "brains/tools/brain_benchmark.h"
#include "brains/tools/brain_tools.h"
#include "developer/self_tests/debug_text.h"
#include "developer/self_tests/report.h"
#include "language/coding_signal.h"
#include "language/intent_parser.h"
#include "model/settings.h"
#include "model/state/brains_state.h"

namespace vebo::SelfTests {

/// "http 429", "timeout". A provider's own words are left out, since they may repeat the key.
static QString describe(const UpperError &error) {
    // Only an HTTP failure is cut down to its number, so 429 gives "http 429". Other kinds keep
    // their message, if they have one.
    if (error.kind == UpperError::Kind::http)
        return QString("http %1").arg(error.status);
    return enumName(error.kind) + (error.message.isEmpty() ? "" : ": " + error.message);
}

/// As the brain has written them.
static QString callsOf(const TurnResult &result) {
    return textsOf(result.actions, &BrainAction::call).join(", ");
}

// Counts from uptime rather than the time of day, so `start` must come from the same clock's
// uptime().
static QString timeSince(const Clock &clock, milliseconds start) {
    return QString("%1 ms").arg((clock.uptime() - start).count());
}

// Tries the local model first if the request looks easy, and goes on to the online chain only when
// that gives no result. The text returned tells which of the two ways was taken.
static Task<QString> wayThroughBrains(Assistant &assistant, QString request) {
    const Clock &clock = assistant.services().clock;
    Brains &brains = assistant.services().brains;
    const BrainContext &context = assistant.conversation().context;
    milliseconds start = clock.uptime();
    const bool mightBeEasy = LanePicker::mightBeEasy(request);
    if (mightBeEasy)
        if (const auto result = co_await brains.local.easyTurn(request, context.situation()))
            co_return QString("  qwen easy: [%1] in %2")
                .arg(callsOf(*result), timeSince(clock, start));

    ChainRunner &runner = brains.upper.runner();
    const Lane lane = LanePicker::lane(request, CodingSignal::isCoding(request));
    const QStringList chain = textsOf(runner.chain(lane, Privacy::anybody), &BrainTarget::key);
    // "escalate" means that the local model was tried and gave no result, "skipped" that it was
    // never asked. The time is therefore what the local attempt cost before the chain's turn.
    const QString way = QString("  qwen: %1 (%2) → lane %3: %4")
                            .arg(mightBeEasy ? "escalate" : "skipped", timeSince(clock, start),
                                 laneName(lane), chain.join(" → "));

    // Starts the count again, so that the second time leaves out the local attempt.
    start = clock.uptime();
    const Language language = userLanguage();
    // The tools are described in the system prompt's text, and the situation stands before the
    // request in the one user message. No earlier messages are sent.
    const auto answer = co_await runner.run(
        {.lane = lane,
         .system = BrainPrompt::withToolsInText(language, BrainTools::definitions(language), {},
                                                brains.projects()),
         .messages = {{ChatMessage::Role::user, context.situation().whole + "\n\n" + request}},
         .maxTokens = 700});
    // lastServed() may hold nothing, so it is checked before its key is read. A chain that fails
    // is written as "nil".
    co_return QString("%1\n  %2 in %3: %4")
        .arg(way, runner.lastServed() ? runner.lastServed()->key() : "none",
             timeSince(clock, start), answer ? answer->text : "nil");
}

// Asks one target directly, not through the chain, so that another can't answer in its place.
static Task<QString> answerOf(Services &services, BrainTarget target) {
    Clock &clock = services.clock;
    const milliseconds start = clock.uptime();
    const UpperBackend backend = services.brains.upper.runner().backend(target);
    if (!backend)
        co_return "no back end";
    const auto inTime = co_await withTimeLimit( // a back end has none of its own
        clock, 60s,
        backend("Reply with one word.", {{ChatMessage::Role::user, "Say ok"}}, 10,
                [](const QString &) {}));
    // No value here means that the 60 seconds ran out. That becomes an error of the kind `silent`,
    // so the lines below have one sort of failure to describe.
    const UpperResult reply = inTime.value_or(upperFailure(UpperError::Kind::silent, {}));
    co_return reply
        ? QString("ok “%1” %2").arg(firstCharacters(reply->text, 20), timeSince(clock, start))
        : describe(reply.error());
}

// Takes several requests divided by "|"; empty ones are dropped, so "a||b" asks two. Only those
// that the rules parse as Ask go on to the brains.
Task<> routes(Assistant &assistant, QString requests, QString folder) {
    co_await assistant.services().clock.pause(8s);
    QStringList report{"mode: " + enumName(Settings::shared().brainMode()), ""};
    for (const QString &request : requests.split('|', Qt::SkipEmptyParts)) {
        const Intent intent = IntentParser::parse(request);
        report += "• " + request + "\n  rules: " + debugText(intent);
        if (std::holds_alternative<intent::Ask>(intent))
            report += co_await wayThroughBrains(assistant, request);
        // Writes the whole report again after each request, so a run that is broken off keeps the
        // answers it had.
        writeReport(report.join('\n'), folder + "/route-test.txt");
    }
}

Task<> providers(Assistant &assistant, QString, QString folder) {
    Services &services = assistant.services();
    Brains &brains = services.brains;
    co_await services.clock.pause(4s);
    // The statuses are read just below, so the refresh has to be finished first.
    co_await brains.health().refresh();
    QStringList report = BrainRows::healthLines(brains.health().statuses());
    for (const Lane lane : {Lane::quick, Lane::vision, Lane::think, Lane::longText}) {
        // The chain is asked for anew in each lane, so a target that stands in two lanes is tried
        // and listed twice.
        for (const BrainTarget &target : brains.upper.runner().chain(lane, Privacy::anybody)) {
            if (target.kind == BrainTarget::Kind::local)
                continue;
            const QString answer = co_await answerOf(services, target);
            report += QString("%1 %2: %3").arg(laneName(lane), target.key(), answer);
            writeReport(report.join('\n'), folder + "/provider-test.txt");
        }
    }
}

Task<> localBrain(Assistant &assistant, QString, QString folder) {
    Services &services = assistant.services();
    Clock &clock = services.clock;
    const BrainContext &context = assistant.conversation().context;
    LocalBrain &brain = services.brains.local;
    co_await clock.pause(4s);
    // Looks up to 40 times, half a second apart, which makes 20 seconds at most. The test then
    // goes on even if the model is still starting.
    for (int look = 0; look < 40 && brain.status().state == LocalBrainStatus::State::starting;
         ++look)
        co_await clock.pause(500ms);
    // Allows a slow first answer during the benchmark. The old limit is kept here and has to be
    // put back at the end, since the brain is the one the assistant uses.
    const milliseconds usualLimit = std::exchange(brain.firstOutputLimit, 60s);

    QStringList report{"brain: " + services.model.brains().brainStatus(), ""};
    const QList<BrainBenchmark::Case> cases = BrainBenchmark::cases();
    int score = 0;
    for (const BrainBenchmark::Case &test : cases) {
        const milliseconds start = clock.uptime();
        QStringList said;
        const auto result =
            co_await brain.turn(test.utterance, services.brains.projects(), context.situation(),
                                [&said](const QString &sentence) { said += sentence; });
        // A failed turn counts as one without actions. It is still judged, so the score is out of
        // all cases.
        const QList<BrainAction> actions = result ? result->actions : QList<BrainAction>();
        const bool hasPassed = BrainBenchmark::passed(test, actions, !said.isEmpty());
        score += hasPassed;
        report +=
            QString("%1 [%2] %3  → expected %4\n  says:    %5\n  actions: %6\n")
                .arg(hasPassed ? "PASS" : "FAIL", timeSince(clock, start), test.utterance,
                     test.expected, said.join(" | "), result ? callsOf(*result) : "nil (fallback)");
        // Records one "ok" for each action, as if it had been carried out.
        for (qsizetype count = 0; count < actions.size(); ++count)
            brain.record("ok"); // the next request may go on from this one
    }
    // The score is known only now, but goes in as the second line, right under the brain's status.
    report.insert(1, QString("score: %1/%2").arg(score).arg(cases.size()));
    // The cases have gone through the assistant's own brain, so their conversation is cleared away
    // before real use goes on.
    brain.forgetConversation();
    brain.firstOutputLimit = usualLimit;
    writeReport(report.join('\n'), folder + "/brain-test.txt");
}

} // namespace vebo::SelfTests
