#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/deeds/values.h"
#include "model/skill_io.h"
#include "platform/desktop.h"
#include "skills/desktop/app_catalog.h"

namespace vebo {

class FrontText;

/// Writes into the program in which the user works, and reads what they have marked or copied.
class TextSkill {
public:
    TextSkill(SkillIO &io, Clock &clock, Desktop &desktop, const AppCatalog &catalog,
              FrontText &front);

    /// At the cursor, in place of what is marked there.
    Task<DeedOutcome> write(QString text);
    /// The same for what the user has said word by word: a space parts it from what they said there
    /// just before.
    Task<DeedOutcome> dictate(QString text);
    /// The same in this window; false when it doesn't take it, and nothing is said or copied then.
    Task<bool> writeInto(AppWindow window, QString text);

    /// The text, for a brain.
    Task<DeedOutcome> look(LookSource source);

    /// What stands in the front window; nothing when it can't be read.
    std::function<Task<std::optional<QString>>()> screenContext;

private:
    std::optional<AppWindow> frontWindow() const;
    Task<Result<>> takeBack(quint32 window, QString text);
    bool isTerminal(const AppWindow &window) const;
    Task<bool> takesText(AppWindow window);
    Task<DeedOutcome> leaveOnClipboard(QString text);

    SkillIO &io_;
    Clock &clock_;
    Desktop &desktop_;
    const AppCatalog &catalog_;
    FrontText &front_;

    /// Where the last dictation ended; nothing once the user has typed or clicked since.
    std::optional<quint32> dictatedInto_;
    std::shared_ptr<void> inputWatch_;
};

} // namespace vebo
