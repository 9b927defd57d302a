/*
 * Starts the guide's developer runs that the environment asks for. The constructor reads the
 * variables once and puts each run into the task group, so several can go on side by side. The
 * tour and the agent start in any case; the others need the snapshot folder, since they write
 * their reports there.
 */
#include "developer/self_tests/guide_hooks.h"

#include "assistant/assistant_log.h"
#include "assistant/services.h"
#include "developer/debug_snapshot.h"
#include "developer/pages/buddy_states.h"
#include "developer/self_tests/art_report.h"
#include "developer/self_tests/report.h"
#include "developer/self_tests/screen_reports.h"
#include "screen/guide/dry_run.h"
#include "ui/buddy/buddy_panels.h"

namespace vebo {

GuideHooks::GuideHooks(Services &services, const BuddyPanels &panels)
    : services_(services)
    , panels_(panels) {
    if (qgetenv("VEBO_TOUR_DEMO") == "1")
        tasks_.start(tourDemo());
    if (qEnvironmentVariableIsSet("VEBO_AGENTTEST"))
        tasks_.start(agentTest(qEnvironmentVariable("VEBO_AGENTTEST")));
    const auto folder = DebugSnapshot::directory();
    if (!folder)
        return;
    // Set whenever there is a snapshot folder, even if no test below is asked for.
    services.guide.doItForMe().traceFolder = *folder;
    if (qEnvironmentVariableIsSet("VEBO_GUIDETEST"))
        tasks_.start(guideTest(
            qEnvironmentVariable("VEBO_GUIDETEST").split('|', Qt::SkipEmptyParts), *folder));
    if (qEnvironmentVariableIsSet("VEBO_UISCAN"))
        tasks_.start(reportScans(services.clock, services.perception,
                                 qEnvironmentVariable("VEBO_UISCAN"), *folder));
    if (qEnvironmentVariableIsSet("VEBO_ARTTEST"))
        tasks_.start(reportArt(services.clock, qEnvironmentVariable("VEBO_ARTTEST"), *folder));
    if (qgetenv("VEBO_STREAMTEST") == "1")
        tasks_.start(reportStream(services.clock, services.perception, *folder));
}

Task<> GuideHooks::agentTest(QString goal) {
    co_await services_.clock.pause(5s);
    services_.guide.agent(goal);
}

Task<> GuideHooks::tourDemo() {
    co_await services_.clock.pause(3s);
    // Not awaited, so the tour goes on while the loop below takes its pictures. The slot lives
    // until the last picture.
    const TaskSlot touring(tour());
    // One picture a second, tour-0 to tour-13. A second without a main view leaves its number out.
    for (int number = 0; number < 14; ++number) {
        co_await services_.clock.pause(1s);
        if (QQuickView *view = panels_.mainView())
            DebugSnapshot::save(*view, services_.model, QString("tour-%1").arg(number));
    }
}

// finish() has to wait until the tour has been through its stops, hence the wait for tour() before
// it.
Task<> GuideHooks::tour() {
    co_await services_.buddy.tour(madeUpStops(Screens::mainFrame().center()), 1600ms);
    services_.buddy.finish(1s);
}

Task<> GuideHooks::guideTest(QStringList questions, QString folder) {
    const LocalBrainStatus &status = services_.brains.local.status();
    // Waits 20 seconds at most, 40 looks of half a second, and then asks the questions whatever
    // the state is.
    for (int look = 0; look < 40 && status.state == LocalBrainStatus::State::starting; ++look)
        co_await services_.clock.pause(500ms);
    GuideTools &tools = services_.guide.tools();
    // Looked up once, so every question is put to the same program.
    const auto app = tools.eyes.apps.withID(qEnvironmentVariable("VEBO_UISCAN_APP"));
    QStringList printouts;
    for (const QString &question : questions) {
        printouts += co_await dryRun(tools, question, app);
        writeReport(printouts.join("\n\n"), folder + "/guidetest.txt");
    }
    qCInfo(assistantLog, "guide test: done");
}

} // namespace vebo
