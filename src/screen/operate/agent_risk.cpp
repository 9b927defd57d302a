#include "screen/operate/agent_risk.h"

#include "base/characters.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/screen.h"
#include "language/words.h"

namespace vebo::AgentRisk {

namespace {

constexpr Text sending{"inviare il messaggio", "send the message"};

bool holds(const QString &text, V::Phrases phrases) {
    const std::string words = TextNormalizer::normalize(text).toStdString();
    return std::ranges::any_of(phrases,
                               [&](V::Phrase phrase) { return containsPhrase(words, phrase); });
}

/// There, Return sends.
bool isChat(const RunningApp &app) {
    const AppWindow &window = app.frontWindow();
    return app.isAnyOf({"InstantMessaging", "Chat", "IRCClient"}) ||
           holds(window.classes.join(' ').replace('.', ' '), V::chatServices) ||
           (app.isAnyOf({"WebBrowser"}) && holds(window.title, V::chatServices));
}

bool isRisky(QKeyCombination keys, const RunningApp &app, const KeyboardFocus &focus) {
    const Qt::Key key = keys.key();
    const bool control = keys.keyboardModifiers().testFlag(Qt::ControlModifier);
    const bool alt = keys.keyboardModifiers().testFlag(Qt::AltModifier);
    const bool isFunctionKey = key >= Qt::Key_F1 && key <= Qt::Key_F12;
    if (control && alt) // kills a window, or leaves the desktop
        return key == Qt::Key_Escape || isFunctionKey || key == Qt::Key_Delete ||
               key == Qt::Key_Backspace;
    if (control)
        return key == Qt::Key_Delete || key == Qt::Key_Backspace || key == Qt::Key_Q ||
               key == Qt::Key_Return;
    if (alt)
        return key == Qt::Key_F4 || key == Qt::Key_F2; // where desktops take a command
    return key == Qt::Key_Delete && !focus.field() && app.isAnyOf({"FileManager", "Email"});
}

QString pressing(const QString &name) {
    return localized("premere «%1»", "press “%1”").arg(name);
}

} // namespace

bool presses(const QString &text, const KeyboardFocus &focus) {
    return (text.startsWith('\n') || text.startsWith(' ')) &&
           holds(focus.pressable(), V::riskyWords);
}

std::optional<QString> ofAction(const ComputerAction &action, const ScreenLook &look,
                                const RunningApp &app, const KeyboardFocus &focus) {
    using How = act::Point::How;
    if (const auto *key = std::get_if<act::Key>(&action)) {
        const bool isReturn = key->keys.key() == Qt::Key_Return;
        const QString typed = isReturn ? "\n" : key->keys.key() == Qt::Key_Space ? " " : "";
        if (presses(typed, focus))
            return pressing(focus.pressable());
        if (isReturn && isChat(app))
            return localized(sending);
        return isRisky(key->keys, app, focus) ? std::optional(forUser(action, look)) : std::nullopt;
    }
    if (const auto *type = std::get_if<act::Type>(&action)) {
        if (presses(type->text, focus))
            return pressing(focus.pressable());
        return type->text.contains(anyLineBreak()) && isChat(app)
                   ? std::optional(localized(sending))
                   : std::nullopt;
    }
    QString names;
    if (const auto *point = std::get_if<act::Point>(&action);
        point && (point->how == How::click || point->how == How::doubleClick))
        names = point->label + " , " + look.label(point->target);
    else if (const auto *drag = std::get_if<act::Drag>(&action))
        names = look.label(drag->to);
    else if (const auto *menu = std::get_if<act::Menu>(&action))
        names = menu->path.last();
    return holds(names, V::riskyWords) ? std::optional(forUser(action, look)) : std::nullopt;
}

bool isForeign(const QUrl &address, const QString &said) {
    constexpr qsizetype longestPath = 120;
    const OwnWords own(said);
    QStringList parts = address.host().toLower().split('.');
    // Anybody can own "abc.io", and all that is put before it tells its owner as much as a query.
    static const QStringList kinds{"ac", "co", "com", "edu", "gov", "net", "org"};
    const bool hasLongEnd = parts.size() > 2 && parts.last().size() == 2 &&
                            kinds.contains(parts[parts.size() - 2]); // "co.uk"
    const qsizetype site = std::max<qsizetype>(parts.size() - (hasLongEnd ? 3 : 2), 0);
    const QStringList told{parts.first(site).join(' '), address.query(QUrl::FullyDecoded),
                           address.fragment(QUrl::FullyDecoded)};
    return !address.userInfo().isEmpty() || address.path().size() > longestPath ||
           !own.cover(told.join(' ')) ||
           !own.nameSite(parts.sliced(site).join('.'), parts.first(site));
}

} // namespace vebo::AgentRisk
