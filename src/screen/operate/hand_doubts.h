#pragma once

#include <QSet>

#include "model/brain.h"
#include "screen/operate/computer_action.h"
#include "screen/operate/goal.h"

namespace vebo {

struct Perception;

/// What speaks against it when a model says that all is done.
class HandDoubts {
public:
    /// Make it before anything is done.
    HandDoubts(Perception &eyes, Brain &brain);

    /// Adds it to the deeds when something has changed.
    void note(const ComputerAction &action, const StepOutcome &outcome, const ScreenLook &look,
              HandHistory &history);

    struct Doubt {
        QString forModel;        ///< which looks again
        QString forUser;         ///< in place of the model's own words, if it insists
        bool isRepeated = false; ///< nothing has been done since the last one
    };
    /// `picture` is the screen, as JPEG in Base64.
    Task<std::optional<Doubt>> about(QString summary, Goal goal, ScreenLook look, QString picture);

private:
    std::optional<Doubt> find(const QString &summary, const Goal &goal, const ScreenLook &look,
                              const QString &openDialog) const;
    QString openDialog(const ScreenLook &look) const;
    Task<bool> isUntrue(QString summary, Goal goal, QString openDialog, QString picture) const;

    Perception &eyes_;
    Brain &brain_;
    QSet<quint32> oldWindows_;
    QStringList vain_;                   ///< the steps since the last that changed something
    std::optional<qsizetype> askedBack_; ///< how many deeds there were then
};

} // namespace vebo
