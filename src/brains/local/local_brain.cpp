/*
 * Answers requests through an Ollama server and keeps its model warm. prepare finds the server and
 * settles status_, then warm has the model read the prompt that the next turn will send. Turns
 * wait in loaded() for such preloads, and round() lets one conversation request at a time reach
 * the model. A model that refuses tools is remembered in modelWithoutTools_, which changes both
 * the prompt and the tools sent from then on. Single questions go through write() and touch
 * neither the history nor these queues.
 */
#include "brains/local/local_brain.h"

#include "base/log.h"
#include "base/text.h"
#include "brains/answer_stream.h"
#include "brains/brain_prompt.h"
#include "brains/thinking_filter.h"
#include "brains/tools/brain_tools.h"
#include "model/settings.h"

namespace vebo {

namespace {

using Role = ChatMessage::Role;
using State = LocalBrainStatus::State;

constexpr milliseconds easyLimit = 4s;

/// How long the model stays loaded after a request.
QString keepAlive() {
    // Ollama keeps a model loaded without end when the time is negative, so each setting below
    // zero becomes "-1m", while 5 gives "5m".
    return QString("%1m").arg(std::max(Settings::shared().brainIdleMinutes(), -1));
}

double seconds(milliseconds time) {
    return double(time.count()) / 1000;
}

QList<ChatMessage> messagesOf(const BrainQuestion &question) {
    QList<ChatMessage> messages;
    if (!question.system.isEmpty())
        messages.append({Role::system, question.system});
    // Earlier pairs go between the system prompt and the request, so the request stays last; only
    // it carries the image.
    for (const auto &[asked, answered] : question.earlier)
        messages << ChatMessage{Role::user, asked} << ChatMessage{Role::assistant, answered};
    ChatMessage request{Role::user, question.request};
    if (!question.image.isEmpty())
        request.images.append(question.image);
    return messages << request;
}

} // namespace

LocalBrain::LocalBrain(Clock &clock, ConversationHistory &history, const QUrl &server)
    : ToolBrain(clock, history)
    , client_(clock, server) {}

Task<> LocalBrain::prepare(QString projects) {
    // Read before the first wait, since status_ is overwritten below and the former model would no
    // longer be known for unloading.
    const QString before = isReady() ? status_.model : QString();
    const bool isRunning = co_await client_.ensureServer();
    installedModels_ = isRunning ? co_await client_.installedModels() : QStringList();
    const QString model = Settings::shared().brainModel();
    if (model == Settings::onDeviceModel)
        status_ = {State::onDevice};
    else if (!isRunning)
        status_ = {client_.isOthers() ? State::othersServer : State::noOllama};
    else
        status_ = {installedModels_.contains(model) ? State::ready : State::missingModel, model};
    // Also true when the new choice is the on-device model: status_.model is then empty and so
    // differs from the former one.
    if (isRunning && !before.isEmpty() && before != status_.model)
        preloading_.start(unload(before));
    co_await warm(projects);
}

Task<> LocalBrain::warm(QString projects) {
    if (!isReady())
        co_return;
    lastProjects_ = projects;
    const Language language = userLanguage();
    const bool hadTools = takesTools();
    // The dispatcher prompt is of use only with tools to pick from, so a model without them gets
    // the ordinary prompt.
    const bool isEasy = easyOnly && hadTools;
    const QString prompt = isEasy ? BrainPrompt::dispatcher(language) : systemPrompt();
    const QStringList warmth{status_.model, keepAlive(), prompt};
    if (warmth == warmedWith_)
        co_return;
    // Noted before the preload starts, so that another call with the same model, time and prompt
    // returns at once instead of loading again.
    warmedWith_ = warmth;
    preloading_.start(preload(prompt, isEasy ? BrainTools::easyDefinitions(language) : tools()));
    co_await loaded();
    // The preload may have found that the model refuses tools. The prompt it read is then the
    // wrong one, so it is warmed once more without them; this time the two values agree and the
    // recursion ends.
    if (hadTools != takesTools())
        co_await warm(projects);
}

void LocalBrain::warmAgain() {
    // With the old key in place, warm would find nothing changed and return at once.
    warmedWith_.clear();
    preloading_.start(warm(lastProjects_));
}

Task<> LocalBrain::preload(QString prompt, QList<QJsonObject> tools) {
    const TaskQueue::Place place(preloads_);
    co_await place.first();
    // One token is enough: what counts is that the model reads the prompt and the tools, which
    // takes most of the wait off the first request.
    OllamaAnswer answer = chat({{Role::system, prompt}, {Role::user, "ciao"}}, tools, 1);
    // What it says, and whether it fails, doesn't matter.
    while (true)
        if (const auto chunk = co_await answer.next(); !chunk || !*chunk)
            break;
    if (answer.refusesTools())
        modelWithoutTools_ = status_.model;
}

/// The memory of two models may be more than the computer has.
Task<> LocalBrain::unload(QString model) {
    // A request without messages that keeps the model for no time makes Ollama unload it.
    OllamaAnswer answer = client_.chat({model, {}, {}, "0m", 1});
    (void)co_await answer.next();
}

Task<bool> LocalBrain::loaded() {
    const TaskQueue::Place place(preloads_);
    if (isReady())
        co_await place.first();
    // Asked again after the wait, as the status may have changed meanwhile.
    co_return isReady();
}

Task<bool> LocalBrain::revive() {
    // The flag is used up here, so one failure leads to one attempt; round() sets it anew when the
    // server is unavailable again.
    if (!std::exchange(isServerGone_, false) || !co_await client_.ensureServer())
        co_return false;
    warmedWith_.clear();
    co_await warm(lastProjects_);
    co_return isReady();
}

Task<bool> LocalBrain::pull(QString model, std::function<void(const PullProgress &)> onProgress) {
    if (!co_await client_.ensureServer())
        co_return false;
    PullProgress progress;
    std::optional<std::pair<int, QString>> reported;
    const auto end = co_await client_.pull(model, [&](const QByteArray &line) {
        progress.feed(line);
        // Progress is passed on only when the whole percent or the status changes: 0.421 and 0.428
        // are both 42, so the second is not reported.
        const std::pair now(int(progress.fraction() * 100), progress.status());
        if (reported != now) {
            reported = now;
            onProgress(progress);
        }
    });
    // A stream that ends without an error is not enough; the progress lines must have told of
    // success too.
    co_return end.has_value() && progress.hasSucceeded();
}

OllamaAnswer LocalBrain::chat(const QList<ChatMessage> &messages, const QList<QJsonObject> &tools,
                              std::optional<int> maxTokens) {
    return client_.chat({status_.model, messages, tools, keepAlive(), maxTokens});
}

QString LocalBrain::systemPrompt() const {
    return takesTools() ? BrainPrompt::system(userLanguage(), toldFacts(), lastProjects_)
                        : BrainPrompt::withoutTools(userLanguage(), toldFacts());
}

QList<QJsonObject> LocalBrain::tools() const {
    return takesTools() ? BrainTools::definitions(userLanguage()) : QList<QJsonObject>();
}

// Turns

Task<std::optional<TurnResult>> LocalBrain::easyTurn(QString text, Situation live) {
    history_.forgetOld(clock_.now());
    // The limit counts twice, once for loading and once for the first output. Running out of time
    // gives an empty value, which is treated like a model that isn't there.
    const auto isLoaded = co_await withTimeLimit(clock_, easyLimit, loaded());
    if (!isLoaded.value_or(false) || !takesTools())
        co_return std::nullopt;
    // The model sees just this request and no earlier turns.
    const auto answer = co_await round(
        {{Role::system, BrainPrompt::dispatcher(userLanguage())}, message(text, live)},
        BrainTools::easyDefinitions(userLanguage()), easyLimit, {});
    const auto isEasy = [](const ToolCall &call) { return BrainTools::isEasy(call.name); };
    // The check for no calls is needed, as all_of is true for an empty list.
    if (!answer || answer->calls.isEmpty() || !std::ranges::all_of(answer->calls, isEasy))
        co_return std::nullopt;
    const QList<BrainAction> actions = BrainTools::actions(answer->calls, clock_.now(), text);
    // Another brain may understand what this one got wrong.
    if (std::ranges::any_of(actions, &BrainAction::isUnknown))
        co_return std::nullopt;
    // The turn enters the history only after all checks have passed, so that another brain can
    // take the request without finding a half-done turn.
    begin({Role::user, text}, Privacy::thisComputer);
    history_.assistant({}, answer->calls);
    co_return TurnResult{{}, actions};
}

Task<std::optional<TurnResult>> LocalBrain::turn(QString text, QString projects, Situation live,
                                                 SentenceHandler onSentence) {
    if (!co_await loaded())
        co_return std::nullopt;
    // Must be set before answer(), as systemPrompt() reads it when the model is asked.
    lastProjects_ = projects;
    history_.forgetOld(clock_.now());
    co_return co_await answer(text, live, Privacy::thisComputer, onSentence);
}

Task<std::optional<ModelAnswer>> LocalBrain::askModel(QList<ChatMessage> messages,
                                                      QList<QJsonObject> tools, Privacy,
                                                      SentenceHandler onSentence) {
    const auto ask = [&] {
        return round(QList<ChatMessage>{{Role::system, systemPrompt()}} + messages,
                     takesTools() ? tools : QList<QJsonObject>(), firstOutputLimit, onSentence);
    };
    const bool hadTools = takesTools();
    auto answer = co_await ask();
    // One second try at most: without tools if the model has just refused them, or on a server
    // that was started again. ask() builds the prompt afresh, so it fits what was learned.
    if (!answer && (hadTools != takesTools() || co_await revive()))
        answer = co_await ask();
    co_return answer;
}

Task<std::optional<ModelAnswer>> LocalBrain::round(QList<ChatMessage> messages,
                                                   QList<QJsonObject> tools, milliseconds limit,
                                                   SentenceHandler onSentence) {
    const TaskQueue::Place place(rounds_);
    co_await place.first();
    if (!isReady())
        co_return std::nullopt;

    const milliseconds start = clock_.uptime();
    OllamaAnswer answer = chat(messages, tools);
    // Three layers: no value means the time ran out, an error means the request failed, and an
    // empty chunk means the answer ended. The limit covers the first output only; later chunks may
    // take as long as they need.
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
    // Set before the outcome is known, so it means something only when this round gives nothing.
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
    for (auto chunk = *first; !chunk || *chunk; chunk = co_await answer.next()) {
        if (!chunk) {
            qCWarning(brainLog) << "local brain failed:" << chunk.error().detail;
            // What the user has already heard can't be taken back, so it is returned as a
            // broken-off answer without its calls. If nothing was heard, the caller is free to try
            // again.
            if (!isHeard())
                co_return std::nullopt;
            co_return ModelAnswer{.words = stream.spoken(), .end = AnswerEnd::brokenOff};
        }
        calls += (*chunk)->calls;
        co_await say(stream.feed((*chunk)->text));
    }
    // A short fragment that nobody heard is worth no answer, and its calls are dropped with it.
    if (answer.isCutOff() && !isHeard() && stream.text().size() < ModelAnswer::shortestPart)
        co_return std::nullopt;
    co_await say(stream.end(!calls.isEmpty()));
    ModelAnswer given = ModelAnswer::of(stream.text(), calls, read);
    given.end = answer.isCutOff() ? AnswerEnd::tooLong : AnswerEnd::whole;
    if (!isHeard() && given.isEmpty())
        co_return std::nullopt;
    qCInfo(brainLog).nospace() << "local round: first output " << seconds(firstOutputAt - start)
                               << "s, total " << seconds(clock_.uptime() - start) << "s, "
                               << given.calls.size() << " tool call(s)";
    co_return given;
}

// Single questions

Task<Result<BrainAnswer>> LocalBrain::ask(BrainQuestion question) {
    const milliseconds start = clock_.uptime();
    QString text;
    const auto end = co_await write(question, [&](const QString &piece) {
        text += piece;
        question.onPiece(piece);
    });
    qCInfo(brainLog) << "request:" << (clock_.uptime() - start).count() << "ms," << text.size()
                     << "chars" << (end ? QString() : end.error().detail);
    // A broken or cut-off text still counts as an answer unless the question needs its end; a
    // blank one never does. Pieces have been handed on by then either way.
    if (text.trimmed().isEmpty() || (!end && question.needsEnd))
        co_return failure(Error::Code::unavailable, {}, "no whole answer");
    co_return BrainAnswer{text.trimmed()};
}

Task<Result<>> LocalBrain::write(const BrainQuestion &question, PieceHandler onPiece) {
    if (!isReady())
        co_return failure(Error::Code::unavailable, {}, "not ready");
    OllamaAnswer answer = chat(messagesOf(question), {}, question.maxTokens);
    ThinkingFilter thinking;
    // An error leaves at once, without the text that the filter still holds back.
    while (const auto chunk = CO_TRY(co_await answer.next()))
        if (const QString piece = thinking.feed(chunk->text); !piece.isEmpty()) {
            onPiece(piece);
            co_await Checkpoint();
        }
    // Comes before the check for a cut-off answer, so that the caller has all the text there is
    // even when that failure follows.
    if (const QString rest = thinking.flush(); !rest.isEmpty())
        onPiece(rest);
    if (answer.isCutOff())
        co_return failure(Error::Code::invalid, {}, "cut off");
    co_return Result<>();
}

} // namespace vebo
