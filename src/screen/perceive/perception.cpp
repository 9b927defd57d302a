/*
 * Turns the windows of a program into a list of controls, or into rows of readable text. A scan
 * takes a program, reads the nodes of up to four of its windows, drops pages that a picture shows
 * to be hidden, and has the list built in another thread. For text, the largest window worth
 * reading, or else the display, is grabbed, recognised and put together in rows. Screen
 * coordinates grow upwards here: a greater y lies higher.
 */
#include "screen/perceive/perception.h"

#include "base/characters.h"
#include "base/log.h"
#include "base/stable_sort.h"
#include "base/text.h"
#include "base/worker.h"
#include "language/text_normalizer.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/text_recognizer.h"
#include "platform/ui_node.h"

namespace vebo {

namespace {

/// Some programs describe the hidden pages of a notebook as if they were shown. All lie in one
/// place, and the words that can be read there tell which is on show.
namespace HiddenPages {

using Nodes = std::vector<UINode>;

// Only the first node is asked whether it tells what shows: such a node isn't dropped for a
// sibling, yet it can be the rival that outdoes another. Frames are rounded outwards to whole
// units, so left edges at 10.2 and 10.4 count as the same.
bool shareFrame(const UINode &one, const UINode &other) {
    return !one.element.tellsWhatShows && one.frame && other.frame &&
           one.frame->toAlignedRect() == other.frame->toAlignedRect();
}

bool hasRival(const Nodes &siblings, const UINode &page) {
    return std::ranges::any_of(
        siblings, [&](const UINode &other) { return &other != &page && shareFrame(page, other); });
}

void collectWords(const UINode &node, QSet<QString> &words) {
    for (const QString &word : TextNormalizer::words(node.name))
        if (word.size() > 2)
            words += word;
    for (const UINode &child : node.children)
        collectWords(child, words);
}

/// High when many of its words can be read in its place, and few can't.
double visibility(const UINode &page, const QList<TextBox> &read) {
    QSet<QString> there;
    for (const TextBox &box : read)
        if (page.frame->contains(box.frame.center()))
            for (const QString &word : TextNormalizer::words(box.text))
                there += word;
    QSet<QString> own;
    collectWords(page, own);
    // The share of its words that were found, times their number: 8 of 10 give 6.4, 8 of 40 give
    // 1.6, and a single word that is found gives 1. A long page thus gains little from a few words
    // it has in common with the one on show.
    const double found = double((own & there).size());
    return own.isEmpty() ? 0 : found * found / double(own.size());
}

// Looks through the whole tree for siblings in one place, so that the picture and the reading of
// its text are spent only on programs where a page could be hidden.
bool mayBeIn(const Nodes &windows) {
    return std::ranges::any_of(windows, [&](const UINode &node) {
        return hasRival(windows, node) || mayBeIn(node.children);
    });
}

void remove(Nodes &siblings, const QList<TextBox> &read) {
    Nodes shown;
    for (const UINode &page : siblings) {
        const double own = visibility(page, read);
        // Only a strictly better rival hides a page. With equal scores, as when no text was read
        // and all have 0, every page stays.
        const bool isHidden = std::ranges::any_of(siblings, [&](const UINode &other) {
            return &other != &page && shareFrame(page, other) && visibility(other, read) > own;
        });
        if (!isHidden)
            shown.push_back(page);
    }
    // The siblings are replaced only now, since each was measured against the full list. Going on
    // with those that are left spares the work on children of hidden pages.
    siblings = std::move(shown);
    for (UINode &page : siblings)
        remove(page.children, read);
}

} // namespace HiddenPages

Task<> removeHiddenPages(Desktop &desktop, std::vector<UINode> &windows, QRectF display) {
    const Result<QImage> picture = co_await desktop.capture->grab(display);
    if (!picture)
        co_return;
    const auto text = co_await desktop.textRecognizer->read(*picture, display);
    // Text that can't be read counts as no text, which leaves the windows as they were, just as a
    // missing picture does.
    HiddenPages::remove(windows, text.value_or(QList<TextBox>()));
}

std::optional<AppWindow> largestWindow(const RunningApp &app) {
    const auto area = [](const AppWindow &window) {
        const QSizeF size = window.frame.size();
        // A window of 120 by 500 counts as 0, one of 121 by 81 as 9801. Small ones therefore lose
        // to any real window, and alone they give no window at all.
        return size.width() > 120 && size.height() > 80 ? size.width() * size.height() : 0;
    };
    // Needs at least one window, which a running program has. Of equally large ones the first
    // wins, and that is the one farther in front.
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
        // Measured from the row's first line, not from the line before, so that a slight slope
        // can't chain rows together. In an area 1000 high the tolerance is 12: after a line at
        // 500, one at 489 joins the row and one at 487 begins the next.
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
    // The four in front are taken before those off the display are left out, so a fifth window
    // isn't read even when the others lie elsewhere.
    QList<AppWindow> windows = app->windows.mid(0, 4);
    windows.removeIf([&](const AppWindow &window) { return !window.frame.intersects(display); });
    const QList<ScreenLayer> layers = desktop.capture->layers();
    auto nodes = co_await desktop.accessibility->read(windows, {.withClosedMenus = true});
    if (HiddenPages::mayBeIn(nodes))
        co_await removeHiddenPages(desktop, nodes, display);
    // The thread gets the nodes themselves and copies of the rest, so it shares no variable with
    // this coroutine; the nodes are gone here afterwards.
    UIScan found = co_await inThread([nodes = std::move(nodes), layers, display, question] {
        return UIScan::of(nodes, layers, display, question);
    });
    found.map.app = app->name;
    co_return found;
}

Task<std::optional<QRectF>> Perception::frame(UIElement element) {
    const auto place = co_await desktop.accessibility->frame(element);
    // A place no more than one unit wide or high counts as not shown.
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
    QString text = localized("SCHERMO — app: ", "SCREEN — app: ") + (app ? app->name : "?");
    if (window && !window->title.isEmpty())
        text += localized(" · finestra: ", " · window: ") + window->title;
    // The limit holds for the rows alone; the line with the program and its window comes on top of
    // it.
    co_return text + '\n' +
        (rows->isEmpty() ? localized("(nessun testo leggibile)", "(no readable text)")
                         : shortened(*rows, 1500));
}

} // namespace vebo
