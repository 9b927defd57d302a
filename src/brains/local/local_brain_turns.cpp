#include "base/text.h"
#include "brains/answer_stream.h"
#include "brains/brain_prompt.h"
#include "brains/brains_log.h"
#include "brains/heard_answer.h"
#include "brains/local/local_brain.h"
#include "brains/tools/brain_loop.h"
#include "brains/tools/brain_tools.h"
#include "brains/tools/written_calls.h"
#include "language/spoken_text.h"

namespace vebo {

namespace {

using Role = ChatMessage::Role;

constexpr milliseconds easyLimit = 4s;

/// The request with the situation in which it was made.
QString requestLine(const QString &text, const QString &live) {
    return live + "\n\n" + localized("RICHIESTA: ", "REQUEST: ") + text;
}

double seconds(milliseconds time) {
    return double(time.count()) / 1000;
}

} // namespace

Task<std::optional<TurnResult>> LocalBrain::easyTurn(QString text, QString live) {
    const auto isLoaded = co_await withTimeLimit(clock_, easyLimit, loaded());
    if (!isLoaded.value_or(false) || !takesTools())
        co_return std::nullopt;
    const auto answer = co_await round({{Role::system, BrainPrompt::dispatcher(userLanguage())},
                                        {Role::user, requestLine(text, live)}},
                                       BrainTools::easyDefinitions(userLanguage()), easyLimit,
                                       [](const QString &) {});
    const auto isEasy = [](const ToolCall &call) { return BrainTools::isEasy(call.name); };
    if (!answer || answer->calls.isEmpty() || !std::ranges::all_of(answer->calls, isEasy))
        co_return std::nullopt;
    const QList<BrainAction> actions = BrainTools::actions(answer->calls);
    // Another brain may understand what this one got wrong.
    if (std::ranges::any_of(actions, &BrainAction::isUnknown))
        co_return std::nullopt;
    begin(text);
    history_.assistant({}, answer->calls);
    co_return TurnResult{{}, actions};
}

Task<std::optional<TurnResult>> LocalBrain::turn(QString text, QString projects, QString live,
                                                 SentenceHandler onSentence) {
    if (!co_await loaded())
        co_return std::nullopt;
    lastProjects_ = projects;
    text_ = TextInAnswer(text, history_.messages(clock_.now()));
    const QString request = requestLine(text, live);
    const bool hadTools = takesTools();
    HeardAnswer heard(std::move(onSentence), [&](const QString &words) {
        begin(request);
        history_.assistant(words, {});
    });
    auto answer = co_await answerTo(request, heard.listener());
    if (!answer && (hadTools != takesTools() || co_await revive()))
        answer = co_await answerTo(request, heard.listener());
    heard.end();
    if (!answer)
        co_return std::nullopt;
    begin(request);
    co_return finish(*answer);
}

Task<std::optional<LocalBrain::Round>> LocalBrain::answerTo(QString request,
                                                            SentenceHandler onSentence) {
    const QList<ChatMessage> messages = QList<ChatMessage>{{Role::system, systemPrompt()}} +
                                        history_.messages(clock_.now()) +
                                        QList<ChatMessage>{{Role::user, request}};
    return round(messages, tools(), firstOutputLimit, std::move(onSentence));
}

Task<std::optional<TurnResult>> LocalBrain::followUp(QStringList allowing,
                                                     SentenceHandler onSentence) {
    const QList<ChatMessage> earlier = history_.messages(clock_.now());
    if (!isReady() || earlier.isEmpty() || earlier.last().role != Role::tool)
        co_return std::nullopt;
    const int turn = turnCount_;
    auto answer = co_await round(QList<ChatMessage>{{Role::system, systemPrompt()}} + earlier,
                                 BrainTools::definitions(userLanguage(), allowing),
                                 firstOutputLimit, std::move(onSentence));
    if (!answer || turn != turnCount_)
        co_return std::nullopt;
    if (BrainTools::dropOthers(answer->calls, allowing))
        answer->hasLostCalls = true;
    if (answer->isEmpty() && !answer->hasLostCalls)
        co_return std::nullopt;
    co_return finish(*answer);
}

/// Nothing of it leaves this computer.
void LocalBrain::notePrivate(const QList<BrainAction> &actions) {
    if (BrainLoop::mostForeign(actions) != Reads::nothing)
        history_.noteForeignText();
}

void LocalBrain::begin(const QString &request) {
    ++turnCount_;
    history_.beginTurn(request, clock_.now());
}

TurnResult LocalBrain::finish(const Round &round) {
    history_.assistant(round.text, round.calls);
    return {.text = round.hasSpeech ? round.text.trimmed() : QString(),
            .actions = BrainTools::actions(round.calls),
            .hasLostActions = round.hasLostCalls,
            .end = round.end,
            .mayBeMisled = history_.holdsForeignText()};
}

Task<std::optional<LocalBrain::Round>> LocalBrain::round(QList<ChatMessage> messages,
                                                         QList<QJsonObject> tools,
                                                         milliseconds limit,
                                                         SentenceHandler onSentence) {
    const TaskQueue::Place place(rounds_);
    co_await place.first();
    if (!isReady())
        co_return std::nullopt;

    const milliseconds start = clock_.uptime();
    OllamaAnswer answer = chat(messages, tools);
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
    lastFailure_ = answer.lacksMemory() ? Failure::lacksMemory : Failure::noAnswer;
    const milliseconds firstOutputAt = clock_.uptime();

    Round round;
    AnswerStream stream;
    QStringList heard;
    const auto say = [&](const QStringList &sentences) -> Task<> {
        for (const QString &sentence : text_.mayCome() ? QStringList() : sentences) {
            heard += sentence;
            onSentence(sentence);
            co_await Checkpoint();
        }
    };
    for (auto chunk = *first; !chunk || *chunk; chunk = co_await answer.next()) {
        if (!chunk) {
            qCWarning(brainLog) << "local brain failed:" << chunk.error().detail;
            if (heard.isEmpty())
                co_return std::nullopt;
            co_return Round{
                .text = heard.join(' '), .hasSpeech = true, .end = AnswerEnd::brokenOff};
        }
        round.calls += (*chunk)->calls;
        co_await say(stream.feed((*chunk)->text));
    }
    if (answer.isCutOff() && heard.isEmpty())
        co_return std::nullopt;
    co_await say(stream.end());
    round.end = answer.isCutOff() ? AnswerEnd::tooLong : AnswerEnd::whole;
    round.text = stream.text();
    round.hasSpeech = stream.hasGivenSentences();
    if (round.calls.isEmpty()) {
        const WrittenCalls written = WrittenCalls::of(round.text);
        round.text = written.words;
        round.calls = written.calls;
        round.hasLostCalls = written.hasLost;
    }
    if (text_.mayCome() && round.calls.isEmpty() && !round.hasLostCalls)
        round.text = text_.take(round.text, round.calls);
    if (const QString said = SpokenText::clean(round.text); text_.mayCome() && !said.isEmpty())
        onSentence(said);
    if (round.isEmpty())
        co_return std::nullopt;
    qCInfo(brainLog).nospace() << "local round: first output " << seconds(firstOutputAt - start)
                               << "s, total " << seconds(clock_.uptime() - start) << "s, "
                               << round.calls.size() << " tool call(s)";
    co_return round;
}

} // namespace vebo
