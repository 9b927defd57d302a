/*
 * Carries out one action with mouse, keyboard and accessibility, then judges from the screen
 * whether it did anything. perform() asks the gate, notes how things are beforehand, hands the
 * action to the carryOut() for its type, and lets observe() compare. Actions with the pointer go
 * through glideTo(), which renews the picture to compare with and asks the gate again at the spot.
 * The picture, the place and the front window are members shared by these steps, so they must be
 * noted before the action touches anything.
 */
#include "screen/operate/executor.h"

#include <QRegularExpression>

#include "base/one_of.h"
#include "language/text_normalizer.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/mouse.h"
#include "platform/screen_capture.h"
#include "screen/operate/step_failure.h"
#include "screen/perceive/perception.h"

namespace vebo {

namespace {

using Kind = StepOutcome::Kind;

std::unexpected<Error> noElement() {
    return failed(localized("elemento non trovato", "element not found"));
}

// Goes down the tree one title at a time and returns a pointer into it, so the tree must outlive
// the result. An empty path is the menu itself.
const UINode *menuItem(const UINode &menu, const QStringList &path) {
    if (path.isEmpty())
        return &menu;
    const QString title = TextNormalizer::normalize(path.first());
    // The exact name is tried first, so that of two items that look alike once normalized the one
    // really meant is taken.
    auto item = std::ranges::find(menu.children, path.first(), &UINode::name);
    if (item == menu.children.end())
        item = std::ranges::find_if(menu.children, [&](const UINode &one) {
            // A title of which normalizing leaves nothing must not match an item without a name.
            return !title.isEmpty() && TextNormalizer::normalize(one.name) == title;
        });
    return item == menu.children.end() ? nullptr : menuItem(*item, path.mid(1));
}

/// The names that are there in place of the first one that isn't: "File, Edit, View".
QString namesBeside(const UINode &menu, const QStringList &path) {
    const UINode *below = &menu;
    // For File, Sav the walk stops at File, and the names below File are listed, 30 at most.
    for (const QString &title : path)
        if (const UINode *const next = menuItem(*below, {title}))
            below = next;
        else
            break;
    QStringList names;
    for (const UINode &item : below->children)
        if (!item.name.isEmpty())
            names += item.name;
    return names.mid(0, 30).join(", ");
}

} // namespace

Executor::Executor(Clock &clock, Perception &eyes, ScreenStream &stream, ActionGate &gate)
    : clock_(clock)
    , eyes_(eyes)
    , desktop_(eyes.desktop)
    , stream_(stream)
    , gate_(gate)
    , hand_(clock, *desktop_.mouse)
    , typing_(clock, eyes, gate) {}

Task<> Executor::approach(ComputerAction action) {
    const auto target = targetOf(action);
    if (const auto point = target ? gate_.look().point(*target) : std::nullopt)
        (void)co_await glideTo(point); // whoever acts there finds out what speaks against it
}

Task<StepOutcome> Executor::perform(ComputerAction action, bool isLineNew) {
    // Opening an app and waiting aren't compared with the screen before: when they succeed, they
    // count as a change.
    const bool isWatched = !isOneOf<act::OpenApp, act::Wait>(action);
    FocusState before;
    Result<> done = co_await gate_.pass(action);
    if (done && isWatched) {
        // All of this has to be read before the action, or its effect would already be part of
        // what it is compared with.
        place_ = placeOf(action);
        front_ = windowInFront();
        co_await notePicture();
        before = co_await focusState();
        typing_.focus = before.focus;
        typing_.isLineNew = isLineNew;
        // Keys go to whatever has the focus at that moment. If that isn't a place the gate counts
        // as seen, the step ends here, before anything is typed.
        if (isOneOf<act::Type, act::Key>(action) && !gate_.isSeen(before.focus))
            co_return StepOutcome{Kind::outdated, localized("un altro campo ha la tastiera",
                                                            "another field has got the keyboard")};
        gate_.willAct();
    }
    if (done)
        done = co_await std::visit([this](const auto &one) { return carryOut(one); }, action);
    if (!done) {
        const Error::Code code = done.error().code;
        // A refusal is told apart from a target that has gone, because one is blocked and the
        // other calls for a new look. All other errors count as failed.
        co_return StepOutcome{code == Error::Code::refused    ? Kind::blocked
                              : code == Error::Code::notFound ? Kind::outdated
                                                              : Kind::failed,
                              done.error().message};
    }
    if (!isWatched)
        co_return StepOutcome{Kind::changed};
    const bool mayShowLate = // and what a busy program was typed must not be typed twice
        isOneOf<act::OpenURL, act::Type>(action);
    StepOutcome outcome = co_await observe(mayShowLate ? 3s : 600ms, mayShowLate ? 3s : 2s, before);
    // Added whatever the outcome is, so a field that changed to something else than was typed is
    // told, too.
    if (const auto *type = std::get_if<act::Type>(&action))
        outcome.reason = co_await otherContent(type->text, before.focus);
    co_return outcome;
}

/// Programs complete and correct what one writes: a table makes 171 of 0171.
Task<QString> Executor::otherContent(QString typed, KeyboardFocus place) {
    // A final Enter or Tab moves on. A cell is therefore checked only after one, and any other
    // field only without one: “0171” with Enter in a cell is read back, without Enter it isn't.
    // Text of several lines is left out, and so is a formula, which shows its result.
    const bool hasLeft = typed.endsWith('\n') || typed.endsWith('\t');
    const UINode *const node = place.cell() ? place.cell() : place.field();
    const QString text = typed.trimmed();
    // A cell shows only what has been entered, and any other line is gone by then.
    if (!node || text.isEmpty() || hasLeft == !place.cell() || text.contains('\n') ||
        text.startsWith('='))
        co_return QString();
    const QString held =
        (co_await heldIn(*desktop_.accessibility, *node)).value_or("").simplified();
    // Where there are several lines the typed text need only occur, but not as the start of a
    // longer word: “Rom” isn't found in “Rome”. A place with one line must hold exactly the text,
    // so 171 for a typed 0171 is reported.
    const QRegularExpression whole(QRegularExpression::escape(text.simplified()) + "(?!\\w)");
    if (held.isEmpty() || (place.hasLines() ? held.contains(whole) : held == text.simplified()))
        co_return QString();
    co_return localized("; lì c'è ora «%1»", "; the field holds “%1” now").arg(held);
}

Task<StepOutcome> Executor::observe(milliseconds patience, milliseconds timeout,
                                    FocusState before) {
    // Without a picture from before there is nothing to compare, so after a moment the action gets
    // the benefit of the doubt.
    if (!baseline_) {
        co_await clock_.pause(500ms);
        co_return StepOutcome{Kind::changed};
    }
    if (const auto region =
            co_await stream_.settle({*baseline_, place_, gate_.motion()}, patience, timeout))
        co_return StepOutcome{.kind = Kind::changed, .region = region};
    // The picture is asked first, then the window in front, then the focus and its content. Only
    // when all three are the same does the action count as having done nothing.
    if (windowInFront() != front_)
        co_return StepOutcome{Kind::changed};
    const FocusState after = co_await focusState();
    co_return StepOutcome{after == before ? Kind::unchanged : Kind::changed};
}

Task<> Executor::notePicture() {
    const Result<ScreenImage> now = co_await stream_.current();
    // A failed capture clears the old picture, which would otherwise show changes that this action
    // didn't make.
    baseline_ = now ? std::optional(now->image) : std::nullopt;
}

/// Nothing answers in another window, where others may be at work.
QRectF Executor::placeOf(const ComputerAction &action) const {
    const auto target = targetOf(action);
    const auto point = target ? gate_.look().point(*target) : std::nullopt;
    const auto window = point ? desktop_.windows->at(*point) : desktop_.windows->active();
    // A page may open in another window than the active one, so the whole display is watched for
    // it. The same goes when there is no window at that place.
    return window && !isOneOf<act::OpenURL>(action) ? window->frame : stream_.displayFrame();
}

/// With its title, in which many editors tell what isn't saved.
QString Executor::windowInFront() const {
    const auto active = desktop_.windows->active();
    return active ? QString::number(active->id) + active->title : QString();
}

Task<Executor::FocusState> Executor::focusState() {
    FocusState state{co_await KeyboardFocus::read(eyes_), {}};
    // Without a field the content stays empty, and the comparison rests on the focus alone.
    if (const UINode *field = state.focus.field())
        state.content = co_await desktop_.accessibility->content(field->element);
    co_return state;
}

Task<Result<>> Executor::glideTo(std::optional<QPointF> point,
                                 std::optional<ComputerTarget> target) {
    if (!point)
        co_return noElement();
    CO_TRY(posted(co_await hand_.glide(*point)));
    co_await clock_.pause(40ms); // what lights up under the pointer is not the action's doing
    // Taken again once the pointer rests, in place of the picture from perform(). The gate comes
    // last, so that its answer is as fresh as can be when the press follows.
    co_await notePicture();
    co_return co_await gate_.passClick(target);
}

/// The model's picture doesn't show the notch, so the click goes through it.
Task<Result<>> Executor::click(Qt::MouseButton button) {
    // Held in a local because it has to last until the click has been posted.
    const std::shared_ptr<void> way =
        desktop_.windows->ownHasPointer() ? desktop_.mouse->reachThroughOwnWindows() : nullptr;
    // Read from the mouse rather than from the target, so that the last click is noted where it
    // really lands.
    const QPointF place = desktop_.mouse->position();
    gate_.hasClicked();
    if (const auto window = desktop_.windows->at(place))
        typing_.lastClick = {window->id, place};
    typing_.hasCalledMenu = button == Qt::RightButton;
    co_return posted(co_await hand_.click(button));
}

Task<Result<>> Executor::carryOut(act::Point action) {
    using How = act::Point::How;
    CO_TRY(co_await glideTo(gate_.look().point(action.target), action.target));
    if (action.how == How::hover)
        co_return Result<>();
    const auto control = gate_.look().control(action.target);
    // Where one press is enough, the second would be for whatever comes up then.
    using enum UIControl::Kind;
    // A double click on a button thus becomes a single one, while something of unknown kind gets
    // both presses.
    const bool takesTwo = !control || control->kind == row || control->kind == field ||
                          control->kind == text ||
                          control->kind == tab; // which gets another name so
    CO_TRY(co_await click(action.how == How::rightClick ? Qt::RightButton : Qt::LeftButton));
    if (action.how == How::doubleClick && takesTwo) {
        co_await clock_.pause(100ms); // in which it may open something there
        // The gate is asked again because the first press may have changed what lies there. Its
        // refusal is no error: the step ends well with one press.
        if (co_await gate_.passClick(action.target, false))
            CO_TRY(co_await click(Qt::LeftButton));
    }
    co_return Result<>();
}

Task<Result<>> Executor::carryOut(act::Drag action) {
    const auto end = gate_.look().point(action.to);
    // The end is looked up before anything moves. If it can't be found, the start is dropped as
    // well and glideTo() fails, so *end below always has a value.
    CO_TRY(co_await glideTo(end ? gate_.look().point(action.from) : std::nullopt, action.from));
    // What is marked in a text or a table would be moved, where the model wants to mark anew.
    if ((co_await KeyboardFocus::read(eyes_)).field())
        CO_TRY(posted(desktop_.keyboard->press(Qt::Key_Right)));
    const std::shared_ptr<void> way = desktop_.mouse->reachThroughOwnWindows();
    gate_.hasClicked();
    co_return posted(co_await hand_.dragTo(*end));
}

Task<Result<>> Executor::carryOut(act::Scroll action) {
    const ScreenLook &look = gate_.look();
    const auto active = desktop_.windows->active();
    // A target that has no point falls back like a missing one: to the middle of the active
    // window, or of the display when none is active.
    const QPointF place = (action.at ? look.point(*action.at) : std::nullopt)
                              .value_or((active ? active->frame : look.display).center());
    const bool isToTurn = action.at && look.thingAt(*action.at).isTurned();
    const auto window = desktop_.windows->at(place);
    // A thing that is itself turned needs the pointer right on it. Otherwise the look may choose a
    // better place within the same window.
    CO_TRY(co_await glideTo(
        isToTurn ? std::optional(place)
                 : look.placeToScroll(place, window ? window->frame : look.display)));
    const std::shared_ptr<void> way = desktop_.mouse->reachThroughOwnWindows();
    co_return posted(desktop_.mouse->scroll(action.notches));
}

Task<Result<>> Executor::carryOut(act::OpenApp action) {
    const auto entry = eyes_.apps.installed(action.name);
    if (!entry)
        co_return failed(localized("app «%1» non trovata", "app “%1” not found").arg(action.name));
    const QList<AppWindow> windows = desktop_.windows->list();
    const auto isIts = [&](const AppWindow &window) { return isWindowOf(window, *entry); };
    // A window that is already open is brought forward, and the app is started only when there is
    // none.
    const auto open = std::ranges::find_if(windows, isIts);
    if (!co_await (open != windows.end() ? desktop_.windows->activate(open->id)
                                         : desktop_.applications->start(*entry)))
        co_return failed(localized("«%1» non si apre", "“%1” doesn't open").arg(action.name));
    // Waits up to 3 seconds, 30 looks 100 ms apart, for a window of the app to come first in the
    // list. Running out of looks is no failure.
    for (int look = 0; look < 30 && !isIts(desktop_.windows->list().value(0)); ++look)
        co_await clock_.pause(100ms);
    co_await clock_.pause(300ms);
    co_return Result<>();
}

Task<Result<>> Executor::carryOut(act::OpenURL action) {
    if (!co_await desktop_.applications->open(action.url))
        co_return failed(localized("pagina non aperta", "page didn't open"));
    co_return Result<>();
}

Task<UINode> Executor::menuBar() {
    const auto app = eyes_.apps.front();
    const auto windows = co_await desktop_.accessibility->read(
        app ? app->windows.mid(0, 1) : QList<AppWindow>(), {.withClosedMenus = true});
    const auto isBar = [](const UINode &node) { return node.role == UINode::Role::menuBar; };
    const UINode *const bar = windows.empty() ? nullptr : windows.front().find(isBar);
    // Returned as a copy, because the tree it was found in ends with this call. An empty node
    // stands for no bar, and no title is found in it.
    co_return bar ? *bar : UINode();
}

/// By real clicks: asked to choose an item, some programs run its whole dialog before they answer.
Task<Result<>> Executor::carryOut(act::Menu action) {
    CO_TRY(co_await typing_.leaveMenus());
    // For File, Export, PDF the first round clicks File, the second only rests on Export to open
    // its submenu, and the third clicks PDF.
    for (qsizetype depth = 1; depth <= action.path.size(); ++depth) {
        const auto frame = co_await menuItemFrame(action.path.first(depth));
        if (!frame) {
            // The names are read while the menu is still open, before Escape closes it.
            const QString names = namesBeside(co_await menuBar(), action.path.first(depth));
            // One Escape for each level that was opened: two when the third title is missing. It
            // stops as soon as the gate objects, as the keys might then reach something else.
            for (; depth > 1 && co_await gate_.passClick({}); --depth)
                (void)desktop_.keyboard->press(Qt::Key_Escape);
            co_return failed(
                localized("menu non trovato", "menu not found") +
                (names.isEmpty() ? QString() : localized("; ci sono: ", "; there are: ") + names));
        }
        const QPointF from = desktop_.mouse->position(), to = frame->center();
        // From File at 40,10 to an item at 90,60 the pointer goes by way of 40,60. From there into
        // a submenu at 250,100 it goes by 250,60, staying on the item that holds the submenu open.
        if (depth > 1) // straight down, or straight into the submenu: the neighbours open, too
            CO_TRY(co_await glideTo(depth == 2 ? QPointF(from.x(), to.y())
                                               : QPointF(to.x(), from.y())));
        CO_TRY(co_await glideTo(to));
        if (depth == 1 || depth == action.path.size())
            CO_TRY(co_await click(Qt::LeftButton));
        if (depth < action.path.size())
            co_await clock_.pause(350ms);
    }
    co_return Result<>();
}

/// Some programs fill a menu only when it opens, and busy ones take a moment to show it.
Task<std::optional<QRectF>> Executor::menuItemFrame(QStringList path) {
    for (int look = 0; look < 3; ++look) {
        const UINode bar = co_await menuBar();
        const UINode *const item = menuItem(bar, path);
        // A greyed item or one without a frame can't be clicked and counts as not there yet.
        if (item && item->frame && item->isEnabled)
            co_return item->frame;
        // A title in the bar needs no menu to open first, so one look is enough; deeper items get
        // three, 200 ms apart.
        if (path.size() == 1)
            break;
        co_await clock_.pause(200ms);
    }
    co_return std::nullopt;
}

Task<Result<>> Executor::carryOut(act::Wait action) {
    // Rounded to whole milliseconds, so 0.2 seconds become 200.
    co_await clock_.pause(milliseconds(std::lround(action.seconds * 1000)));
    co_return Result<>();
}

} // namespace vebo
