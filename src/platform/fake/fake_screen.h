#pragma once

#include <QMap>

#include "platform/accessibility.h"
#include "platform/input_watch.h"
#include "platform/text_recognizer.h"
#include "platform/ui_node.h"

namespace vebo {

struct FakeDesktop;

/// What stands on the screens of a FakeDesktop. What is done there goes into its notes:
/// "grab window 3", "focus /search", "move 10,20", "down left", "scroll -5".
struct FakeScreen {
    explicit FakeScreen(FakeDesktop &desktop);

    QList<QRectF> displays{{0, 0, 1440, 900}};
    QImage picture;          ///< of whatever is grabbed; while it is null, all has one colour
    bool showsPastes = true; ///< by another colour
    int pastes = 0;
    QList<TextBox> text;
    QPointF pointer{720, 450};
    bool hasPen = false;       ///< the mouse leaves a line when it is dragged
    bool isPenMarking = false; ///< and that line only marks: its dashes run
    qreal dashOffset = 0;
    QList<QPolygonF> strokes; ///< with its button down
    QRectF notch;             ///< where a click would reach Vebo itself
    bool hasNotchKeyboard = false;

    QMap<quint32, UINode> controls;  ///< of each window that describes itself
    QMap<QString, QString> contents; ///< of fields, by their element's path
    std::optional<qsizetype> cursor; ///< in any of them, if it isn't at the end
    /// Where the items of closed menus are once a menu has been clicked, by their element's path.
    QMap<QString, QRectF> framesWhenOpen;
    bool isMenuOpen = false;
    std::optional<Accessibility::Marked> marked; ///< what any window tells
    QString markedText;

    void userDoes(UserInput input) const;
    std::weak_ptr<std::function<void(UserInput)>> watcher;
};

/// A node whose element's path is "/" and its name.
UINode fakeNode(UINode::Role role, const QString &name, std::optional<QRectF> frame = {},
                std::vector<UINode> children = {});

} // namespace vebo
