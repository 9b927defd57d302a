#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/deeds/values.h"
#include "model/skill_io.h"
#include "platform/desktop.h"
#include "skills/text/text_writer.h"

namespace vebo {

/// Writes into the program in which the user works, and reads what they have marked or copied.
class TextSkill {
public:
    TextSkill(SkillIO &io, Desktop &desktop, FrontText &front, TextWriter &writer)
        : io_(io)
        , desktop_(desktop)
        , front_(front)
        , writer_(writer) {}

    /// At the cursor, in place of what is marked there.
    Task<DeedOutcome> write(QString text, TextWriter::Gap gap = TextWriter::Gap::none);
    /// The same for what the user has said word by word.
    Task<DeedOutcome> dictate(QString text) { return write(text, TextWriter::Gap::betweenWords); }

    /// The text, for a brain.
    Task<DeedOutcome> look(LookSource source);

    /// What stands in the front window; nothing when it can't be read.
    std::function<Task<std::optional<QString>>()> screenContext;

private:
    Task<DeedOutcome> leaveOnClipboard(QString text);

    SkillIO &io_;
    Desktop &desktop_;
    FrontText &front_;
    TextWriter &writer_;
};

} // namespace vebo
