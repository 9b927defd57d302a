#pragma once

#include "base/clock.h"
#include "brains/router/brain_decision.h"
#include "brains/router/brain_memory.h"
#include "model/brain.h"

namespace vebo {

/// Decides who gets a request and puts things into words. What it reads for that stays on this
/// computer. Its answers are absent when there is no model here, or when that takes too long.
class VeboBrain {
public:
    VeboBrain(Brain &brain, Clock &clock, QString memoryPath);

    Task<std::optional<BrainDecision>> decide(QString utterance, ContextSnapshot snapshot);
    /// One friendly sentence.
    Task<std::optional<QString>> reply(QString text);

    const BrainMemory &memory() const { return memory_; }
    /// Keeps, over a restart, what the user said and what Vebo did about it.
    void remember(const QString &said, const QString &did, const WorkedOn &about = {});

private:
    Task<std::optional<QString>> ask(QString prompt, milliseconds patience,
                                     QJsonObject schema = {});

    Brain &brain_;
    Clock &clock_;
    QString memoryPath_;
    BrainMemory memory_;
};

} // namespace vebo
