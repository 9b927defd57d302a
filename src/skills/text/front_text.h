#pragma once

#include "base/clock.h"
#include "base/error.h"
#include "base/text.h"
#include "platform/windows.h"

namespace vebo {

class AppModel;
struct Desktop;

/// Reads the program in which the user works: what they have marked there, or all that it shows.
class FrontText : public QObject {
public:
    FrontText(AppModel &model, Desktop &desktop);

    /// What the screen shows of a window, for those that don't tell it; without one, all of it.
    std::function<Task<Result<QString>>(std::optional<AppWindow>)> readPixels;

    struct Passage {
        QString text;
        std::optional<quint32> window; ///< where it can be written over, if that is known
        bool isPart = false;           ///< there is more, which is out of sight or too long
    };

    /// A failure has its sentence for the user.
    Task<Result<Passage>> selection();
    Task<Result<Passage>> windowText();

    /// The one in which the user works, though the notch may be open.
    std::optional<AppWindow> window() const;

    static constexpr Text noSelection{"Non c'è testo selezionato.", "There's no selected text."};
    static constexpr qsizetype mostThatABrainReads = 20'000;
    static QString cutForABrain(const QString &text);

private:
    /// What the program tells of its text, also of what is scrolled away.
    Task<Passage> toldText(AppWindow window);

    Desktop &desktop_;
    /// The front window from before the notch opened, which may have taken the keyboard since.
    std::optional<quint32> noted_;
    DelayedCall forgetting_;
};

} // namespace vebo
