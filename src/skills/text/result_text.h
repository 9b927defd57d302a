#pragma once

#include "skills/text/text_skill.h"

namespace vebo {

/// A text that Vebo has written for the user, on its page of the notch.
class ResultText {
public:
    ResultText(SkillIO &io, Clock &clock, Desktop &desktop, TextSkill &writer);

    /// `source` is the window from which it came and into which it can be written back.
    void show(const QString &text, std::optional<quint32> source);

    void copy();

    /// Writes it back. In any other program it could do harm: when its window doesn't come to the
    /// front, it is shown again, to be copied.
    Task<> insert();

private:
    SkillIO &io_;
    Clock &clock_;
    Desktop &desktop_;
    TextSkill &writer_;
    std::optional<quint32> source_;
};

} // namespace vebo
