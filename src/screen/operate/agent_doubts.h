#pragma once

#include <QSet>

#include "screen/operate/agent_history.h"
#include "screen/operate/computer_action.h"
#include "screen/operate/goal.h"

namespace vebo {

struct Perception;

/// What speaks against it when a model says that all is done.
class AgentDoubts {
public:
    /// Make it before anything is done.
    explicit AgentDoubts(Perception &eyes);

    /// Whether it was a deed: something has changed, or may have where nobody sees it.
    bool note(const ComputerAction &action, const StepOutcome &outcome, const ScreenLook &look);

    struct Doubt {
        QString forModel;               ///< which looks again
        std::optional<QString> forUser; ///< in place of the model's own words, if it insists
    };
    std::optional<Doubt> about(const QString &summary, const Goal &goal, const ScreenLook &look);

private:
    std::optional<Doubt> aboutNothing(const QString &summary, const Goal &goal) const;
    std::optional<Doubt> aboutWindow(const Goal &goal, const ScreenLook &look) const;

    Perception &eyes_;
    QSet<quint32> oldWindows_;
    QStringList idle_; ///< what has had no effect
    QStringList vain_; ///< of that, what was done all the same
    bool isLastIdle_ = false;
    bool isUnseen_ = false; ///< the last deed, whatever it has done
    bool isAskedBack_ = false;
};

} // namespace vebo
