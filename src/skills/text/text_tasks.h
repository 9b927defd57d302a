#pragma once

#include "model/brain.h"
#include "model/deeds/values.h"

namespace vebo {

class FrontText;
class ResultText;
class SkillIO;

/// Has a brain work on a text in another program, and puts what comes of it on the notch.
class TextTasks {
public:
    TextTasks(SkillIO &io, FrontText &front, Brain &brain, ResultText &result);

    Task<> selectionTask(SelectionTask task);
    Task<> summarizeFront();
    Task<> draftReply(std::optional<QString> instruction);

private:
    /// Changes what is marked or else the text that Vebo has written last, where it stands.
    Task<> changeLatest(QString instruction);
    /// False after saying what went wrong.
    template <typename T>
    bool isThere(const Result<T> &result);

    SkillIO &io_;
    FrontText &front_;
    Brain &brain_;
    ResultText &result_;
};

} // namespace vebo
