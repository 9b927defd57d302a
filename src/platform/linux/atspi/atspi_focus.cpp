#include "platform/linux/atspi/atspi_focus.h"

#include <QDBusMetaType>

#include "platform/linux/atspi/atspi_terms.h"

namespace vebo::AtSpi {

namespace {

using namespace std::chrono_literals;

/// The rule "all that has the keyboard", whatever its attributes, role and interfaces.
QVariant focusedOnes() {
    constexpr int matchAll = 1;
    QDBusArgument rule;
    rule.beginStructure();
    rule << QList<int>{1 << int(State::focused), 0} << matchAll << QMap<QString, QString>()
         << matchAll << QList<int>{0, 0, 0, 0} << matchAll << QStringList() << matchAll << false;
    rule.endStructure();
    return QVariant::fromValue(rule);
}

class FocusSearch {
public:
    explicit FocusSearch(Program::Toolkit toolkit)
        : shown_(toolkit == Program::Toolkit::gtk4 ? State::visible : State::showing) {}

    std::optional<std::vector<UINode>> searchIn(const Program::Window &window) {
        toScreen_ = window.toScreen;
        visit(window.object, Within::window);
        if (!calls_.finish() || nodesLeft_ < 0)
            return std::nullopt;
        return found_;
    }

private:
    void visit(const Object &object, Within within) {
        if (--nodesLeft_ < 0)
            return;
        calls_.ask<QList<quint32>>(
            object, "Accessible", "GetState", {}, [=, this](const auto &bits) {
                const States states{bits.value(0)};
                if (!states.has(shown_) && !states.has(State::focused))
                    return;
                calls_.ask<quint32>(object, "Accessible", "GetRole", {}, [=, this](quint32 number) {
                    const UINode::Role role = roleOf(number, states, within);
                    if (states.has(State::focused))
                        found_.push_back({.element = {object.program, object.path, toScreen_},
                                          .role = role,
                                          .isFocused = true,
                                          .isMultiLine = states.has(State::multiLine)});
                    if (within == Within::page)
                        return;
                    if (role == UINode::Role::webArea)
                        searchPage(object);
                    else
                        visitChildren(object);
                });
            });
    }

    void visitChildren(const Object &object) {
        calls_.get<int>(object, "Accessible", "ChildCount", [=, this](int count) {
            if (count > 0 && count <= mostChildren)
                calls_.ask<QList<Object>>(
                    object, "Accessible", "GetChildren", {},
                    [this](const auto &all) { visitAll(all, Within::window); });
        });
    }

    /// A page is long, and its field may be scrolled away: the browser looks for it.
    void searchPage(const Object &page) {
        constexpr quint32 inReadingOrder = 1;
        calls_.ask<QList<Object>>(page, "Collection", "GetMatches",
                                  {focusedOnes(), inReadingOrder, 0, true},
                                  [this](const auto &all) { visitAll(all, Within::page); });
    }

    void visitAll(const QList<Object> &objects, Within within) {
        for (const Object &object : objects)
            visit(object, within);
    }

    State shown_;
    QTransform toScreen_;
    Calls calls_{1500ms};
    int nodesLeft_ = 6000;
    std::vector<UINode> found_;
};

} // namespace

std::optional<std::vector<UINode>> findFocused(const Program &program) {
    [[maybe_unused]] static const auto forTheRule = qDBusRegisterMetaType<QMap<QString, QString>>();
    if (program.windows.isEmpty())
        return std::nullopt;
    return FocusSearch(program.toolkit).searchIn(program.windows.first());
}

} // namespace vebo::AtSpi
