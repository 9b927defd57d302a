#include "screen/operate/agent_risk.h"

#include "base/characters.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/screen.h"
#include "language/words.h"

namespace vebo::AgentRisk {

namespace {

using Reason = std::optional<QString>;

const char *const sending = "invio del messaggio";

Reason firstIn(const QString &text, V::Phrases phrases) {
    const std::string words = TextNormalizer::normalize(text).toStdString();
    for (const V::Phrase phrase : phrases)
        if (containsPhrase(words, phrase))
            return QString::fromUtf8(phrase);
    return std::nullopt;
}

/// There, Return sends.
bool isChat(const RunningApp &app) {
    const AppWindow &window = app.frontWindow();
    return app.isAnyOf({"InstantMessaging", "Chat", "IRCClient", "Email"}) ||
           firstIn(window.classes.join(' ').replace('.', ' '), V::chatServices) ||
           (app.isAnyOf({"WebBrowser"}) && firstIn(window.title, V::chatServices));
}

Reason ofKeys(QKeyCombination keys, const RunningApp &app, Focus focus) {
    const Qt::Key key = keys.key();
    const bool control = keys.keyboardModifiers().testFlag(Qt::ControlModifier);
    const bool alt = keys.keyboardModifiers().testFlag(Qt::AltModifier);
    const bool isFunctionKey = key >= Qt::Key_F1 && key <= Qt::Key_F12;
    if (key == Qt::Key_Return && isChat(app))
        return sending;
    if (control && alt && key == Qt::Key_Escape) // kills a window
        return "ctrl+alt+escape";
    if (control && alt && isFunctionKey) // leaves the desktop
        return QString("ctrl+alt+f%1").arg(key - Qt::Key_F1 + 1);
    if (control && (key == Qt::Key_Delete || key == Qt::Key_Backspace))
        return QString(alt ? "ctrl+alt+" : "ctrl+") +
               (key == Qt::Key_Delete ? "delete" : "backspace");
    if (control && key == Qt::Key_Q)
        return "ctrl+q";
    if (control && key == Qt::Key_Return)
        return "ctrl+return";
    if (alt && key == Qt::Key_F4)
        return "alt+f4";
    if (key == Qt::Key_Delete && focus == Focus::elsewhere && app.isAnyOf({"FileManager", "Email"}))
        return "delete";
    return std::nullopt;
}

} // namespace

Reason reason(const ComputerAction &action, const ScreenLook &look, const RunningApp &app,
              Focus focus) {
    using How = act::Point::How;
    if (const auto *point = std::get_if<act::Point>(&action);
        point && (point->how == How::click || point->how == How::doubleClick))
        return firstIn(point->label + ' ' + look.label(point->target), V::riskyWords);
    if (const auto *drag = std::get_if<act::Drag>(&action))
        return firstIn(look.label(drag->to), V::riskyWords);
    if (const auto *menu = std::get_if<act::Menu>(&action))
        return firstIn(menu->path.last(), V::riskyWords);
    if (const auto *key = std::get_if<act::Key>(&action))
        return ofKeys(key->keys, app, focus);
    if (const auto *type = std::get_if<act::Type>(&action);
        type && type->text.contains(anyLineBreak()) && isChat(app))
        return sending;
    return std::nullopt;
}

} // namespace vebo::AgentRisk
