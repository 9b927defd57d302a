#pragma once

#include "base/clock.h"
#include "base/task_queue.h"
#include "brains/router/brain_decision.h"
#include "brains/router/brain_memory.h"
#include "platform/on_device_model.h"

namespace vebo {

/// What a coding agent has come to.
struct NarrationEvent {
    AITarget agent = AITarget::claudeCode;
    std::optional<QString> project;
    QString text; ///< the agent's last words, or its error
    bool failed = false;
};

/// The system's own language model: it decides who gets a request and puts things into words. Its
/// answers are absent when there is no such model, when it fails, or when it takes too long.
class VeboBrain {
public:
    VeboBrain(OnDeviceModel &model, Clock &clock, QString memoryPath);

    bool isAvailable() const { return model_.isAvailable(); }
    QString statusDescription() const; ///< a line for the user

    /// How long news may wait to be put into words, before they are told without.
    static constexpr milliseconds patience = 5s;

    Task<std::optional<BrainDecision>> decide(QString utterance, ContextSnapshot snapshot);
    /// One friendly sentence.
    Task<std::optional<QString>> reply(QString text);
    /// A sentence or two about what an agent has done.
    Task<std::optional<QString>> narrate(NarrationEvent event);
    /// How the jobs are going.
    Task<std::optional<QString>> status(ContextSnapshot snapshot);

    const BrainMemory &memory() const { return memory_; }
    /// Keeps, over a restart, what the user said and what Vebo did about it.
    void remember(const QString &said, const QString &did, const WorkedOn &about = {});

private:
    using Session = OnDeviceModel::Session;

    template <typename Answer>
    using Question = std::function<Task<Result<Answer>>(Session &)>;
    /// The session serves one question at a time, and a few in all.
    template <typename Answer>
    Task<std::optional<Answer>> run(milliseconds limit, Question<Answer> ask);
    Task<std::optional<QString>> write(milliseconds limit, QString prompt);
    std::unique_ptr<Session> takeSession();

    OnDeviceModel &model_;
    Clock &clock_;
    QString memoryPath_;
    BrainMemory memory_;
    std::unique_ptr<Session> session_;
    int calls_ = 0; ///< of the session
    TaskQueue queue_;
};

} // namespace vebo
