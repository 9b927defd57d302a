/*
 * Reads the controls in a program's windows by asynchronous calls and turns them into a tree of
 * UINodes. Each object gets a Visit, which gathers its answers on the way through askBasics,
 * judge, askName and askDetails, then askChildren and visitChildren, which starts the same for
 * those inside it. A parent has thus been judged before its children, who take their clip and
 * transform from it. Windows come first, then menu bars, then pop-ups; when the calls are finished
 * or the time is up, assemble builds the result from the visits that were kept.
 */
#include <QSet>

#include "platform/linux/atspi/atspi_program.h"
#include "platform/linux/atspi/atspi_terms.h"

namespace vebo::AtSpi {

namespace {

using Role = UINode::Role;
using Toolkit = Program::Toolkit;

// Menus have a budget of their own for one reading, so long ones don't use up the nodes that the
// scope grants to the rest.
constexpr int mostMenuItems = 1500;

/// A node while the answers about it come in.
struct Visit {
    Object object;
    // Points into the reader's deque, as the callbacks do, so a visit must stay where it is as
    // long as answers may come in.
    const Visit *parent = nullptr;
    Within within = Within::window;
    quint32 roleNumber = 0;
    States states;
    QRect extents; ///< as its program gives them
    int childCount = 0;
    QRect place;          ///< the extents of what is placed at all
    QRect clip;           ///< that of its window
    bool isVague = false; ///< see States::areVague
    bool isShown = false;
    // Set once it has passed judge and its place is settled; what isn't kept is left out together
    // with what is inside it.
    bool isKept = false;
    bool isPopUp = false; ///< a window of its own, though its program has it inside another
    QString paragraph;
    UINode node;
    QList<const Visit *> children;
};

UINode textNode(const QString &text) {
    return {.role = Role::text, .name = text.trimmed()};
}

/// Some count differently from a node on that fills its parent: Chromium counts its pages in pixels
/// and the rest in points, and LibreOffice forgets the height of its menu bar.
void fitIntoParent(Visit &visit, const QRect &place) {
    const QRect &parent = visit.parent->place;
    const bool isScaled = visit.node.role == Role::webArea && place.width() > 1.04 * parent.width();
    const bool isShifted = place.size() == parent.size() && place.x() == parent.x() &&
                           place.y() != parent.y() && std::abs(place.y() - parent.y()) < 60;
    if (parent.isEmpty() || !(isScaled || isShifted))
        return;
    // This leads from the node's units to its parent's. The clip is in the parent's, so it goes
    // the other way, while positions pass through it before the old transform. A page 1600 wide in
    // a parent of 800 has scale 0.5, and a clip 800 wide becomes 1600. Children inherit both.
    const QTransform toParent = fitting(place, parent);
    visit.clip = toParent.inverted().mapRect(visit.clip);
    visit.node.element.toScreen = toParent * visit.node.element.toScreen;
}

UINode assemble(const Visit &visit) {
    UINode node = visit.node;
    // Where a paragraph's words are no children of their own, a mark stands for each child.
    const auto isText = [](const Visit *child) { return child->node.role == Role::text; };
    QStringList words;
    // With one link, "See ", its mark and " for more" split into two pieces, which makes text,
    // link, text. If a child is a text already, the words would come twice, so none are taken from
    // here.
    if (std::ranges::none_of(visit.children, isText))
        words = visit.paragraph.split(QChar::ObjectReplacementCharacter);
    const auto addWords = [&] {
        if (const QString next = words.isEmpty() ? "" : words.takeFirst();
            !next.trimmed().isEmpty())
            node.children.push_back(textNode(next));
    };
    for (const Visit *child : visit.children) {
        // Before the child is looked at, since one that is left out has its mark too; skipping it
        // would shift the later words.
        addWords();
        if (!child->isKept || child->isPopUp)
            continue;
        UINode inner = assemble(*child);
        if (node.role == Role::menuItem && inner.role == Role::other) // Qt's menu under an item
            std::ranges::move(inner.children, std::back_inserter(node.children));
        else
            node.children.push_back(std::move(inner));
    }
    addWords();
    constexpr quint32 menu = 33;
    if (node.children.empty() && visit.roleNumber == menu && visit.parent &&
        visit.parent->node.role == Role::menuBar)
        node.children.emplace_back(); // it is filled when it opens
    return node;
}

/// Each step asks, and the answer takes the next step; so all nodes are read side by side.
class TreeReader {
public:
    TreeReader(const Program &program, const Accessibility::Scope &scope)
        : toolkit_(program.toolkit)
        , popUps_(program.popUpPlaces)
        , scope_(scope)
        , calls_(scope.time) {}

    std::vector<UINode> read(const Program &program) {
        // Menus may be long, so they wait; and an open one is a window as well, but belongs to its
        // bar.
        visitWindows(program.windows);
        bool isInTime = calls_.finish();
        for (Visit *bar : menuBars_)
            askChildren(bar);
        // Once out of time, the menus and pop-ups aren't waited for; what was kept until then is
        // still assembled.
        isInTime = isInTime && calls_.finish();
        // After the menus, so that seen_ already holds an open one that was read in its bar, and
        // it isn't read again as a window.
        visitWindows(program.popUps);
        if (isInTime)
            calls_.finish();

        std::vector<UINode> nodes;
        for (const Visit *window : windows_)
            if (window->isKept)
                nodes.push_back(assemble(*window));
        return nodes;
    }

private:
    void visitWindows(const QList<Program::Window> &windows) {
        for (const auto &[object, toScreen, number] : windows) {
            if (seen_.contains(object.program + object.path))
                continue;
            Visit *const visit = &visits_.emplace_back(object);
            visit->node.element = {object.program, object.path, toScreen,
                                   toolkit_ != Toolkit::gtk4};
            visit->node.window = number;
            windows_ += visit;
            askBasics(visit);
        }
    }

    void visitChildren(Visit *parent, const QList<Object> &children) {
        const Role role = parent->node.role;
        const Within within = role == Role::menuBar   ? Within::menuBar
                              : role == Role::webArea ? Within::page
                                                      : parent->within;
        int &left = within == Within::menuBar ? menuItemsLeft_ : scope_.nodes;
        for (const Object &child : children) {
            const QString key = child.program + child.path;
            // The order matters: a null object, or one met before, costs nothing of the budget.
            // The check of seen_ also ends loops in what a program gives as children. With 1 left,
            // the next new child is visited and the one after it is not.
            if (child.isNull() || seen_.contains(key) || --left < 0)
                continue;
            seen_ += key;
            Visit *const visit = &visits_.emplace_back(child, parent, within);
            visit->clip = parent->clip;
            // The transform comes from the parent as judge left it, so a correction by
            // fitIntoParent or takePopUp reaches the whole branch.
            visit->node.element = parent->node.element;
            visit->node.element.program = child.program;
            visit->node.element.path = child.path;
            parent->children += visit;
            askBasics(visit);
        }
    }

    /// All at once: a busy program takes as long for one answer as for a hundred.
    void askBasics(Visit *visit) {
        const Object &object = visit->object;
        calls_.ask<QList<quint32>>(object, "Accessible", "GetState", {},
                                   [=](const auto &bits) { visit->states = States::of(bits); });
        calls_.ask<quint32>(object, "Accessible", "GetRole", {},
                            [=](quint32 number) { visit->roleNumber = number; });
        calls_.ask<QRect>(object, "Component", "GetExtents", {onScreen},
                          [=](const QRect &extents) { visit->extents = extents; });
        // Asked last, because its answer calls judge, which needs the states, role and extents in
        // place.
        calls_.get<int>(object, "Accessible", "ChildCount", [=, this](int count) {
            visit->childCount = count;
            judge(visit);
        });
    }

    void judge(Visit *visit) {
        const States states = visit->states;
        // GTK 4 doesn't say what is showing, and gives the rest no size.
        const bool isClosedList = // of a page, which calls it hidden
            scope_.withHidden && visit->parent && visit->parent->node.role == Role::popup;
        // Vagueness goes down from parent to child, so that missing states inside a vague node
        // don't count as hidden.
        visit->isVague = states.areVague(isClosedList || (visit->parent && visit->parent->isVague));
        visit->isShown = (!visit->parent || visit->parent->isShown) &&
                         (visit->isVague ||
                          states.has(toolkit_ == Toolkit::gtk4 ? State::visible : State::showing));
        const bool isInClosedMenu = !visit->isShown && visit->within == Within::menuBar &&
                                    scope_.withClosedMenus &&
                                    (toolkit_ != Toolkit::gtk3 || states.has(State::visible));
        const bool isScrolledOut =
            states.has(State::visible) &&
            (scope_.withHidden || (visit->within == Within::page && scope_.withScrolledOut));
        // Ends the branch: the node is not kept, and its children are never asked for.
        if (!visit->isShown && !isInClosedMenu && !isScrolledOut)
            return;
        constexpr quint32 itemWithTick = 8, itemOfSeveral = 45, icon = 26, alert = 2, dialog = 16,
                          cell = 56, innerFrame = 28, panel = 39;
        const bool hasTick = // other than for whoever asks which menu has the keyboard
            visit->roleNumber == itemWithTick || visit->roleNumber == itemOfSeveral;
        const bool isOverPage = // Firefox asks there: "The page says: …"
            visit->roleNumber == panel && visit->within == Within::window && visit->parent &&
            visit->parent->roleNumber == innerFrame;
        const bool isDialog =
            visit->roleNumber == alert || visit->roleNumber == dialog || isOverPage;
        // The order decides: a root is a window whatever its number says, and an item with a tick
        // becomes a checkbox before roleOf could call it a menu item.
        visit->node.role = !visit->parent ? Role::window
                           : hasTick      ? Role::checkbox
                           : isDialog     ? Role::dialog
                                          : roleOf(visit->roleNumber, states, visit->within);
        if (!visit->isShown && visit->node.role == Role::webArea && visit->within != Within::page)
            return; // of another of the browser's tabs, which has nothing to do with this one
        if (visit->parent && visit->parent->node.role == Role::field) { // the buttons inside it
            if (visit->roleNumber != icon && visit->node.role != Role::button)
                return;
            visit->node.role = Role::button;
        }
        visit->node.isEnabled = states.has(State::sensitive);
        visit->node.isFocused = states.has(State::focused);
        const bool isChoice = // of a page's list, which opens as a menu
            visit->node.role == Role::row || visit->node.role == Role::tab ||
            (visit->node.role == Role::menuItem && visit->within == Within::page);
        // Selected counts for rows, tabs and a page's choices, and pressed for checkboxes; so a
        // plain button held down isn't on.
        visit->node.isOn = states.has(State::checked) ||
                           (visit->node.role == Role::checkbox && states.has(State::pressed)) ||
                           (isChoice && states.has(State::selected));
        visit->node.isCell = visit->roleNumber == cell;
        visit->node.isDefault = states.has(State::isDefault);
        visit->node.isMultiLine = states.has(State::multiLine);
        visit->node.isReadOnly = visit->node.role == Role::field && !states.has(State::editable);
        // Before takePlace, which uses the transform and the clip that this may replace.
        if (toolkit_ == Toolkit::gtk4 && visit->parent)
            takePopUp(*visit);
        if (isInClosedMenu || takePlace(*visit))
            askName(visit);
    }

    /// GTK 4 tells its size, and that is how it is known.
    void takePopUp(Visit &visit) {
        constexpr quint32 filler = 20;
        constexpr quint32 menu = 33;
        if ((visit.roleNumber != filler && visit.roleNumber != menu) || !isPlace(visit.extents))
            return;
        QTransform &toScreen = visit.node.element.toScreen;
        const QRectF told = toScreen.mapRect(QRectF(visit.extents));
        // Sizes are compared in points, with less than 1.5 between them. Told at 10, 10 and found
        // at 500, 400, the pop-up is shifted by 490 and 390, after the transform that it had.
        const auto real = std::ranges::find_if(popUps_, [&](const QRectF &place) {
            return std::abs(place.width() - told.width()) < 1.5 &&
                   std::abs(place.height() - told.height()) < 1.5;
        });
        if (real == popUps_.end())
            return;
        const QPointF shift = real->topLeft() - told.topLeft();
        toScreen *= QTransform::fromTranslate(shift.x(), shift.y());
        // It may reach beyond its window, so it is its own clip. And as assemble skips a pop-up
        // inside its parent, windows_ has to hold it as a root.
        visit.clip = visit.extents;
        visit.isPopUp = true;
        windows_ += &visit;
    }

    /// False when it is out of view.
    bool takePlace(Visit &visit) {
        const QRect &place = visit.extents;
        const bool isPlaced = isPlace(place);
        if (!visit.parent)
            visit.clip = place;
        else if (isPlaced && visit.within == Within::window)
            fitIntoParent(visit, place);
        // Without a place, GTK 4's nodes and menu bars count as out of view; others stay, but get
        // no frame.
        const bool isOutOfView =
            isPlaced ? !place.intersects(visit.clip)
                     : toolkit_ == Toolkit::gtk4 || visit.node.role == Role::menuBar;
        if (isOutOfView && visit.within != Within::menuBar && !scope_.withScrolledOut &&
            !scope_.withHidden)
            return false;
        if (isPlaced) {
            visit.place = place;
            const QRectF whole = visit.node.element.toScreen.mapRect(QRectF(place));
            visit.node.frame = whole;
            constexpr quint32 spinButton = 52; // on its right it has "−" and "+"
            if (visit.roleNumber == spinButton) {
                // At 200 by 30 the buttons take 60 and the field keeps 140; at 80 by 30 they get
                // 40, since the field keeps at least half.
                const double buttons = std::min(2 * whole.height(), whole.width() / 2);
                visit.node.frame->setRight(whole.right() - buttons);
                visit.node.arrows = whole;
                visit.node.arrows->setLeft(visit.node.frame->right());
            }
        }
        return true;
    }

    void askName(Visit *visit) {
        // Kept before its name is known, so a late answer costs the name and not the node.
        visit->isKept = true;
        constexpr quint32 comboBox = 11; // some give what is typed into it as its name
        if (visit->node.role == Role::other ||
            (visit->node.role == Role::field && visit->roleNumber == comboBox))
            return askDetails(visit);
        const bool isPartOfLine = visit->within == Within::page && visit->node.role == Role::text;
        calls_.get<QString>(visit->object, "Accessible", "Name", [=, this](const QString &name) {
            // The spaces at the ends of a part of a line separate it from its neighbours, and
            // nameFrom would trim them.
            visit->node.name = isPartOfLine ? name : nameFrom(name, toolkit_ == Toolkit::gtk4);
            askDetails(visit);
        });
    }

    void askDetails(Visit *visit) {
        UINode *const node = &visit->node;
        const auto is = [node](std::initializer_list<Role> roles) {
            return std::ranges::find(roles, node->role) != roles.end();
        };
        // The first answer that isn't empty stays and later ones are ignored, which lets several
        // questions share a target, as DocURL and URI do.
        const auto keepIn = [](QString &target) {
            return
                [&target](const QString &answer) { target = target.isEmpty() ? answer : target; };
        };
        const Object &object = visit->object;
        const bool isField = is({Role::field, Role::password});

        if (node->name.isEmpty() && // GTK describes a slider by its value
            !is({Role::other, Role::text, Role::menuItem, Role::row, Role::slider}))
            calls_.get<QString>(object, "Accessible", "Description", keepIn(node->hint));
        if (isField && (node->name.isEmpty() || visit->within == Within::page))
            calls_.ask<QMap<QString, QString>>(
                object, "Accessible", "GetAttributes", {},
                [node, keep = keepIn(node->hint)](const auto &all) {
                    // Without a tag it passes for an input; with one such as "div" it becomes
                    // read-only, whatever its states say.
                    const QString tag = all.value("tag", "input");
                    node->isReadOnly |= tag != "input" && tag != "textarea";
                    if (node->name.isEmpty())
                        keep(all.value("placeholder-text", all.value("placeholder")));
                });
        if (visit->within == Within::menuBar ||
            (scope_.withPurpose && visit->within == Within::window &&
             is({Role::button, Role::checkbox, Role::popup})))
            calls_.ask<QString>(object, "Action", "GetKeyBinding", {0}, [=](const QString &keys) {
                // What stands in the bar itself is no item: its "<Alt>f" makes "Alt+F". The parent
                // exists, as windows, which have none, are never within a menu bar.
                const bool isItem =
                    visit->within == Within::menuBar && visit->parent->node.role != Role::menuBar;
                node->shortcut = shortcutOf(keys, isItem);
            });
        if (is({Role::row}) && node->name.isEmpty()) // GTK has ticks as cells of their own
            calls_.ask<QString>(object, "Action", "GetName", {0}, [=](const QString &action) {
                if (action == "toggle") {
                    node->role = Role::checkbox;
                    node->isOn = visit->states.has(State::checked);
                }
            });
        if (is({Role::link, Role::button}) && (scope_.withPurpose || visit->within == Within::page))
            calls_.ask<QString>(object, "Hyperlink", "GetURI", {0}, keepIn(node->link));
        if (is({Role::webArea}))
            for (const char *attribute : {"DocURL", "URI"})
                calls_.ask<QString>(object, "Document", "GetAttributeValue", {attribute},
                                    keepIn(node->address));
        if (scope_.withTexts && isParagraph(visit->roleNumber) && is({Role::other}))
            calls_.ask<QString>(object, "Text", "GetText", {0, -1}, keepIn(visit->paragraph));
        if (scope_.withTexts && is({Role::text}) && node->name.isEmpty())
            calls_.ask<QString>(object, "Text", "GetText", {0, -1}, keepIn(node->name));

        if (is({Role::text}) && visit->childCount > 0 && visit->within == Within::window)
            node->role = Role::link; // GTK gives the link in a label neither a name nor a place
        const bool mayHoldButtons = is({Role::field}) && visit->within == Within::window &&
                                    !visit->states.has(State::multiLine);
        // A named button, link or text is taken to say what its children would, so they aren't
        // asked for; an unnamed one is read on.
        const bool saysAll = !node->name.isEmpty() && (is({Role::button, Role::link, Role::text}) ||
                                                       (is({Role::popup}) && !scope_.withHidden) ||
                                                       (is({Role::row}) && visit->childCount == 0));
        if (is({Role::menuBar}))
            menuBars_ += visit;
        else if (!saysAll && (!isField || mayHoldButtons))
            askChildren(visit);
    }

    void askChildren(Visit *visit) {
        if (visit->childCount > mostChildren)
            askChildrenInView(visit);
        else
            calls_.askChildren(visit->object, visit->childCount,
                               [=, this](const auto &all) { visitChildren(visit, all); });
    }

    /// Of a long list or a spreadsheet, the first, which are the heads of its columns, and those
    /// that lie under some points of it.
    void askChildrenInView(Visit *visit) {
        const auto visitChild = [=, this](const Object &child) { visitChildren(visit, {child}); };
        for (int index = 0; index < 12; ++index)
            calls_.ask<Object>(visit->object, "Accessible", "GetChildAtIndex", {index}, visitChild);
        // In the program's own units. Without an overlap there are no points, and just the first
        // twelve children are asked for. An area of 1000 by 600 gets 37 rows of 5 points, 200
        // apart and 16 below each other, so 185 calls; points that hit the same child are sorted
        // out by seen_.
        const QRect area = visit->place & visit->clip;
        for (int y = area.top() + 8; y < area.bottom(); y += 16)
            for (int x = area.left() + 40; x < area.right(); x += std::max(area.width() / 5, 80))
                calls_.ask<Object>(visit->object, "Component", "GetAccessibleAtPoint",
                                   {x, y, onScreen}, visitChild);
    }

    Toolkit toolkit_;
    QList<QRectF> popUps_;
    // A copy of its own, since visitChildren counts down its nodes.
    Accessibility::Scope scope_;
    Calls calls_;
    std::deque<Visit> visits_;
    QSet<QString> seen_;
    // The roots of the result: windows, pop-ups, and those pop-ups that GTK 4 has inside a window.
    QList<const Visit *> windows_;
    QList<Visit *> menuBars_;
    int menuItemsLeft_ = mostMenuItems;
};

} // namespace

// Takes a new reader for each reading, as one reading uses up its budgets and fills seen_.
std::vector<UINode> readTree(const Program &program, const Accessibility::Scope &scope) {
    return program.windows.isEmpty() ? std::vector<UINode>()
                                     : TreeReader(program, scope).read(program);
}

} // namespace vebo::AtSpi
