/*
 * Finds the program behind a list of the X server's windows on the accessibility bus, and pairs
 * its windows with theirs. Applications are picked by process number, or by title where none has
 * that number; then the sizes, titles and states that they describe decide which window is which,
 * and how the program's coordinates turn into points on the screen. Answers arrive in callbacks
 * that write into local variables, so a stage reads its results after finish(), and the next one
 * asks with what was read. Without a match the program comes back with no windows.
 */
#include "platform/linux/atspi/atspi_program.h"

#include <mutex>
#include <thread>

#include <QCoreApplication>
#include <QSet>

#include "platform/linux/atspi/atspi_terms.h"

namespace vebo::AtSpi {

namespace {

using namespace std::chrono_literals;

/// A window as its program knows it.
struct Described {
    Object application;
    Object object;
    QString name;
    QRect frame;
    States states;
};

// Only asks: the caller has to finish() before it reads what is in the deque. Each answer writes
// through a pointer to its element, and appending to a deque leaves the elements where they are.
void describeWindows(Calls &calls, const Object &application, std::deque<Described> &all) {
    const auto describe = [&calls, &all, application](const QList<Object> &windows) {
        for (const Object &window : windows) {
            Described *const one = &all.emplace_back(application, window);
            calls.get<QString>(window, "Accessible", "Name",
                               [one](const QString &name) { one->name = name; });
            calls.ask<QRect>(window, "Component", "GetExtents", {onScreen},
                             [one](const QRect &frame) { one->frame = frame; });
            calls.ask<QList<quint32>>(window, "Accessible", "GetState", {},
                                      [one](const auto &bits) { one->states = States::of(bits); });
        }
    };
    calls.ask<QList<Object>>(application, "Accessible", "GetChildren", {}, describe);
}

/// The windows of the process. One in a sandbox has another number on the bus than on its windows:
/// it is known by the title instead.
std::deque<Described> windowsOfProgram(const ServerWindow &window) {
    Calls calls(1s);
    QList<Object> own, others;
    const auto sort = [&](const QList<Object> &applications) {
        for (const Object &application : applications)
            calls.askProcessID(application.program, [&, application](qint64 id) {
                if (id != QCoreApplication::applicationPid())
                    (id == window.processID ? own : others) += application;
            });
    };
    calls.ask<QList<Object>>({"org.a11y.atspi.Registry", "/org/a11y/atspi/accessible/root"},
                             "Accessible", "GetChildren", {}, sort);
    calls.finish();

    std::deque<Described> found;
    for (const Object &application : own)
        describeWindows(calls, application, found);
    calls.finish();
    if (!own.isEmpty() || window.title.isEmpty())
        return found;

    Calls toStrangers(200ms);
    for (const Object &application : others)
        describeWindows(toStrangers, application, found);
    toStrangers.finish();
    // The first window with this very title decides the program. Its other windows stay too, since
    // they may be wanted under titles of their own. The program is copied out before erasing makes
    // the iterator invalid.
    const auto titled = std::ranges::find(found, window.title, &Described::name);
    const QString program = titled == found.end() ? QString() : titled->application.program;
    std::erase_if(found, [&](const Described &one) { return one.application.program != program; });
    return found;
}

/// Programs count in points of their own, some from their window's corner. What they say of the
/// window itself tells how.
struct Fit {
    double error = 1e9; ///< in pixels
    QTransform toPixels;

    // The widths set the scale and the heights test it. Described as 800 by 600, an outline of
    // 1600 by 1200 gives scale 2 and error 0; one of 1700 by 1300 gives 2.125 and an error of 25 +
    // 1.25. Where no scale lies between 0.7 and 4.5, the error stays at 1e9, which find() refuses.
    static Fit of(const QRect &described, const ServerWindow &window) {
        Fit best;
        for (const QRect &outline : window.outlines) {
            const QTransform toOutline = fitting(described, outline);
            const double scale = toOutline.m11();
            const double error = std::abs(outline.height() - scale * described.height()) +
                                 10 * std::abs(scale - std::round(scale));
            if (scale > 0.7 && scale < 4.5 && error < best.error)
                best = {error, toOutline};
        }
        return best;
    }
};

Program::Toolkit toolkitOf(const Object &application) {
    Calls calls(1s);
    QString name, version;
    calls.get<QString>(application, "Application", "ToolkitName",
                       [&](const QString &answer) { name = answer.toLower(); });
    calls.get<QString>(application, "Application", "Version",
                       [&](const QString &answer) { version = answer; });
    calls.finish();
    using enum Program::Toolkit;
    if (name == "gtk")
        return version.startsWith("4") ? gtk4 : gtk3;
    return name == "chromium" ? chromium : other;
}

void wakeOnce(const Object &window) {
    static std::mutex mutex;
    static QSet<QString> awake;
    const std::scoped_lock lock(mutex); // whoever comes meanwhile waits as well
    if (awake.contains(window.program))
        return;
    Calls calls(1s);
    calls.ask<QMap<QString, QString>>(window, "Accessible", "GetAttributes", {},
                                      [](const auto &) {});
    // Without an answer the program isn't noted as awake, and the next call asks again.
    if (!calls.finish())
        return;
    awake += window.program;
    std::this_thread::sleep_for(350ms);
}

} // namespace

Program Program::find(const QList<ServerWindow> &wanted) {
    Program program;
    if (wanted.isEmpty())
        return program;
    std::deque<Described> all = windowsOfProgram(wanted.first());
    std::erase_if(all, [](const Described &one) { return one.frame.isEmpty(); });
    if (all.empty())
        return program;
    program.toolkit = toolkitOf(all.front().application);
    if (program.toolkit != Toolkit::gtk4)
        std::erase_if(all, [](const Described &one) { return !one.states.has(State::showing); });

    for (const ServerWindow &window : wanted) {
        const auto doubt = [&](const Described &one) {
            const Fit fit = Fit::of(one.frame, window);
            // Near zero when the program counts from the screen's corner: described at 100, 50 and
            // real at 200, 100 with scale 2, the shift is 200 - 2 * 100 = 0. Described at 0, 0, it
            // would be 200 and 100.
            const bool isInPlace = std::abs(fit.toPixels.dx()) + std::abs(fit.toPixels.dy()) < 4;
            return fit.error + (one.name == window.title ? 0 : 100) + (isInPlace ? 0 : 10) +
                   (one.states.has(State::active) ? 0 : 1);
        };
        const auto best = std::ranges::min_element(all, {}, doubt);
        // A perfect fit with another title, out of place and inactive, comes to 111 and passes;
        // with 10 pixels of error more it is refused.
        if (best == all.end() || doubt(*best) > 120)
            continue;
        // Qt applies the left factor first: to pixels, then to points.
        program.windows +=
            {best->object, Fit::of(best->frame, window).toPixels * window.toPoints, window.number};
        // Once taken, it can't serve a second wanted window; what is left over at the end may be a
        // pop-up.
        all.erase(best);
    }
    if (program.windows.isEmpty())
        return program;
    for (const QRect &place : wanted.first().popUps)
        program.popUpPlaces += wanted.first().toPoints.mapRect(QRectF(place));
    for (const Described &other : all)
        if (other.name.isEmpty() && program.toolkit != Toolkit::gtk4)
            program.popUps += {other.object, program.windows.first().toScreen, 0};
    if (program.toolkit == Toolkit::chromium)
        wakeOnce(program.windows.first().object);
    return program;
}

} // namespace vebo::AtSpi
