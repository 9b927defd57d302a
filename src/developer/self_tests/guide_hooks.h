#pragma once

#include <QStringList>

#include "base/task.h"

namespace vebo {

class BuddyPanels;
struct Services;

/// What a developer makes the buddy and the screen guide do by environment variables.
class GuideHooks {
public:
    GuideHooks(Services &services, const BuddyPanels &panels);

private:
    Task<> tourDemo();
    Task<> tour();
    Task<> agentTest(QString goal);
    Task<> guideTest(QStringList questions, QString folder);

    Services &services_;
    const BuddyPanels &panels_;
    TaskGroup tasks_;
};

} // namespace vebo
