#include "screen/operate/agent_risk.h"

#include <QRegularExpression>

#include "base/characters.h"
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
        return key == Qt::Key_F4;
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

/// "Open the news" names news.example, and "open example.org" its pages, but no example.com.
static bool names(const QString &goal, const QStringList &site) {
    const QString address = site.join('.');
    const QRegularExpression withEnding("\\b" + QRegularExpression::escape(site.first()) +
                                            R"(\.[a-z]{2})",
                                        QRegularExpression::CaseInsensitiveOption);
    if (goal.contains(withEnding))
        return goal.contains(address, Qt::CaseInsensitive);
    const QString name = TextNormalizer::compact(site.first());
    const QStringList words = TextNormalizer::words(goal);
    for (qsizetype first = 0; name.size() > 2 && first < words.size(); ++first) {
        QString joined;
        for (qsizetype next = first; next < words.size() && joined.size() < name.size(); ++next)
            joined += words[next];
        if (joined == name)
            return true;
    }
    return TextNormalizer::compact(goal).contains(TextNormalizer::compact(address));
}

bool isForeign(const QUrl &address, const QString &goal) {
    constexpr qsizetype longest = 60;
    const QString told = address.query(QUrl::FullyDecoded) + address.fragment(QUrl::FullyDecoded);
    if (told.size() > longest || address.path(QUrl::FullyDecoded).size() > 2 * longest ||
        !address.userInfo().isEmpty())
        return true;
    QStringList parts = address.host().toLower().split('.');
    parts.removeOne("www");
    // Anybody can own "abc.io", and all that is put before it.
    static const QStringList kinds{"ac", "co", "com", "edu", "gov", "net", "org"};
    const bool hasLongEnd = parts.size() > 2 && parts.last().size() == 2 &&
                            kinds.contains(parts[parts.size() - 2]); // "co.uk"
    const qsizetype name = std::max<qsizetype>(parts.size() - (hasLongEnd ? 3 : 2), 0);
    constexpr qsizetype longestPrefix = 20; // the host's name tells its owner as much as a query
    if (parts.first(name).join('.').size() > longestPrefix)
        return true;
    return name >= parts.size() || !names(goal, parts.sliced(name));
}

} // namespace vebo::AgentRisk
