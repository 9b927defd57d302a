/*
 * Tries the screen guide and what it sees by. One test runs questions dry against a program, one
 * lists the controls of the display under the mouse, and one times a screen stream. Each works on
 * the assistant's own services and writes plain text into the folder.
 */
#include "developer/self_tests/self_tests.h"

#include "assistant/assistant.h"
#include "base/log.h"
#include "developer/self_tests/report.h"
#include "platform/mouse.h"
#include "screen/guide/dry_run.h"
#include "screen/perceive/screen_stream.h"

namespace vebo::SelfTests {

// In the order x, y, width, height, so the last two are not the far corner.
static QString written(const QRectF &area) {
    return QString("(%1, %2, %3, %4)")
        .arg(area.x())
        .arg(area.y())
        .arg(area.width())
        .arg(area.height());
}

Task<> guide(Assistant &assistant, QString questions, QString folder) {
    Services &services = assistant.services();
    const LocalBrainStatus &status = services.brains.local.status();
    // Gives a starting local model up to 20 seconds, in 40 looks of half a second. After that the
    // questions are put anyway.
    for (int look = 0; look < 40 && status.state == LocalBrainStatus::State::starting; ++look)
        co_await services.clock.pause(500ms);
    GuideTools &tools = services.guide.tools();
    // Without the variable the ID is empty. The lookup is done once, so all questions share its
    // result.
    const auto app = tools.eyes.apps.withID(qEnvironmentVariable("VEBO_UISCAN_APP"));
    QStringList printouts;
    for (const QString &question : questions.split('|', Qt::SkipEmptyParts)) {
        printouts += co_await dryRun(tools, question, app);
        // Holds all printouts so far and replaces the file each time, so the finished ones can be
        // read while the next question runs.
        writeReport(printouts.join("\n\n"), folder + "/guidetest.txt");
    }
    qCInfo(assistantLog, "guide test: done");
}

Task<> scans(Assistant &assistant, QString question, QString folder) {
    Clock &clock = assistant.services().clock;
    Perception &perception = assistant.services().perception;
    const QString appID = qEnvironmentVariable("VEBO_UISCAN_APP");
    // With a program named in VEBO_UISCAN_APP two scans are made, otherwise ten, each four seconds
    // after the one before has ended.
    for (int number = 0; number < (appID.isEmpty() ? 10 : 2); ++number) {
        co_await clock.pause(4s);
        Desktop &desktop = perception.desktop;
        // Follows the mouse from scan to scan, and `display` serves both the scan and the
        // description of its result.
        const QRectF display = ScreenShot::displayAt(desktop, desktop.mouse->position());
        const milliseconds start = clock.uptime();
        const auto scan =
            co_await perception.scan(display, question, perception.apps.withID(appID));
        // The number is spent all the same, so a gap in the file names shows which scan failed.
        if (!scan)
            continue;
        const QString report = QString("app: %1  %2 ms  %3 controls\n")
                                   .arg(scan->map.app)
                                   .arg((clock.uptime() - start).count())
                                   .arg(scan->map.controls.size()) +
                               scan->map.describe(display, userLanguage());
        writeReport(report, folder + QString("/uiscan-%1.txt").arg(number));
    }
}

// The second parameter has no name because the variable's value isn't used; it is there to fit the
// type Test.
Task<> stream(Assistant &assistant, QString, QString folder) {
    Clock &clock = assistant.services().clock;
    Desktop &desktop = assistant.services().desktop;
    co_await clock.pause(3s);
    ScreenStream screen(clock, desktop);
    const milliseconds start = clock.uptime();
    screen.start(desktop.mouse->position());
    const auto first = co_await screen.current();
    // Without a first frame there is nothing to compare with, so no report is written.
    if (!first) {
        qCWarning(screenLog, "stream test: no frame");
        co_return;
    }
    // The frame's time runs from `start` to here, the settling time from here on.
    const milliseconds seen = clock.uptime();
    const auto region = co_await screen.settle({first->image, screen.displayFrame()}, 600ms, 2s);
    writeReport(QString("display: %1\nfirst frame: %2 ms\nidle settle: %3 ms → %4")
                    .arg(written(screen.displayFrame()))
                    .arg((seen - start).count())
                    .arg((clock.uptime() - seen).count())
                    .arg(region ? "changed " + written(*region) : "unchanged"),
                folder + "/streamtest.txt");
}

} // namespace vebo::SelfTests
