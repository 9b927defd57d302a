/*
 * Turns a program's largest window, or the first display, into text for a brain. capture picks the
 * window, read grabs it and has it recognized, and rowsOf and forBrain bring the boxes into rows
 * and cut them to length. Errors of the grab or the recognizer pass up through capture; context
 * ends them with a line in the log and no text.
 */
#include "screen/perceive/screen_text_reader.h"

#include "base/characters.h"
#include "base/text.h"
#include "platform/desktop.h"
#include "platform/screen_capture.h"
#include "platform/text_recognizer.h"
#include "screen/perceive/screen_text.h"
#include "screen/screen_log.h"

namespace vebo {

namespace {

std::optional<AppWindow> largestWindow(const RunningApp &app) {
    const auto area = [](const AppWindow &window) {
        const QSizeF size = window.frame.size();
        // Both limits must be passed: a strip of 2000 by 80 scores 0 and loses to a window of 130
        // by 90.
        return size.width() > 120 && size.height() > 80 ? size.width() * size.height() : 0;
    };
    const AppWindow largest = std::ranges::max(app.windows, {}, area);
    return area(largest) > 0 ? std::optional(largest) : std::nullopt;
}

QString rowsOf(const QList<TextBox> &boxes, const QRectF &area) {
    QList<OCRLine> lines;
    // Fractions make the tolerance below grow with the area: 0.012 is 12 points in a window 1000
    // high.
    for (const TextBox &box : boxes)
        lines += {box.text, (box.frame.x() - area.x()) / area.width(),
                  (box.frame.center().y() - area.y()) / area.height()};
    return ScreenText::ordered(lines, 0.012).join('\n');
}

QString forBrain(const QString &rows) {
    return rows.isEmpty() ? localized("(nessun testo leggibile)", "(no readable text)")
                          : shortened(rows, 1500);
}

} // namespace

ScreenTextReader::ScreenTextReader(Desktop &desktop, const RunningApps &apps)
    : desktop_(desktop)
    , apps_(apps) {}

Task<Result<ScreenTextReader::Capture>> ScreenTextReader::capture() {
    return capture(apps_.front());
}

Task<Result<ScreenTextReader::Capture>> ScreenTextReader::capture(std::optional<RunningApp> app) {
    const auto window = app ? largestWindow(*app) : std::nullopt;
    const QString rows = CO_TRY(co_await read(window));
    Capture seen{.app = app && !app->name.isEmpty() ? app->name : "?",
                 .window = window ? window->title : QString()};
    // The heading reads like "SCREEN — app: Editor · window: Letter"; without a title its second
    // half is left out.
    seen.text = localized("SCHERMO — app: ", "SCREEN — app: ") + seen.app;
    if (!seen.window.isEmpty())
        seen.text += localized(" · finestra: ", " · window: ") + seen.window;
    seen.text += '\n' + forBrain(rows);
    co_return seen;
}

Task<Result<QString>> ScreenTextReader::read(std::optional<AppWindow> window) {
    desktop_.textRecognizer->prepare();
    const QRectF area = window ? window->frame : desktop_.capture->displays().value(0);
    const QImage picture = CO_TRY(
        co_await (window ? desktop_.capture->grabWindow(*window) : desktop_.capture->grab(area)));
    // The recognizer and rowsOf must get the same area: the one places the boxes by it, the other
    // subtracts its corner.
    const QList<TextBox> boxes = CO_TRY(co_await desktop_.textRecognizer->read(picture, area));
    co_return rowsOf(boxes, area);
}

Task<std::optional<QString>> ScreenTextReader::context() {
    const Result<Capture> seen = co_await capture();
    if (!seen)
        qCWarning(screenLog) << "no text of the screen:" << seen.error().detail;
    co_return seen ? std::optional(seen->text) : std::nullopt;
}

} // namespace vebo
