#include "screen/perceive/perception.h"

#include "base/characters.h"
#include "base/stable_sort.h"
#include "base/text.h"
#include "base/worker.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "screen/perceive/hidden_pages.h"
#include "screen/screen_log.h"

namespace vebo {

namespace {

Task<> removeHiddenPages(Desktop &desktop, std::vector<UINode> &windows, QRectF display) {
    const Result<QImage> picture = co_await desktop.capture->grab(display);
    if (!picture)
        co_return;
    const auto text = co_await desktop.textRecognizer->read(*picture, display);
    HiddenPages::remove(windows, text.value_or(QList<TextBox>()));
}

std::optional<AppWindow> largestWindow(const RunningApp &app) {
    const auto area = [](const AppWindow &window) {
        const QSizeF size = window.frame.size();
        return size.width() > 120 && size.height() > 80 ? size.width() * size.height() : 0;
    };
    const AppWindow largest = std::ranges::max(app.windows, {}, area);
    return area(largest) > 0 ? std::optional(largest) : std::nullopt;
}

/// From the top. Lines whose height hardly differs from that of a row's first line stand in that
/// row.
QString rowsOf(QList<TextBox> lines, const QRectF &area) {
    const double tolerance = 0.012 * area.height();
    const auto height = [](const TextBox &line) { return line.frame.center().y(); };
    stableSort(lines, [&](const TextBox &line) { return -height(line); });
    QStringList rows;
    for (auto first = lines.begin(); first != lines.end();) {
        const auto end = std::find_if(first, lines.end(), [&](const TextBox &line) {
            return height(*first) - height(line) > tolerance;
        });
        stableSort(std::ranges::subrange(first, end),
                   [](const TextBox &line) { return line.frame.x(); });
        QStringList row;
        for (; first != end; ++first)
            row += first->text;
        rows += row.join(' ');
    }
    return rows.join('\n');
}

} // namespace

Task<std::optional<UIScan>> Perception::scan(QRectF display, QString question,
                                             std::optional<RunningApp> app) {
    if (!app)
        app = apps.front();
    if (!app)
        co_return std::nullopt;
    QList<AppWindow> windows = app->windows.mid(0, 4);
    windows.removeIf([&](const AppWindow &window) { return !window.frame.intersects(display); });
    const QList<ScreenLayer> layers = desktop.capture->layers();
    auto nodes = co_await desktop.accessibility->read(windows, {.withClosedMenus = true});
    if (HiddenPages::mayBeIn(nodes))
        co_await removeHiddenPages(desktop, nodes, display);
    UIScan found = co_await inThread([nodes = std::move(nodes), layers, display, question] {
        return UIScan::of(nodes, layers, display, question);
    });
    found.map.app = app->name;
    co_return found;
}

Task<std::optional<QRectF>> Perception::frame(UIElement element) {
    const auto place = co_await desktop.accessibility->frame(element);
    co_return place && place->width() > 1 && place->height() > 1 ? place : std::nullopt;
}

Task<Result<QString>> Perception::read(std::optional<AppWindow> window) {
    desktop.textRecognizer->prepare();
    const QRectF area = window ? window->frame : desktop.capture->displays().value(0);
    const QImage picture = CO_TRY(
        co_await (window ? desktop.capture->grabWindow(*window) : desktop.capture->grab(area)));
    const QList<TextBox> boxes = CO_TRY(co_await desktop.textRecognizer->read(picture, area));
    co_return rowsOf(boxes, area);
}

Task<std::optional<QString>> Perception::text() {
    const auto app = apps.front();
    const auto window = app ? largestWindow(*app) : std::nullopt;
    const Result<QString> rows = co_await read(window);
    if (!rows) {
        qCWarning(screenLog) << "no text of the screen:" << rows.error().detail;
        co_return std::nullopt;
    }
    QString text = localized("SCHERMO — app: ", "SCREEN — app: ") +
                   (app && !app->name.isEmpty() ? app->name : "?");
    if (window && !window->title.isEmpty())
        text += localized(" · finestra: ", " · window: ") + window->title;
    co_return text + '\n' +
        (rows->isEmpty() ? localized("(nessun testo leggibile)", "(no readable text)")
                         : shortened(*rows, 1500));
}

} // namespace vebo
