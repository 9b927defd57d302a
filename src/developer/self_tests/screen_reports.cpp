/*
 * Measures how the screen is read. One report scans the display under the mouse again and again
 * and lists the controls found; the other times a stream's first frame and then how long it takes
 * to settle.
 */
#include "developer/self_tests/screen_reports.h"

#include "developer/self_tests/report.h"
#include "platform/desktop.h"
#include "platform/mouse.h"
#include "screen/perceive/perception.h"
#include "screen/perceive/screen_stream.h"
#include "screen/screen_log.h"

namespace vebo {

namespace {

QString written(const QRectF &area) {
    return QString("(%1, %2, %3, %4)")
        .arg(area.x())
        .arg(area.y())
        .arg(area.width())
        .arg(area.height());
}

} // namespace

Task<> reportScans(Clock &clock, Perception &perception, QString question, QString folder) {
    const QString appID = qEnvironmentVariable("VEBO_UISCAN_APP");
    // Ten scans without VEBO_UISCAN_APP, two with it. The pause before each makes that at least 40
    // or 8 seconds.
    for (int number = 0; number < (appID.isEmpty() ? 10 : 2); ++number) {
        co_await clock.pause(4s);
        Desktop &desktop = perception.desktop;
        // Asked anew each time, so moving the mouse to another display moves the next scan there.
        const QRectF display = ScreenShot::displayAt(desktop, desktop.mouse->position());
        const milliseconds start = clock.uptime();
        const auto scan =
            co_await perception.scanner.scan(display, question, perception.apps.withID(appID));
        // A failed scan uses up its number: if the second fails, uiscan-0.txt is followed by
        // uiscan-2.txt.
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

Task<> reportStream(Clock &clock, Perception &perception, QString folder) {
    co_await clock.pause(3s);
    ScreenStream stream(clock, perception.desktop);
    const milliseconds start = clock.uptime();
    // The count has begun just before, so the first frame's time includes starting the stream.
    stream.start(perception.desktop.mouse->position());
    const auto first = co_await stream.current();
    if (!first) {
        qCWarning(screenLog, "stream test: no frame");
        co_return;
    }
    // Ends the first measurement and begins the second, so the two times don't overlap.
    const milliseconds seen = clock.uptime();
    // The first frame is what later ones are compared with. A region means that something changed,
    // none that the screen stayed as it was.
    const auto region = co_await stream.settle({first->image, stream.displayFrame()}, 600ms, 2s);
    writeReport(QString("display: %1\nfirst frame: %2 ms\nidle settle: %3 ms → %4")
                    .arg(written(stream.displayFrame()))
                    .arg((seen - start).count())
                    .arg((clock.uptime() - seen).count())
                    .arg(region ? "changed " + written(*region) : "unchanged"),
                folder + "/streamtest.txt");
}

} // namespace vebo
