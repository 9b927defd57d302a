#pragma once

#include <QHash>

#include "base/task.h"

namespace vebo {

/// Short sounds that mark what Vebo does: "Pop" when it listens, "Tink" when it asks, "Basso" when
/// something has failed, "Ring" for a timer.
class Earcons {
public:
    /// Does nothing for any other name, or where there is no sound.
    void play(const QString &name, double volume);
    void stop() { playing_.stop(); }

private:
    QHash<QString, std::vector<float>> made_;
    TaskGroup playing_;
};

} // namespace vebo
