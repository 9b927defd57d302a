#include "brains/local/local_brain.h"

#include "base/text.h"
#include "brains/brain_prompt.h"
#include "brains/tools/brain_tools.h"
#include "model/settings.h"

namespace vebo {

namespace {

using State = LocalBrainStatus::State;

/// How long the model stays loaded after a request.
QString keepAlive() {
    return QString("%1m").arg(std::max(Settings::shared().brainIdleMinutes(), -1));
}

} // namespace

LocalBrain::LocalBrain(Clock &clock, ConversationHistory &history, const QUrl &server)
    : ToolBrain(clock, history)
    , client_(clock, server) {}

Task<> LocalBrain::prepare(QString projects) {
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
    const bool isEasy = easyOnly && hadTools;
    const QString prompt = isEasy ? BrainPrompt::dispatcher(language) : systemPrompt();
    const QStringList warmth{status_.model, keepAlive(), prompt};
    if (warmth == warmedWith_)
        co_return;
    warmedWith_ = warmth;
    preloading_.start(preload(prompt, isEasy ? BrainTools::easyDefinitions(language) : tools()));
    co_await loaded();
    if (hadTools != takesTools())
        co_await warm(projects);
}

void LocalBrain::warmAgain() {
    warmedWith_.clear();
    preloading_.start(warm(lastProjects_));
}

Task<> LocalBrain::preload(QString prompt, QList<QJsonObject> tools) {
    const TaskQueue::Place place(preloads_);
    co_await place.first();
    using Role = ChatMessage::Role;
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
    OllamaAnswer answer = client_.chat({model, {}, {}, "0m", 1});
    (void)co_await answer.next();
}

Task<bool> LocalBrain::loaded() {
    const TaskQueue::Place place(preloads_);
    if (isReady())
        co_await place.first();
    co_return isReady();
}

Task<bool> LocalBrain::revive() {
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
        const std::pair now(int(progress.fraction() * 100), progress.status());
        if (reported != now) {
            reported = now;
            onProgress(progress);
        }
    });
    co_return end.has_value() && progress.hasSucceeded();
}

OllamaAnswer LocalBrain::chat(const QList<ChatMessage> &messages, const QList<QJsonObject> &tools,
                              std::optional<int> maxTokens) {
    return client_.chat({status_.model, messages, tools, keepAlive(), maxTokens});
}

QString LocalBrain::systemPrompt() const {
    return takesTools() ? BrainPrompt::system(userLanguage(), facts, lastProjects_)
                        : BrainPrompt::withoutTools(userLanguage(), facts);
}

QList<QJsonObject> LocalBrain::tools() const {
    return takesTools() ? BrainTools::definitions(userLanguage()) : QList<QJsonObject>();
}

} // namespace vebo
