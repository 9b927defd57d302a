/*
 * Answers questions about other programs' controls over AT-SPI, whose calls go through D-Bus.
 * Methods that take windows first look up their places through X11, then search them in a thread;
 * those that take one element ask it directly there. Direct questions are queued on a Calls
 * object, whose receivers fill local variables, so finish() must come before these are read. The
 * protocol counts whole characters where QString counts UTF-16 units, so offsets are converted
 * before they index a QString.
 */
#include "platform/accessibility.h"

#include <list>

#include "base/characters.h"
#include "base/worker.h"
#include "platform/desktop_limits.h"
#include "platform/linux/atspi/atspi_program.h"
#include "platform/linux/atspi/atspi_terms.h"
#include "platform/linux/dbus/dbus.h"
#include "platform/linux/x11/window_placement.h"
#include "platform/linux/x11/window_stack.h"
#include "platform/linux/x11/x11.h"
#include "platform/linux/x11/x11_points.h"

namespace vebo {

namespace {

using namespace AtSpi;

/// What stands in a field. Chromium gives a mark for each paragraph, and the words apart; Firefox
/// gives one for each part of a date or link, and the words between them.
class FieldText {
public:
    // Receivers fill the tree of parts through pointers while finish() runs. Its result isn't
    // looked at: once the field's own text has come, parts that are unanswered when the time runs
    // out count as empty.
    static std::optional<QString> read(const Object &field) {
        Part whole;
        Calls calls(600ms);
        ask(calls, field, &whole);
        calls.finish();
        return whole.text ? std::optional(joined(whole)) : std::nullopt;
    }

private:
    struct Part {
        std::optional<QString> text;
        // A list, since waiting receivers keep pointers to its elements while more are appended; a
        // vector would move them.
        std::list<Part> parts; ///< in place of the text
    };

    static void ask(Calls &calls, const Object &object, Part *part) {
        calls.ask<QString>(object, "Text", "GetText", {0, -1}, [=, &calls](const QString &text) {
            part->text = text;
            const qsizetype marks = text.count(QChar::ObjectReplacementCharacter);
            // A text without marks needs no second question. One with more than mostChildren keeps
            // its marks, as its parts are not asked for.
            if (marks > 0 && marks <= mostChildren)
                calls.ask<QList<Object>>(object, "Accessible", "GetChildren", {},
                                         [=, &calls](const QList<Object> &children) {
                                             for (const Object &child : children)
                                                 ask(calls, child, &part->parts.emplace_back());
                                         });
        });
    }

    // Puts each part where its mark stands. With M for the mark, "on M at M" splits into "on ", "
    // at " and "", and the parts "Monday" and "noon" make it "on Monday at noon". Parts are added
    // only after the text has come, so `part.text` has a value below the first test.
    static QString joined(const Part &part) {
        if (part.parts.empty())
            return part.text.value_or(QString());
        QStringList texts;
        for (const Part &inner : part.parts)
            texts += joined(inner);
        const QStringList between = part.text->split(QChar::ObjectReplacementCharacter);
        if (between.join("").isEmpty())
            return texts.join('\n');
        // n marks split the text into n + 1 pieces. With more or fewer children than marks, no
        // part can be matched to its place, and the words between are left out.
        if (texts.size() != between.size() - 1)
            return texts.join("");
        QString all = between.first();
        for (qsizetype i = 0; i < texts.size(); ++i)
            all += texts[i] + between[i + 1];
        return all;
    }
};

// Keeps the order of `windows`, as read() gives the pop-ups to the first. Empty without an X11
// connection or where the desktop doesn't allow controlFrames.
QList<ServerWindow> onServer(const QList<AppWindow> &windows) {
    QList<ServerWindow> all;
    if (!X11::connection() || !DesktopLimits::allows(DesktopLimits::Ability::controlFrames))
        return all;
    for (const AppWindow &window : windows) {
        const QRect place = WindowPlacement::place(window.id);
        all += {window.id,
                window.processID,
                window.title,
                {place, place + WindowPlacement::frame(window.id)},
                X11::pointsAround(place.center())};
    }
    return all;
}

/// No window manager has framed them.
QList<QRect> popUpsOf(quint32 window) {
    const auto framed = X11::numbers(X11::root(), "_NET_CLIENT_LIST");
    QList<QRect> places;
    for (const X11::Layer &layer : X11::windowStack())
        if (layer.client == layer.window && !framed.contains(layer.window) &&
            X11::isOfSameClient(layer.window, window))
            places += layer.place;
    return places;
}

/// Nothing when the program doesn't answer in time.
template <typename T>
std::optional<T> answer(const UIElement &element, const char *interface, const char *method,
                        const QVariantList &arguments = {}) {
    // An error from the program still leads to a value, an empty `T`, because Calls passes that
    // on. Callers then see false or an empty text.
    std::optional<T> value;
    Calls calls(600ms);
    calls.ask<T>({element.program, element.path}, interface, method, arguments,
                 [&](const T &given) { value = given; });
    calls.finish();
    return value;
}

/// What typing would replace: mostly nothing, just before `end`.
struct TypingRange {
    int start = -1; ///< when it isn't told
    int end = -1;

    // Answers come in the order of the questions, so the cursor sets both ends before a selection
    // widens them; the other way round it would overwrite them. With the cursor at 5 and 2 to 5
    // marked, this gives 2 and 5.
    static TypingRange in(const UIElement &field) {
        TypingRange range;
        Calls calls(600ms);
        const Object object{field.program, field.path};
        calls.get<int>(object, "Text", "CaretOffset",
                       [&](int offset) { range = {offset, offset}; });
        calls.ask<int>(object, "Text", "GetNSelections", {}, [&](int count) {
            if (count > 0) // the cursor may be at either end of what is marked
                calls.ask<QVariantList>(object, "Text", "GetSelection", {0}, [&](const auto &ends) {
                    range.start = std::min(range.start, ends.value(0).toInt());
                    range.end = std::max(range.end, ends.value(1).toInt());
                });
        });
        calls.finish();
        return range;
    }
};

/// Each call runs in a thread of its own, and nothing is connected before the first.
class AtSpiAccessibility : public Accessibility {
public:
    /// Tells the desktop that somebody reads controls: programs describe them only then.
    AtSpiAccessibility() {
        const DBus::Object bus{QDBusConnection::sessionBus(), "org.a11y.Bus", "/org/a11y/bus",
                               "org.a11y.Bus"};
        // Not "ScreenReaderEnabled", which is the user's own setting and would start one.
        enabling_.start(DBus::setProperty({bus.bus, bus.service, bus.path, "org.a11y.Status"},
                                          "IsEnabled", true));
        // Asking starts it. Programs with Qt 5 look for it only when they start themselves.
        enabling_.start(DBus::call(bus, "GetAddress"));
    }

    Task<std::vector<UINode>> read(QList<AppWindow> windows, Scope scope) override {
        QList<ServerWindow> wanted = onServer(windows);
        // onServer() may give nothing, and first() needs an element.
        if (!wanted.isEmpty())
            wanted.first().popUps = popUpsOf(wanted.first().number);
        return inThread([wanted, scope] { return readTree(Program::find(wanted), scope); });
    }

    Task<std::optional<std::vector<UINode>>> focused(AppWindow window) override {
        return inThread(
            [wanted = onServer({window})] { return findFocused(Program::find(wanted)); });
    }

    Task<std::optional<Marked>> marked(AppWindow window) override {
        return inThread(
            [wanted = onServer({window})] { return findMarked(Program::find(wanted)); });
    }

    Task<QString> markedText(AppWindow window) override {
        return inThread(
            [wanted = onServer({window})] { return findMarkedText(Program::find(wanted)); });
    }

    Task<std::optional<QString>> content(UIElement field) override {
        return inThread([field] { return FieldText::read({field.program, field.path}); });
    }

    // Reads from one character before the range to one behind it. With 10 characters, nothing
    // marked and the cursor at 3, it asks for 2 to 4 and gets just the two neighbours. With 2 to 5
    // marked, it asks for 1 to 6 and takes the outer two.
    Task<std::optional<Neighbours>> besideCursor(UIElement field) override {
        return inThread([field]() -> std::optional<Neighbours> {
            const auto [start, cursor] = TypingRange::in(field);
            if (start < 0)
                return std::nullopt;
            int end = cursor; // beyond the last character, many give nothing at all
            Calls calls(600ms);
            calls.get<int>({field.program, field.path}, "Text", "CharacterCount",
                           [&](int count) { end = std::min(cursor + 1, count); });
            calls.finish();
            const auto around =
                answer<QString>(field, "Text", "GetText", {std::max(start - 1, 0), end});
            // Chromium gives a mark for each paragraph, which alone knows its cursor.
            if (!around || around->contains(QChar::ObjectReplacementCharacter))
                return std::nullopt;
            // At the very start or end only one side has been read; without these tests its
            // character would be given for both.
            return Neighbours{start > 0 ? firstCharacters(*around, 1) : QString(),
                              end > cursor ? lastCharacters(*around, 1) : QString()};
        });
    }

    Task<std::optional<QString>> cursorLine(UIElement terminal) override {
        return inThread([terminal]() -> std::optional<QString> {
            const auto text = answer<QString>(terminal, "Text", "GetText", {0, -1});
            const int cursor = TypingRange::in(terminal).start;
            if (!text || text->isEmpty() || cursor < 0)
                return std::nullopt;
            // The protocol counts whole characters.
            const QList<uint> all = text->toUcs4();
            // The cursor is asked for after the text, and may lie beyond it when more has been
            // printed meanwhile, hence the min(). An emoji is one character to the protocol but
            // two units in a QString, so what stands before the cursor is converted back and
            // measured.
            const qsizetype before =
                QString::fromUcs4(reinterpret_cast<const char32_t *>(all.data()),
                                  std::min<qsizetype>(cursor, all.size()))
                    .size();
            // With "ab", a line break and "cd", and the cursor at 4, the search goes back from 3,
            // finds the break at 2, and the line starts at 3. At 0 it must not run, as -1 makes
            // lastIndexOf() begin at the end.
            const qsizetype start = before > 0 ? text->lastIndexOf('\n', before - 1) + 1 : 0;
            return text->mid(start).section('\n', 0, 0);
        });
    }

    Task<std::optional<UINode>> now(UIElement element) override {
        return inThread([element]() -> std::optional<UINode> {
            const Object object{element.program, element.path};
            UINode node{.element = element};
            States states;
            QRect place;
            Calls calls(600ms);
            calls.ask<QList<quint32>>(object, "Accessible", "GetState", {},
                                      [&](const auto &bits) { states = States::of(bits); });
            // findFocused() sets tellsWhatShows to false just for GTK 4, so nameFrom() gets the
            // same flag here as there.
            calls.get<QString>(object, "Accessible", "Name", [&](const QString &name) {
                node.name = nameFrom(name, !element.tellsWhatShows);
            });
            calls.ask<QRect>(object, "Component", "GetExtents", {onScreen},
                             [&](const QRect &extents) { place = extents; });
            // finish() has to stand first, since it fills `states` and `place`. Vague states count
            // as shown, as they do in WindowWalk.
            const bool isShown =
                calls.finish() &&
                (states.areVague(false) ||
                 states.has(element.tellsWhatShows ? State::showing : State::visible));
            if (!isShown || !isPlace(place))
                return std::nullopt;
            node.isEnabled = states.has(State::sensitive);
            node.frame = element.toScreen.mapRect(QRectF(place));
            return node;
        });
    }

    Task<bool> focus(UIElement field) override {
        return inThread(
            [field] { return answer<bool>(field, "Component", "GrabFocus").value_or(false); });
    }

    Task<bool> mark(UIElement field, QString text) override {
        return inThread([field, text] {
            const QString all =
                answer<QString>(field, "Text", "GetText", {0, -1}).value_or(QString());
            const qsizetype start = all.indexOf(text);
            // The text must occur exactly once, or the wrong place might be marked. Searching on
            // from start + 1 finds overlaps too: "aa" in "aaa" is found at 0 and 1, and refused.
            if (text.isEmpty() || start < 0 || all.indexOf(text, start + 1) >= 0)
                return false;
            // The protocol counts whole characters.
            const int first = int(all.left(start).toUcs4().size());
            const int end = first + int(text.toUcs4().size());
            answer<bool>(field, "Text", "RemoveSelection", {0}); // some keep only one
            return answer<bool>(field, "Text", "AddSelection", {first, end}).value_or(false);
        });
    }

private:
    // Holds the two requests that the constructor starts; no method here asks how they ended.
    TaskGroup enabling_;
};

} // namespace

std::unique_ptr<Accessibility> Accessibility::ofSystem() {
    return std::make_unique<AtSpiAccessibility>();
}

} // namespace vebo
