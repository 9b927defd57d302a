/*
 * Matches a model's reply against the controls known for the screen and yields the places to show.
 * findStops waits for the controls only where they can matter; a GroundedStops then settles which
 * spots are meant and adds them one by one. A control with a frame gives a stop there, a spot
 * without an id or a matching control falls back on the model's coordinates, and a command without
 * a frame is reached through its menu, which may be opened with the mouse.
 */
#include "screen/guide/grounded_stops.h"

#include <QLineF>
#include <QRegularExpression>

#include "language/screen_request.h"
#include "model/buddy/buddy_stop.h"
#include "platform/desktop.h"
#include "platform/mouse.h"
#include "screen/guide/sight.h"
#include "screen/operate/input_guard.h"
#include "screen/operate/input_synth.h"
#include "screen/perceive/grounding.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

// Waited after a click or a hover before the frames of the menu's items are asked for.
constexpr milliseconds menuOpens = 350ms;

// The point stays the frame's centre while the rectangle around it grows by the margin on each
// side: 20 by 10 with {4, 4} becomes 28 by 18.
BuddyStop stopAt(const QRectF &frame, QPointF margin, const QString &label, StepAction action) {
    return {frame.center(), frame.adjusted(-margin.x(), -margin.y(), margin.x(), margin.y()), label,
            action};
}

GroundedSpot spotOn(const UIControl &control, StepAction action) {
    return {.label = control.label, .action = action, .element = control.id};
}

/// Whether it names anything that could be looked for.
bool hasNames(const GroundedReply &reply) {
    // Without spots a name can only come from the sentence, where an opening quotation mark is the
    // sign of one. meantSpots then looks up the quoted names.
    static const QRegularExpression quote("[\"«“]");
    if (reply.spots.isEmpty())
        return reply.spoken.contains(quote);
    return std::ranges::any_of(reply.spots, [](const GroundedSpot &spot) { return !!spot.label; });
}

// Good for one find, as neither stops_ nor hasMenu_ is ever reset.
class GroundedStops {
public:
    GroundedStops(Clock &clock, Perception &eyes, const Sight &sight, UIMap targets,
                  const InputGuard *guard)
        : clock_(clock)
        , eyes_(eyes)
        , sight_(sight)
        , targets_(std::move(targets))
        , guard_(guard) {}

    Task<QList<BuddyStop>> find(GroundedReply reply, QString question) {
        // One after the other, since a spot may move the pointer, and addMenuTitle looks at the
        // stop before it.
        for (const GroundedSpot &spot : meantSpots(reply, question))
            co_await add(spot);
        // A single menu command can add several stops, so the cut comes last and counts stops, not
        // spots.
        co_return stops_.mid(0, 7);
    }

private:
    QList<GroundedSpot> meantSpots(const GroundedReply &reply, const QString &question) const {
        QList<GroundedSpot> spots = reply.spots;
        if (spots.isEmpty())
            for (const UIControl &control : targets_.quoted(reply.spoken))
                spots += spotOn(control, StepAction::click);

        // Empty without controls, which leaves the spots as they are.
        const auto asked = sight_.hasControls() ? targets_.directMatch(question) : std::nullopt;
        const auto isAsked = [&](const GroundedSpot &spot) {
            // Resolved from id and label just as in add, so both settle on the same control. A
            // spot without an id doesn't count as the one asked for.
            return spot.element && targets_.resolve(spot.element, spot.label) == asked;
        };
        if (!asked || std::ranges::any_of(spots, isAsked))
            return spots;
        // Several spots were steps on a way, so the first one's action says nothing of this
        // control and it gets a click. A single spot passes on its action, and none gives the
        // default of GroundedSpot.
        return {spotOn(*asked, spots.size() > 1 ? StepAction::click : spots.value(0).action)};
    }

    /// The control of that name; of two with the same name, the nearer one.
    std::optional<UIControl> namedNear(const GroundedSpot &spot) const {
        // From the control's centre to the aim. With a centre at 500, 500 an aim at 596, 572 is
        // exactly 120 away, and that is already too far.
        constexpr double farthest = 120; // in the model's thousandths
        const auto distance = [&](const UIControl &control) {
            const QRectF seen = Grounding::normalizedRect(*control.frame, sight_.display);
            return QLineF(seen.center(), spot.point).length();
        };
        UIMap near;
        for (const UIControl &control : targets_.controls)
            if (control.frame && distance(control) < farthest)
                near.controls += control;
        // Nearest first, so that the find_if below stops at the closest. The sort calls distance
        // again, which dereferences the frame, so controls without one must have been dropped
        // above.
        std::ranges::sort(near.controls, {}, distance);
        const QString label = spot.label.value_or(QString());
        const QString name = ScreenRequest::controlName(label);
        // The label as the model wrote it goes before what controlName makes of it.
        for (const QString &wanted : {label, name})
            if (const auto named = near.bestMatch(wanted))
                return named;
        // A program may call its "Open" by the whole tip: "Open recent document (Ctrl+K)".
        const QSet<QString> stems = UIMap::stems(name.isEmpty() ? label : name);
        // All the wanted stems have to occur, in whatever order. An empty set would be contained
        // in every label, hence the first condition.
        const auto longer = std::ranges::find_if(near.controls, [&](const UIControl &control) {
            return !stems.isEmpty() && UIMap::stems(control.label).contains(stems);
        });
        return longer == near.controls.end() ? std::nullopt : std::optional(*longer);
    }

    // An id that resolves to no control adds no stop, rather than relying on the spot's point;
    // only spots without an id may fall back on coordinates.
    Task<> add(GroundedSpot spot) {
        const auto control =
            spot.element ? targets_.resolve(spot.element, spot.label) : namedNear(spot);
        const QString label = spot.label.value_or(control ? control->label : QString());
        if (!control && !spot.element) {
            stops_ += {Grounding::screenPoint(spot.point, sight_.display),
                       spot.box ? std::optional(Grounding::screenRect(*spot.box, sight_.display))
                                : std::nullopt,
                       label, spot.action};
        } else if (control && control->frame) {
            stops_ += stopAt(*control->frame, {4, 4}, label, spot.action);
        } else if (control && !control->menuPath.isEmpty() && !std::exchange(hasMenu_, true)) {
            // The exchange is the last part of the condition, so only a command with a menu path
            // claims the one menu. A second such command adds nothing.
            const auto title = std::ranges::find_if(targets_.controls, [&](const UIControl &one) {
                return one.kind == UIControl::Kind::menu && one.label == control->menuPath.first();
            });
            if (title == targets_.controls.end() || !title->frame)
                co_return;
            const bool isOpen = co_await openMenu(*title);
            // Once open, the title stands for itself and the deeper stops follow. Otherwise its
            // label has to tell the whole way, as in File ▸ Export ▸ PDF.
            addMenuTitle(*title, isOpen ? control->menuPath.first(1) : control->menuPath);
            if (isOpen)
                co_await goThroughMenu(*control, label);
        }
    }

    void addMenuTitle(const UIControl &title, const QStringList &path) {
        // The model may have named the title as a step of its own just before the command. The
        // same place twice in a row is kept once, with the earlier label.
        if (stops_.isEmpty() || stops_.last().point != title.frame->center())
            stops_ += stopAt(*title.frame, {3, 2}, path.join(" ▸ "), StepAction::click);
    }

    /// While the user types, the letters would choose its commands.
    Task<bool> openMenu(UIControl title) {
        Desktop &desktop = eyes_.desktop;
        // Asked again after the glide, as the user may begin to type while the pointer is on its
        // way. Without a guard nothing is clicked.
        if (!guard_ || isKeyboardTheUsers(desktop, *guard_) ||
            !co_await sight_.screen.stillHas(desktop, title))
            co_return false;
        InputSynth hand(clock_, *desktop.mouse);
        if (!co_await hand.glide(title.frame->center()) || isKeyboardTheUsers(desktop, *guard_))
            co_return false;
        // Not used by name, but its lifetime counts: it is held through the click and the pause
        // and let go when the coroutine returns.
        const std::shared_ptr<void> way = desktop.mouse->reachThroughOwnWindows();
        const bool isOpen = (co_await hand.click(Qt::LeftButton)).has_value();
        co_await clock_.pause(menuOpens);
        co_return isOpen;
    }

    /// Some menus take the pointer's coming for no movement, so it moves twice.
    Task<> hover(QPointF point) {
        Mouse &mouse = *eyes_.desktop.mouse;
        // First 6 to the left, then the point itself. If a move fails there is no submenu to wait
        // for.
        if (!mouse.moveTo(point - QPointF(6, 0)))
            co_return;
        co_await clock_.pause(50ms);
        if (mouse.moveTo(point))
            co_await clock_.pause(menuOpens);
    }

    /// A busy program gets a little longer to show it.
    Task<std::optional<QRectF>> frameOnceOpen(UIElement item) {
        if (const auto frame = co_await eyes_.frame(item))
            co_return frame;
        // Another 700 ms, on top of the 350 that a click or a completed hover has already waited.
        // After that an item without a frame counts as not shown.
        co_await clock_.pause(2 * menuOpens);
        co_return co_await eyes_.frame(item);
    }

    Task<> goThroughMenu(UIControl command, QString label) {
        const QStringList &path = command.menuPath;
        // For File, Export, PDF this handles depth 1 alone, Export, found by the path File,
        // Export. The title has its stop already, and the command itself follows after the loop.
        for (qsizetype depth = 1; depth < path.size() - 1; ++depth) {
            const auto submenu = sight_.scan->menuItem(path.first(depth + 1));
            const auto frame = submenu ? co_await frameOnceOpen(*submenu) : std::nullopt;
            // The stops so far are kept, and the command is still asked for its own frame below.
            if (!frame)
                break;
            stops_ += stopAt(*frame, {2, 1}, path[depth], StepAction::move);
            co_await hover(frame->center());
        }

        if (const auto frame = co_await frameOnceOpen(command.element))
            stops_ += stopAt(*frame, {2, 1}, (label + ' ' + command.shortcut).trimmed(),
                             StepAction::click);
    }

    Clock &clock_;
    Perception &eyes_;
    const Sight &sight_;
    UIMap targets_;
    const InputGuard *guard_;
    bool hasMenu_ = false; ///< only one can be open
    QList<BuddyStop> stops_;
};

} // namespace

Task<QList<BuddyStop>> findStops(Clock &clock, Perception &eyes, Sight sight, GroundedReply reply,
                                 QString question, const InputGuard *guard) {
    UIMap targets; // words may still be being read, which is not waited for in vain
    if (sight.hasControls() || hasNames(reply))
        targets = co_await sight.targets(clock);
    // Borrows clock, eyes and sight, so it has to be awaited here, while this coroutine's frame
    // keeps sight alive.
    GroundedStops search(clock, eyes, sight, std::move(targets), guard);
    co_return co_await search.find(reply, question);
}

} // namespace vebo
