#include "brains/local/local_brain.h"

#include "brains/brain_prompt.h"
#include "brains/tools/brain_tools.h"
#include "model/settings.h"

namespace vebo {

namespace {

using State = LocalBrainStatus::State;

bool isItalian() {
    return Settings::shared().isItalian();
}

/// How long the model stays loaded after a request.
QString keepAlive() {
    return QString("%1m").arg(std::max(Settings::shared().brainIdleMinutes(), -1));
}

} // namespace

LocalBrain::LocalBrain(Clock &clock, const QUrl &server)
    : clock_(clock)
    , client_(clock, server) {}

Task<> LocalBrain::prepare(QString projects) {
    const bool isRunning = co_await client_.ensureServer();
    installedModels_ = isRunning ? co_await client_.installedModels() : QStringList();
    const QString model = Settings::shared().brainModel();
    if (model == "apple")
        status_ = {State::apple};
    else if (!isRunning)
        status_ = {State::noOllama};
    else
        status_ = {installedModels_.contains(model) ? State::ready : State::missingModel, model};
    co_await warm(projects);
}

Task<> LocalBrain::warm(QString projects) {
    if (!isReady())
        co_return;
    lastProjects_ = projects;
    const QString prompt = easyOnly ? BrainPrompt::dispatcher(isItalian()) : systemPrompt();
    if (prompt == warmedPrompt_)
        co_return;
    warmedPrompt_ = prompt;
    preloading_.start(preload(prompt));
    co_await preloaded();
}

Task<> LocalBrain::preload(QString prompt) {
    const TaskQueue::Place place(preloads_);
    co_await place.first();
    using Role = ChatMessage::Role;
    OllamaAnswer answer = ask({{Role::system, prompt}, {Role::user, "ciao"}},
                              easyOnly ? BrainTools::easyDefinitions(isItalian())
                                       : BrainTools::definitions(isItalian()),
                              1);
    // What it says, and whether it fails, doesn't matter.
    while (true)
        if (const auto chunk = co_await answer.next(); !chunk || !*chunk)
            co_return;
}

Task<> LocalBrain::preloaded() {
    const TaskQueue::Place place(preloads_);
    co_await place.first();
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
    co_return end &&progress.hasSucceeded();
}

OllamaAnswer LocalBrain::ask(const QList<ChatMessage> &messages, const QList<QJsonObject> &tools,
                             std::optional<int> maxTokens) {
    return client_.chat({status_.model, messages, tools, keepAlive(), maxTokens});
}

QString LocalBrain::systemPrompt() const {
    return BrainPrompt::system(isItalian(), facts, lastProjects_);
}

} // namespace vebo
