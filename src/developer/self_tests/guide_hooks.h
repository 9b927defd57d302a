#pragma once

#include <QStringList>

#include "base/task.h"

namespace vebo {

class BuddyPanels;
struct Services;

/// What a developer makes the buddy and the screen guide do by environment variables.
///
///     VEBO_TOUR_DEMO=1        the buddy tours four made-up steps; pictures go to VEBO_SNAPSHOT_DIR
///     VEBO_GUIDETEST="a|b"    writes what "show me" makes of each question to guidetest.txt there
///     VEBO_UISCAN_APP=…       of this program, not the front one
class GuideHooks {
public:
    GuideHooks(Services &services, const BuddyPanels &panels);

private:
    Task<> tourDemo();
    Task<> tour();
    Task<> guideTest(QStringList questions, QString folder);

    Services &services_;
    const BuddyPanels &panels_;
    TaskGroup tasks_;
};

} // namespace vebo
