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
///     VEBO_UISCAN="question"  writes the controls that it finds to uiscan-0.txt … there
///     VEBO_UISCAN_APP=…       both, of the program with this desktop entry and not the front one
///     VEBO_STREAMTEST=1       writes how fast the screen is watched to streamtest.txt there
///     VEBO_AGENTTEST="goal"   has Vebo do it; every run leaves its trace and pictures there
///     VEBO_ARTTEST="a cat"    has it drawn into files there: see reportArt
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
