#include "screen/operate/executor.h"

#include <QRegularExpression>

#include "base/characters.h"
#include "base/one_of.h"
#include "language/text_normalizer.h"
#include "platform/accessibility.h"
#include "platform/desktop.h"
#include "platform/mouse.h"
#include "screen/operate/input_guard.h"
#include "screen/perceive/perception.h"
#include "screen/perceive/screen_stream.h"

namespace vebo {

namespace {

using Kind = StepOutcome::Kind;

constexpr qsizetype longestTyped = 40; // what is longer is pasted

std::unexpected<Error> failed(const QString &reason) {
    return failure(Error::Code::unavailable, reason);
}

std::unexpected<Error> passwordField() {
    return failure(Error::Code::refused, localized("campo password", "password field"));
}

std::unexpected<Error> noElement() {
    return failed(localized("elemento non trovato", "element not found"));
}

/// What the desktop refuses is a failure like any other.
Result<> posted(const Result<> &result) {
    if (result)
        return {};
    return failed(localized("il desktop non lo accetta", "the desktop doesn't take it"));
}

const UINode *menuItem(const UINode &menu, const QStringList &path) {
    if (path.isEmpty())
        return &menu;
    const QString title = TextNormalizer::normalize(path.first());
    const auto item = std::ranges::find_if(menu.children, [&](const UINode &one) {
        return !title.isEmpty() && TextNormalizer::normalize(one.name) == title;
    });
    return item == menu.children.end() ? nullptr : menuItem(*item, path.mid(1));
}

} // namespace

Executor::Executor(Clock &clock, Perception &eyes, ScreenStream &stream, const InputGuard &guard)
    : clock_(clock)
    , eyes_(eyes)
    , desktop_(eyes.desktop)
    , stream_(stream)
    , guard_(guard)
    , hand_(clock, *desktop_.mouse) {}

Task<StepOutcome> Executor::perform(ComputerAction action, ScreenLook look) {
    look_ = std::move(look);
    const bool isWatched = !isOneOf<act::OpenApp, act::Wait>(action);
    if (isOneOf<act::Type, act::Key>(action))
        if (const Result<> free = co_await keyboardIsFree(); !free)
            co_return StepOutcome{Kind::failed, free.error().message};
    FocusState before;
    if (isWatched) {
        baseline_ = co_await stream_.signature();
        focus_ = co_await KeyboardFocus::read(eyes_);
        before = co_await stateOf(focus_);
    }
    Result<> done = stillInCharge();
    if (done)
        done = co_await std::visit([this](const auto &one) { return carryOut(one); }, action);
    if (!done)
        co_return StepOutcome{done.error().code == Error::Code::refused ? Kind::blocked
                                                                        : Kind::failed,
                              done.error().message};
    if (!isWatched)
        co_return StepOutcome{Kind::changed};
    if (isOneOf<act::OpenURL>(action))
        co_return co_await observe(2s, 3s, before);
    co_return co_await observe(isOneOf<act::Type>(action) ? 400ms : 600ms, 2s, before);
}

Task<StepOutcome> Executor::observe(milliseconds patience, milliseconds timeout,
                                    FocusState before) {
    if (!baseline_) {
        co_await clock_.pause(500ms);
        co_return StepOutcome{Kind::changed};
    }
    if (const auto region = co_await stream_.settle(*baseline_, patience, timeout))
        co_return StepOutcome{.kind = Kind::changed, .region = region};
    const FocusState after = co_await stateOf(co_await KeyboardFocus::read(eyes_));
    co_return StepOutcome{after == before ? Kind::unchanged : Kind::changed};
}

Task<Executor::FocusState> Executor::stateOf(KeyboardFocus focus) {
    FocusState state;
    for (const UINode &node : focus.nodes)
        state.elements += node.element;
    if (const UINode *field = focus.field())
        state.content = co_await desktop_.accessibility->content(field->element);
    co_return state;
}

Result<> Executor::stillInCharge() const {
    if (guard_.trip())
        return failed(localized("annullato", "cancelled"));
    return {};
}

Task<Result<>> Executor::glideTo(std::optional<QPointF> point) {
    if (!point)
        co_return noElement();
    CO_TRY(posted(co_await hand_.glide(*point)));
    co_await clock_.pause(40ms); // what lights up under the pointer is not the action's doing
    baseline_ = co_await stream_.signature();
    // The model's picture doesn't show the notch, whose buttons are for the user alone.
    if (desktop_.windows->ownHasPointer())
        co_return failed(localized("coperto dal notch", "covered by the notch"));
    co_return stillInCharge();
}

Task<Result<>> Executor::carryOut(act::Point action) {
    using How = act::Point::How;
    CO_TRY(co_await glideTo(look_.point(action.target)));
    if (action.how == How::hover)
        co_return Result<>();
    co_return posted(
        co_await hand_.click(action.how == How::rightClick ? Qt::RightButton : Qt::LeftButton,
                             action.how == How::doubleClick ? 2 : 1));
}

Task<Result<>> Executor::carryOut(act::Drag action) {
    const auto end = look_.point(action.to);
    CO_TRY(co_await glideTo(end ? look_.point(action.from) : std::nullopt));
    co_return posted(co_await hand_.dragTo(*end));
}

Task<Result<>> Executor::carryOut(act::Scroll action) {
    const auto point = action.at ? look_.point(*action.at) : std::nullopt;
    CO_TRY(co_await glideTo(point.value_or(look_.display.center())));
    co_return posted(desktop_.mouse->scroll(action.notches));
}

/// After an answer that was typed, the notch needs a moment to give the keyboard back.
Task<Result<>> Executor::keyboardIsFree() {
    for (int look = 0; desktop_.windows->ownHasKeyboard(); ++look) {
        if (look == 20)
            co_return failed(localized("la tastiera è nel notch", "the notch has the keyboard"));
        co_await clock_.pause(100ms);
    }
    co_return Result<>();
}

Task<Result<>> Executor::carryOut(act::Type action) {
    if (focus_.isSecure)
        co_return passwordField();
    if (!focus_.app)
        co_return failed(
            localized("nessuna finestra ha la tastiera", "no window has the keyboard"));
    if (characterCount(action.text) <= longestTyped || focus_.isTerminal())
        co_return co_await typeKeyByKey(action.text);
    CO_TRY(posted(co_await desktop_.text->beginPaste({{"text/plain", action.text.toUtf8()}})));
    pasteEnd_ = clock_.uptime() + TextBridge::longestPaste;
    co_return Result<>();
}

Task<Result<>> Executor::typeKeyByKey(QString text) {
    static const QRegularExpression afterTabOrReturn(R"((?<=[\t\n]))");
    bool isFirst = true;
    for (const QString &part : text.split(afterTabOrReturn, Qt::SkipEmptyParts)) {
        if (!std::exchange(isFirst, false)) { // they may have led to a password
            co_await clock_.pause(300ms);
            if ((co_await KeyboardFocus::read(eyes_)).isSecure)
                co_return passwordField();
        }
        const QStringList all = characters(part);
        for (qsizetype first = 0; first < all.size(); first += 16) {
            CO_TRY(stillInCharge());
            CO_TRY(co_await keyboardIsFree());
            CO_TRY(posted(co_await desktop_.keyboard->type(all.mid(first, 16).join(QString()))));
            co_await clock_.pause(12ms);
        }
    }
    co_return Result<>();
}

Task<Result<>> Executor::carryOut(act::Key action) {
    const Qt::Key key = action.keys.key();
    const bool isShortcut = action.keys.keyboardModifiers().testFlag(Qt::ControlModifier);
    const bool pastes = isShortcut && key == Qt::Key_V;
    const bool leaves = key == Qt::Key_Return || key == Qt::Key_Tab || key == Qt::Key_Escape;
    if (focus_.isSecure && (pastes || !(isShortcut || leaves)))
        co_return passwordField();
    if (const milliseconds left = pasteEnd_ - clock_.uptime(); pastes && left > 0ms) {
        co_await clock_.pause(left); // it is the user's clipboard that is meant
        CO_TRY(stillInCharge());
    }
    co_return posted(desktop_.keyboard->press(action.keys));
}

Task<Result<>> Executor::carryOut(act::OpenApp action) {
    const auto entry = eyes_.apps.installed(action.name);
    if (!entry)
        co_return failed(localized("app «%1» non trovata", "app “%1” not found").arg(action.name));
    const QList<AppWindow> windows = desktop_.windows->list();
    const auto isIts = [&](const AppWindow &window) { return isWindowOf(window, *entry); };
    const auto open = std::ranges::find_if(windows, isIts);
    if (!co_await (open != windows.end() ? desktop_.windows->activate(open->id)
                                         : desktop_.applications->start(*entry)))
        co_return failed(localized("«%1» non si apre", "“%1” doesn't open").arg(action.name));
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
    co_return bar ? *bar : UINode();
}

/// One that was opened to read its items may stay when one of them is chosen without a click.
Task<> Executor::closeMenu(UINode title) {
    for (int look = 0; look < 3 && !title.children.empty(); ++look) {
        co_await clock_.pause(100ms);
        if (guard_.trip() ||
            !co_await desktop_.accessibility->frame(title.children.front().element))
            co_return;
        (void)desktop_.keyboard->press(Qt::Key_Escape);
    }
}

Task<Result<>> Executor::carryOut(act::Menu action) {
    UINode bar = co_await menuBar();
    const UINode *const title = menuItem(bar, action.path.first(1));
    const bool isOpened = title && !menuItem(bar, action.path) && !guard_.trip() &&
                          co_await desktop_.accessibility->choose(title->element);
    if (isOpened) { // some programs fill a menu only when it opens
        co_await clock_.pause(350ms);
        bar = co_await menuBar();
    }
    CO_TRY(stillInCharge());
    const UINode *const item = menuItem(bar, action.path);
    const bool isChosen =
        item && item->isEnabled && co_await desktop_.accessibility->choose(item->element);
    if (const UINode *const menu = isOpened ? menuItem(bar, action.path.first(1)) : nullptr)
        co_await closeMenu(*menu);
    if (isChosen)
        co_return Result<>();
    co_return failed(localized("menu non trovato", "menu not found"));
}

Task<Result<>> Executor::carryOut(act::Wait action) {
    co_await clock_.pause(milliseconds(std::lround(action.seconds * 1000)));
    co_return Result<>();
}

} // namespace vebo
