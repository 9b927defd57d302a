/*
 * Answers the user's turns with the local model. easyTurn() is a quick attempt that is accepted
 * only when the model gives nothing but easy, known tool calls; turn() goes the full way, and
 * askModel() gives a failed round at most one more try. Both easyTurn() and askModel() end in
 * round(), which talks to the server one round at a time and notes in shared members why it
 * failed. An empty result means that this brain has no answer to give.
 */
#include "base/log.h"
#include "brains/answer_stream.h"
#include "brains/brain_prompt.h"
#include "brains/local/local_brain.h"
#include "brains/tools/brain_tools.h"

namespace vebo {

namespace {

using Role = ChatMessage::Role;

// easyTurn() applies it twice, to the loading and then to the first output, so these two may take
// nearly 8 s together. The wait for a place among the rounds isn't counted.
constexpr milliseconds easyLimit = 4s;

double seconds(milliseconds time) {
    return double(time.count()) / 1000;
}

} // namespace

Task<std::optional<TurnResult>> LocalBrain::easyTurn(QString text, Situation live) {
    const auto isLoaded = co_await withTimeLimit(clock_, easyLimit, loaded());
    if (!isLoaded.value_or(false) || !takesTools())
        co_return std::nullopt;
    // Without a sentence handler nothing is spoken, so the attempt can still be dropped unnoticed.
    const auto answer = co_await round(
        {{Role::system, BrainPrompt::dispatcher(userLanguage())}, message(text, live)},
        BrainTools::easyDefinitions(userLanguage()), easyLimit, {});
    const auto isEasy = [](const ToolCall &call) { return BrainTools::isEasy(call.name); };
    if (!answer || answer->calls.isEmpty() || !std::ranges::all_of(answer->calls, isEasy))
        co_return std::nullopt;
    const QList<BrainAction> actions = BrainTools::actions(answer->calls, clock_.now(), text);
    // Another brain may understand what this one got wrong.
    if (std::ranges::any_of(actions, &BrainAction::isUnknown))
        co_return std::nullopt;
    // The history is touched only once the calls are accepted; a turn given up above leaves no
    // trace in it.
    begin({Role::user, text}, Privacy::thisComputer);
    history_.assistant({}, answer->calls);
    co_return TurnResult{{}, actions};
}

Task<std::optional<TurnResult>> LocalBrain::turn(QString text, QString projects, Situation live,
                                                 SentenceHandler onSentence) {
    if (!co_await loaded())
        co_return std::nullopt;
    lastProjects_ = projects;
    history_.clearIfOver(clock_.now());
    co_return co_await answer(text, live, Privacy::thisComputer, onSentence);
}

Task<std::optional<ModelAnswer>> LocalBrain::askModel(QList<ChatMessage> messages,
                                                      QList<QJsonObject> tools, Privacy,
                                                      SentenceHandler onSentence) {
    const auto ask = [&] {
        return round(QList<ChatMessage>{{Role::system, systemPrompt()}} + messages,
                     takesTools() ? tools : QList<QJsonObject>(), firstOutputLimit, onSentence);
    };
    // Taken before the first attempt, because round() may learn from the server's refusal that
    // this model takes no tools. The second attempt then goes without them and needs no revive().
    // An answer broken off after the user heard a part of it isn't empty, so it is never asked for
    // again and nothing is said twice.
    const bool hadTools = takesTools();
    auto answer = co_await ask();
    if (!answer && (hadTools != takesTools() || co_await revive()))
        answer = co_await ask();
    co_return answer;
}

Task<std::optional<ModelAnswer>> LocalBrain::round(QList<ChatMessage> messages,
                                                   QList<QJsonObject> tools, milliseconds limit,
                                                   SentenceHandler onSentence) {
    const TaskQueue::Place place(rounds_);
    co_await place.first();
    // Asked only after the wait, during which an earlier round may have changed the state.
    if (!isReady())
        co_return std::nullopt;

    const milliseconds start = clock_.uptime();
    OllamaAnswer answer = chat(messages, tools);
    // The limit covers the first output alone; the later pieces are awaited without it.
    const auto first = co_await withTimeLimit(clock_, limit, answer.next());
    if (!first) {
        qCWarning(brainLog) << "local brain failed: no output within" << seconds(limit) << "s";
        lastFailure_ = Failure::tooSlow;
        noteTimeOut();
        co_return std::nullopt;
    }
    if (answer.refusesTools())
        modelWithoutTools_ = status_.model;
    isServerGone_ = !*first && first->error().code == Error::Code::unavailable;
    // Set before it is known how the round ends, so it means something only after a round without
    // an answer.
    lastFailure_ = answer.lacksMemory() ? Failure::lacksMemory : Failure::noAnswer;
    const milliseconds firstOutputAt = clock_.uptime();

    const QString read = textsOf(messages);
    AnswerStream stream(read);
    QList<ToolCall> calls;
    const auto say = [&](const QStringList &sentences) -> Task<> {
        for (const QString &sentence : onSentence ? sentences : QStringList()) {
            onSentence(sentence);
            co_await Checkpoint();
        }
    };
    const auto isHeard = [&] { return onSentence && !stream.spoken().isEmpty(); };
    // A chunk has three forms: an error enters the loop and leaves the method there, a piece is
    // worked on, and an empty one is the regular end.
    for (auto chunk = *first; !chunk || *chunk; chunk = co_await answer.next()) {
        if (!chunk) {
            qCWarning(brainLog) << "local brain failed:" << chunk.error().detail;
            if (!isHeard())
                co_return std::nullopt;
            co_return ModelAnswer{.words = stream.spoken(), .end = AnswerEnd::brokenOff};
        }
        calls += (*chunk)->calls;
        co_await say(stream.feed((*chunk)->text));
    }
    // A cut-off answer that nobody has heard needs 200 characters to be worth keeping: 150 give
    // nothing, 200 go on.
    if (answer.isCutOff() && !isHeard() && stream.text().size() < ModelAnswer::shortestPart)
        co_return std::nullopt;
    co_await say(stream.end(!calls.isEmpty()));
    ModelAnswer given = understood(stream.text(), calls, read);
    given.end = answer.isCutOff() ? AnswerEnd::tooLong : AnswerEnd::whole;
    // Once something was heard the answer is returned even if it is empty, or askModel() might
    // start it anew.
    if (!isHeard() && given.isEmpty())
        co_return std::nullopt;
    qCInfo(brainLog).nospace() << "local round: first output " << seconds(firstOutputAt - start)
                               << "s, total " << seconds(clock_.uptime() - start) << "s, "
                               << given.calls.size() << " tool call(s)";
    co_return given;
}

} // namespace vebo
