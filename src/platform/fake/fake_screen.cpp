/*
 * Plays what is on the screens: screenshots, recognised text, mouse, user input and the controls
 * of windows, all from the fields of one FakeScreen. Its constructor puts these services into the
 * desktop, and each keeps references to both objects, which must outlive its use. They affect each
 * other through the shared fields: the mouse moves the pointer and adds strokes, which a later
 * grab paints, and a press on a menu bar changes the frames that accessibility reports. Actions
 * are noted through the desktop's perform(), which is also where a fault stops them.
 */
#include "platform/fake/fake_screen.h"

#include <QPainter>

#include "platform/fake/fake_desktop.h"
#include "platform/mouse.h"
#include "platform/screen_capture.h"

namespace vebo {

namespace {

// The screen is passed along because the desktop's own `screen` pointer isn't set yet while the
// constructor of FakeScreen makes these services.
template <typename Interface>
struct Fake : Interface {
    Fake(FakeDesktop &all, FakeScreen &itsScreen)
        : desktop(all)
        , screen(itsScreen) {}
    FakeDesktop &desktop;
    FakeScreen &screen;
};

struct FakeCapture : Fake<ScreenCapture> {
    using Fake::Fake;
    QList<QRectF> displays() override { return screen.displays; }
    QList<ScreenLayer> layers() override {
        QList<ScreenLayer> all;
        for (const AppWindow &window : desktop.openWindows)
            if (window.isVisible)
                all += {window.id, {window.frame}};
        return all;
    }
    Task<Result<QImage>> grab(QRectF area) override {
        if (desktop.fault)
            co_return failure(*desktop.fault, {});
        // One pixel for each point of the area, with sizes rounded to whole pixels.
        QImage plain(area.size().toSize(), QImage::Format_RGB32);
        // Each paste switches the colour: white at 0, light grey at 1, white again at 2. Code that
        // compares two grabs can thus see that a paste arrived.
        plain.fill(screen.showsPastes && screen.pastes % 2 ? Qt::lightGray : Qt::white);
        if (screen.hasPen) {
            QPainter painter(&plain);
            QPen pen(Qt::black, 4);
            if (screen.isPenMarking) {
                // Dashes are measured in pen widths: 2 at width 4 gives 8 pixels of line, then 8
                // of gap.
                pen.setDashPattern({2, 2});
                // Each grab moves the dashes on by one pen width, so two grabs in a row differ
                // though nothing was drawn. After four grabs the pattern repeats.
                pen.setDashOffset(screen.dashOffset += 1);
            }
            painter.setPen(pen);
            // Screen points have y growing upwards, image pixels downwards. Qt applies the later
            // translate first: for an area at (100, 200) of 50 × 40, the point (100, 240) becomes
            // (0, 0) and (100, 200) becomes (0, 40).
            painter.scale(1, -1);
            painter.translate(-area.x(), -area.y() - area.height());
            for (const QPolygonF &stroke : std::as_const(screen.strokes))
                painter.drawPolyline(stroke);
        }
        // A set picture is returned whole, whatever the area. The drawing above has still run, so
        // dashOffset advances even then.
        co_return screen.picture.isNull() ? plain : screen.picture;
    }
    Task<Result<QImage>> grabWindow(AppWindow window) override {
        // Noted here and not in grab(), so that only grabs of a window appear in the notes.
        CO_TRY(desktop.perform(QString("grab window %1").arg(window.id)));
        co_return co_await grab(window.frame);
    }
};

struct FakeRecognizer : Fake<TextRecognizer> {
    using Fake::Fake;
    Task<Result<QList<TextBox>>> read(QImage, QRectF) override { co_return screen.text; }
};

struct FakeMouse : Fake<Mouse> {
    using Fake::Fake;
    bool isDown = false;
    static QString name(Qt::MouseButton button) {
        return button == Qt::LeftButton ? "left" : "right";
    }
    QPointF position() override { return screen.pointer; }
    Result<> moveTo(QPointF point) override {
        screen.pointer = point;
        // press() has begun a stroke whenever the button is down, so last() exists. A test that
        // empties the strokes must do it with the button up.
        if (isDown)
            screen.strokes.last() += point;
        return desktop.perform(QString("move %1,%2").arg(point.x()).arg(point.y()));
    }
    // Empties the notch until the result is dropped. The deleter of a shared_ptr runs even for a
    // null pointer, so the result works as a guard although it compares equal to null. Results
    // that overlap must be dropped in reverse order, or the later one restores an empty notch.
    std::shared_ptr<void> reachThroughOwnWindows() override {
        const QRectF notch = std::exchange(screen.notch, {});
        return {nullptr, [this, notch](void *) { screen.notch = notch; }};
    }
    Result<> press(Qt::MouseButton button) override {
        // A press opens the menu when the pointer is inside the frame of any window's menu bar; a
        // bar without a frame doesn't count. The |= keeps an open menu open, so a test has to
        // reset isMenuOpen itself.
        for (const UINode &window : screen.controls)
            if (const UINode *bar =
                    window.find([](auto &node) { return node.role == UINode::Role::menuBar; }))
                screen.isMenuOpen |= bar->frame && bar->frame->contains(screen.pointer);
        isDown = true;
        // Each press begins a new stroke with one point, which moveTo() extends. Strokes remain
        // after the release, for later grabs to show.
        screen.strokes += QPolygonF{screen.pointer};
        return desktop.perform("down " + name(button));
    }
    void release(Qt::MouseButton button) override {
        isDown = false;
        (void)desktop.perform("up " + name(button));
    }
    Result<> scroll(int notches) override {
        return desktop.perform(QString("scroll %1").arg(notches));
    }
};

struct FakeInputWatch : Fake<InputWatch> {
    using Fake::Fake;
    // The caller owns the function through the result, while the screen refers to it weakly:
    // dropping the result ends the calls. A new watch replaces the one before, and Posted makes no
    // difference.
    std::shared_ptr<void> watch(Posted, std::function<void(UserInput)> call) override {
        auto watcher = std::make_shared<std::function<void(UserInput)>>(std::move(call));
        screen.watcher = watcher;
        return watcher;
    }
};

struct FakeAccessibility : Fake<Accessibility> {
    using Fake::Fake;
    // Windows without controls are left out, so the result can be shorter than the list and its
    // positions needn't match.
    Task<std::vector<UINode>> read(QList<AppWindow> windows, Scope) override {
        std::vector<UINode> nodes;
        for (const AppWindow &window : windows)
            if (screen.controls.contains(window.id))
                nodes.push_back(screen.controls[window.id]);
        co_return nodes;
    }
    // Three answers: nothing for a window that doesn't describe itself, an empty list when none of
    // its nodes has the focus, and otherwise a copy of the focused node alone.
    Task<std::optional<std::vector<UINode>>> focused(AppWindow window) override {
        if (!screen.controls.contains(window.id))
            co_return std::nullopt;
        const UINode *node = screen.controls[window.id].find(&UINode::isFocused);
        co_return node ? std::vector{*node} : std::vector<UINode>();
    }
    Task<std::optional<Marked>> marked(AppWindow) override { co_return screen.marked; }
    Task<QString> markedText(AppWindow) override { co_return screen.markedText; }
    Task<std::optional<QString>> content(UIElement field) override {
        if (!screen.contents.contains(field.path))
            co_return std::nullopt;
        co_return screen.contents[field.path];
    }
    Task<std::optional<Neighbours>> besideCursor(UIElement field) override {
        const auto all = co_await content(std::move(field));
        if (!all)
            co_return std::nullopt;
        // The cursor must lie between 0 and the length of the text. In "hello" at 2 the neighbours
        // are "e" and "l"; with no cursor set they are "o" and an empty string.
        const qsizetype cursor = screen.cursor.value_or(all->size());
        co_return Neighbours{all->first(cursor).right(1), all->sliced(cursor).left(1)};
    }
    Task<std::optional<QString>> cursorLine(UIElement terminal) override {
        return content(std::move(terminal));
    }
    Task<std::optional<UINode>> now(UIElement element) override {
        for (const UINode &window : screen.controls)
            if (const UINode *found =
                    window.find([&](auto &one) { return one.element == element; })) {
                // A copy, so that the frame of the open menu doesn't overwrite the one in the
                // tree.
                UINode node = *found;
                if (screen.isMenuOpen && screen.framesWhenOpen.contains(element.path))
                    node.frame = screen.framesWhenOpen[element.path];
                // A node without a frame counts as not there. An item of a closed menu can thus be
                // found only once the menu is open and framesWhenOpen has its path.
                co_return node.frame ? std::optional(node) : std::nullopt;
            }
        co_return std::nullopt;
    }
    Task<bool> focus(UIElement field) override {
        co_return desktop.perform("focus " + field.path).has_value();
    }
    Task<bool> mark(UIElement field, QString text) override {
        // The text must occur just once: in "one two one", "two" is marked but "one" is refused.
        // The && then skips perform(), so a refusal leaves no note.
        co_return screen.contents.value(field.path).count(text) == 1 &&
            desktop.perform("mark " + text);
    }
};

} // namespace

FakeScreen::FakeScreen(FakeDesktop &desktop) {
    desktop.capture = std::make_shared<FakeCapture>(desktop, *this);
    desktop.textRecognizer = std::make_shared<FakeRecognizer>(desktop, *this);
    desktop.accessibility = std::make_shared<FakeAccessibility>(desktop, *this);
    desktop.mouse = std::make_shared<FakeMouse>(desktop, *this);
    desktop.inputWatch = std::make_shared<FakeInputWatch>(desktop, *this);
}

void FakeScreen::userDoes(UserInput input) const {
    // Locking keeps the function alive during the call; with no watcher left, the input is
    // dropped.
    if (const auto call = watcher.lock())
        (*call)(input);
}

UINode fakeNode(UINode::Role role, const QString &name, std::optional<QRectF> frame,
                std::vector<UINode> children) {
    // The path ignores any parent: "Open" inside "File" is still "/Open". Nodes of the same name
    // therefore share their entries in contents and framesWhenOpen.
    return {.element = {.path = '/' + name},
            .role = role,
            .name = name,
            .frame = frame,
            .children = std::move(children)};
}

} // namespace vebo
