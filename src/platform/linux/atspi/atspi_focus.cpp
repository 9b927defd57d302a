/*
 * Finds in a program's first window what has the keyboard and what is marked. WindowWalk asks for
 * states, role and children and passes what shows to a callback; the three functions at the end
 * supply callbacks that queue questions of their own on the same Calls. The finish() in through()
 * thus waits for the walk and the details together, and the results are read only after it. A
 * sheet's cell is found by cellAt() from its name in another field, with a Calls of its own.
 */
#include "platform/linux/atspi/atspi_program.h"

#include <QDBusMetaType>
#include <QRegularExpression>

#include "base/text.h"
#include "platform/linux/atspi/atspi_terms.h"

namespace vebo::AtSpi {

namespace {

using namespace std::chrono_literals;

/// The rule "all that has the keyboard", whatever its attributes, role and interfaces.
QVariant focusedOnes() {
    constexpr int matchAll = 1;
    QDBusArgument rule;
    rule.beginStructure();
    // States are bits in two 32-bit words, and the one for the keyboard lies in the first. The
    // other criteria are empty and so exclude nothing. All goes into one structure, so order and
    // types must stay as the protocol has them.
    rule << QList<int>{1 << int(State::focused), 0} << matchAll << QMap<QString, QString>()
         << matchAll << QList<int>{0, 0, 0, 0} << matchAll << QStringList() << matchAll << false;
    rule.endStructure();
    return QVariant::fromValue(rule);
}

/// Goes through all that shows in a window; in a page, only to what has the keyboard.
class WindowWalk {
public:
    using Meet = std::function<void(const Object &, UINode::Role, States)>;

    WindowWalk(const Program &program, Calls &calls, Meet meet)
        : shown_(program.toolkit == Program::Toolkit::gtk4 ? State::visible : State::showing)
        , calls_(calls)
        , meet_(std::move(meet)) {}

    /// False when it didn't get to the end.
    bool through(const Program::Window &window) {
        [[maybe_unused]] static const auto forTheRule =
            qDBusRegisterMetaType<QMap<QString, QString>>();
        visit(window.object, Within::window, false);
        // visit() has only queued the first question; the walk itself happens in finish(). A
        // negative count means that an object was left out.
        return calls_.finish() && nodesLeft_ >= 0;
    }

private:
    // Each question is asked in the receiver of the one before, so a hidden object costs a single
    // question and nothing below it is looked at. One that has the keyboard is let through even
    // when it doesn't show.
    void visit(const Object &object, Within within, bool isParentVague) {
        if (--nodesLeft_ < 0)
            return;
        calls_.ask<QList<quint32>>(
            object, "Accessible", "GetState", {}, [=, this](const auto &bits) {
                const States states = States::of(bits);
                const bool isVague = states.areVague(isParentVague);
                if (!isVague && !states.has(shown_) && !states.has(State::focused))
                    return;
                calls_.ask<quint32>(object, "Accessible", "GetRole", {}, [=, this](quint32 number) {
                    const UINode::Role role = roleOf(number, states, within);
                    meet_(object, role, states);
                    if (within == Within::page)
                        return;
                    if (role == UINode::Role::webArea)
                        searchPage(object);
                    else
                        visitChildren(object, isVague);
                });
            });
    }

    void visitChildren(const Object &object, bool isVague) {
        calls_.get<int>(object, "Accessible", "ChildCount", [=, this](int count) {
            // A longer list isn't followed, and through() can still return true then.
            if (count <= mostChildren)
                calls_.askChildren(object, count, [=, this](const auto &all) {
                    visitAll(all, Within::window, isVague);
                });
        });
    }

    /// A page is long, and its field may be scrolled away: the browser looks for it.
    void searchPage(const Object &page) {
        constexpr quint32 inReadingOrder = 1;
        // The matches go through visit() for their states and role, and count against nodesLeft_
        // too. A browser that doesn't know the question gives an empty list, so nothing inside the
        // page is met.
        calls_.ask<QList<Object>>(page, "Collection", "GetMatches",
                                  {focusedOnes(), inReadingOrder, 0, true},
                                  [this](const auto &all) { visitAll(all, Within::page, false); });
    }

    void visitAll(const QList<Object> &objects, Within within, bool isParentVague) {
        for (const Object &object : objects)
            visit(object, within, isParentVague);
    }

    State shown_;
    Calls &calls_;
    Meet meet_;
    // One budget for the whole walk and never refilled, so each object of this class is good for
    // one through().
    int nodesLeft_ = 6000;
};

/// The cell of a sheet that has the keyboard. There are too many to look for it, but a field above
/// them tells its place: "B2", or "B2:C4".
std::optional<UINode> cellAt(const QString &place, const UINode &sheet) {
    // Three letters and seven digits at most keep column and row within an int: 18278 and 9999999.
    // A text such as "Total" doesn't match and costs no question.
    static const QRegularExpression letters(
        "^([A-Z]{1,3})([1-9][0-9]{0,6})(?:$|:([A-Z]{1,3})([1-9][0-9]{0,6}))");
    const auto found = letters.match(place);
    if (!found.hasMatch())
        return std::nullopt;
    // Counts with A as 1 and without a zero: "B" gives 2, "AB" gives 26 * 1 + 2 = 28.
    const auto columnAt = [&](int part) {
        int column = 0;
        for (const QChar letter : found.captured(part))
            column = 26 * column + letter.unicode() - 'A' + 1;
        return column;
    };
    const int column = columnAt(1);
    UINode cell{.element = sheet.element, .role = UINode::Role::row, .name = place};
    // The rest of the element is the sheet's; a path that is still empty at the end tells that no
    // cell was found.
    cell.element.path.clear();
    Calls calls(500ms);
    const int row = found.captured(2).toInt();
    // "B2:C4" gives (3 - 2 + 1) * (4 - 2 + 1) = 6 cells. The product needs 64 bits, as the largest
    // columns and rows together exceed an int.
    if (found.hasCaptured(3))
        cell.name +=
            localized(" (%1 celle)", " (%1 cells)")
                .arg(qint64(columnAt(3) - column + 1) * (found.captured(4).toInt() - row + 1));
    const auto askFor = [&](int row, int column, const std::function<void(const Object &)> &then) {
        calls.ask<Object>({sheet.element.program, sheet.element.path}, "Table", "GetAccessibleAt",
                          {row, column}, then);
    };
    const auto takePlace = [&](const QRect &place) {
        cell.frame = cell.element.toScreen.mapRect(QRectF(place));
    };
    const auto takeHead = [&](const QString &head) {
        cell.name += head.isEmpty() ? "" : ", " + head;
    };
    // The table counts from 0, so B2 is asked for as row 1 and column 1.
    askFor(row - 1, column - 1, [&](const Object &object) {
        if (object.isNull())
            return;
        cell.element.path = object.path;
        calls.ask<QRect>(object, "Component", "GetExtents", {onScreen}, takePlace);
    });
    const auto askForHead = [&](const Object &first) { // which says what its row or column is about
        if (!first.isNull())
            calls.ask<QString>(first, "Text", "GetText", {0, -1}, takeHead);
    };
    // First the row's head, then the column's, as their texts are added in this order: B2 with
    // "Anna" in A2 and "Age" in B1 becomes "B2, Anna, Age". In row 1 the column's first cell would
    // be the cell itself.
    askFor(row - 1, 0, askForHead);
    if (row > 1)
        askFor(0, column - 1, askForHead);
    // The result isn't needed: a head or frame that comes too late is just missing, as long as the
    // cell itself was found.
    calls.finish();
    return cell.element.path.isEmpty() ? std::nullopt : std::optional(cell);
}

} // namespace

std::optional<std::vector<UINode>> findFocused(const Program &program) {
    if (program.windows.isEmpty())
        return std::nullopt;
    const Program::Window &window = program.windows.first();
    const bool isOfGtk4 = program.toolkit == Program::Toolkit::gtk4;
    std::deque<UINode> found; // what is in it stays where it is
    QStringList lines;
    Calls calls(1500ms);
    WindowWalk walk(program, calls, [&](const Object &object, UINode::Role role, States states) {
        // An open menu has the keyboard, whatever the field below it says.
        const bool isChosen = role == UINode::Role::menuItem && states.has(State::selected) &&
                              states.has(State::showing);
        // Read whether or not it has the keyboard, since it may be the field that names a sheet's
        // cell.
        if (role == UINode::Role::field && !states.has(State::multiLine))
            calls.ask<QString>(object, "Text", "GetText", {0, -1},
                               [&lines](const QString &line) { lines += line; });
        if (!states.has(State::focused) && !isChosen)
            return;
        const bool isCellToEdit = role == UINode::Role::row && states.has(State::editable);
        UINode &node = found.emplace_back(
            UINode{.element = {object.program, object.path, window.toScreen, !isOfGtk4},
                   .role = isCellToEdit ? UINode::Role::field : role,
                   .isFocused = true,
                   .isMultiLine = states.has(State::multiLine),
                   .isReadOnly = role == UINode::Role::field && !states.has(State::editable)});
        // A field of one line may be just a paragraph of a larger text. If its parent can be
        // edited, `whole` gets the parent's path.
        if (role == UINode::Role::field && !states.has(State::multiLine))
            calls.get<Object>(object, "Accessible", "Parent", [&](const Object &parent) {
                calls.ask<QList<quint32>>(parent, "Accessible", "GetState", {},
                                          [&node, parent](const auto &bits) {
                                              if (States::of(bits).has(State::editable))
                                                  node.whole = parent.path;
                                          });
            });
        calls.get<QString>(object, "Accessible", "Name", [&node, isOfGtk4](const QString &name) {
            node.name = nameFrom(name, isOfGtk4);
        });
        calls.ask<QRect>(object, "Component", "GetExtents", {onScreen},
                         [&node](const QRect &place) {
                             if (isPlace(place))
                                 node.frame = node.element.toScreen.mapRect(QRectF(place));
                         });
    });
    // A walk cut short gives no value, whereas an empty list means that nothing was found to have
    // the keyboard.
    if (!walk.through(window))
        return std::nullopt;
    std::vector<UINode> nodes(found.begin(), found.end());
    // Each field with the keyboard is tried as a sheet; one that is no table gives no cell. The
    // loop goes over `found`, because `nodes` grows in it.
    for (const UINode &node : found)
        for (const QString &line : std::as_const(lines))
            if (const auto cell =
                    node.role == UINode::Role::field ? cellAt(line, node) : std::nullopt)
                nodes.push_back(*cell);
    return nodes;
}

// Something marked is an answer even from an unfinished walk. `nothing` needs more: the walk got
// to its end and a document reported characters. Otherwise there is no value.
std::optional<Accessibility::Marked> findMarked(const Program &program) {
    using enum UINode::Role;
    using enum Accessibility::Marked;
    if (program.windows.isEmpty())
        return std::nullopt;
    bool isMarked = false;
    bool isInField = false, isInPage = false;
    bool takesText = false; // a page tells what is marked in its fields as if it were its own
    bool tells = false; // a program may describe its search field, and draw its document by itself
    Calls calls(500ms);
    WindowWalk walk(program, calls, [&](const Object &object, UINode::Role role, States states) {
        if (role != field && role != text && role != terminal && role != webArea)
            return;
        const bool isEditable = role == field && states.has(State::editable);
        // `role` and `isEditable` are copied, because the receiver runs after this callback has
        // returned; the flags live on in findMarked().
        calls.ask<int>(object, "Text", "GetNSelections", {}, [&, role, isEditable](int count) {
            isMarked |= count > 0;
            isInField |= count > 0 && isEditable;
            isInPage |= count > 0 && role == webArea;
        });
        takesText |= isEditable && states.has(State::focused);
        const bool isDocument = role == field ? states.has(State::multiLine) : role != text;
        if (isDocument) // a page is empty until its browser has described it
            calls.get<int>(object, "Text", "CharacterCount",
                           [&](int count) { tells |= count > 0; });
    });
    const bool isWhole = walk.through(program.windows.first());
    if (isMarked)
        return isInField || (isInPage && takesText) ? textToEdit : textToRead;
    return isWhole && tells ? std::optional(nothing) : std::nullopt;
}

QString findMarkedText(const Program &program) {
    if (program.windows.isEmpty())
        return {};
    bool isInDocument = false; // of which each paragraph may be a field of its own
    bool isInLine = false;     // such as one in a toolbar, whatever the document tells
    QStringList inField, inDocument;
    Calls calls(500ms);
    WindowWalk walk(program, calls, [&](const Object &object, UINode::Role role, States states) {
        const bool hasLines = states.has(State::multiLine), isFocused = states.has(State::focused);
        if (role != UINode::Role::field || !(hasLines || isFocused) || !states.has(State::editable))
            return;
        isInDocument |= hasLines && isFocused;
        isInLine |= !hasLines && isFocused;
        QStringList *const marked = hasLines ? &inDocument : &inField;
        calls.ask<int>(object, "Text", "GetNSelections", {}, [&calls, object, marked](int count) {
            if (count != 1)
                return;
            // The two offsets arrive as a list and go on unchanged as the arguments of GetText.
            calls.ask<QVariantList>(
                object, "Text", "GetSelection", {0}, [&calls, object, marked](const auto &ends) {
                    calls.ask<QString>(object, "Text", "GetText", ends,
                                       [marked](const QString &text) { *marked += text; });
                });
        });
    });
    const bool isWhole = walk.through(program.windows.first());
    // The document's texts count only when it has the keyboard and no single line has it too.
    // After an unfinished walk paragraphs might be missing, so nothing is given instead of a part.
    return isWhole ? (isInDocument && !isInLine ? inDocument : inField).join('\n').trimmed()
                   : QString();
}

} // namespace vebo::AtSpi
