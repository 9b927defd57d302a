#pragma once

#include <QKeyCombination>
#include <QUrl>

#include "screen/perceive/screen_look.h"

namespace vebo {

/// What a model may do on the screen.
namespace act {

// clang-format off
struct Point {
    enum class How { click, doubleClick, rightClick, hover };
    How how = How::click;
    ComputerTarget target;
    QString label; ///< the model's own name for it
    bool operator==(const Point &) const = default;
};
struct Drag { ComputerTarget from, to; bool operator==(const Drag &) const = default; };
struct Scroll {
    int notches = 0; ///< upwards when positive
    std::optional<ComputerTarget> at;
    bool operator==(const Scroll &) const = default;
};
struct Type { QString text; bool operator==(const Type &) const = default; };
struct Key { QKeyCombination keys; bool operator==(const Key &) const = default; };
struct OpenApp { QString name; bool operator==(const OpenApp &) const = default; };
struct OpenURL { QUrl url; bool operator==(const OpenURL &) const = default; };
struct Menu { QStringList path; bool operator==(const Menu &) const = default; };
struct Wait { double seconds = 1; bool operator==(const Wait &) const = default; };

// These end the run.
struct Done { QString summary; bool operator==(const Done &) const = default; };
struct Ask { QString question; bool operator==(const Ask &) const = default; };
struct Draw { QString subject; bool operator==(const Draw &) const = default; };
// clang-format on

} // namespace act

using ComputerAction =
    std::variant<act::Point, act::Drag, act::Scroll, act::Type, act::Key, act::OpenApp,
                 act::OpenURL, act::Menu, act::Wait, act::Done, act::Ask, act::Draw>;

/// Where the pointer goes first.
std::optional<ComputerTarget> targetOf(const ComputerAction &action);

/// One line for the model's history: "click #14 “Save”".
QString describe(const ComputerAction &action, const ScreenLook &look);
/// The same for the user, who knows no numbers: "click “Save”".
QString forUser(const ComputerAction &action, const ScreenLook &look);

/// Whether the user's goal asks for a drawing.
bool isDrawingGoal(const QString &goal);

} // namespace vebo
