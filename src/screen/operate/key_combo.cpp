#include "screen/operate/key_combo.h"

#include <QKeySequence>
#include <QRegularExpression>

namespace vebo::KeyCombo {

namespace {

std::optional<Qt::Key> keyNamed(const QString &name) {
    static const QHash<QString, Qt::Key> keys{
        {"return", Qt::Key_Return},
        {"enter", Qt::Key_Return},
        {"kpenter", Qt::Key_Return},
        {"tab", Qt::Key_Tab},
        {"space", Qt::Key_Space},
        {"escape", Qt::Key_Escape},
        {"esc", Qt::Key_Escape},
        {"backspace", Qt::Key_Backspace},
        {"delete", Qt::Key_Delete},
        {"del", Qt::Key_Delete},
        {"forwarddelete", Qt::Key_Delete},
        {"left", Qt::Key_Left},
        {"arrowleft", Qt::Key_Left},
        {"right", Qt::Key_Right},
        {"arrowright", Qt::Key_Right},
        {"up", Qt::Key_Up},
        {"arrowup", Qt::Key_Up},
        {"down", Qt::Key_Down},
        {"arrowdown", Qt::Key_Down},
        {"home", Qt::Key_Home},
        {"end", Qt::Key_End},
        {"pageup", Qt::Key_PageUp},
        {"pgup", Qt::Key_PageUp},
        {"prior", Qt::Key_PageUp},
        {"pagedown", Qt::Key_PageDown},
        {"pgdn", Qt::Key_PageDown},
        {"pgdown", Qt::Key_PageDown},
        {"next", Qt::Key_PageDown},
    };
    static const QRegularExpression character(R"(^[a-z0-9\[\]]$)");
    static const QRegularExpression function("^f([1-9]|1[0-2])$");
    if (name.contains(character))
        return Qt::Key(name[0].toUpper().unicode());
    if (name.contains(function))
        return Qt::Key(Qt::Key_F1 + name.mid(1).toInt() - 1);
    return keys.contains(name) ? std::optional(keys[name]) : std::nullopt;
}

} // namespace

std::optional<QKeyCombination> parse(const QString &text) {
    static const QHash<QString, Qt::KeyboardModifier> modifiers{
        {"ctrl", Qt::ControlModifier},    {"control", Qt::ControlModifier},
        {"⌃", Qt::ControlModifier},       {"cmd", Qt::ControlModifier},
        {"command", Qt::ControlModifier}, {"meta", Qt::ControlModifier},
        {"⌘", Qt::ControlModifier},       {"shift", Qt::ShiftModifier},
        {"⇧", Qt::ShiftModifier},         {"alt", Qt::AltModifier},
        {"option", Qt::AltModifier},      {"opt", Qt::AltModifier},
        {"⌥", Qt::AltModifier},
    };
    static const QRegularExpression between("[-+ ]|(?<=[⌘⇧⌥⌃])");
    QStringList words = text.toLower().remove('_').split(between, Qt::SkipEmptyParts);
    const auto key = words.isEmpty() ? std::nullopt : keyNamed(words.takeLast());
    Qt::KeyboardModifiers held;
    for (const QString &word : words) {
        if (!modifiers.contains(word))
            return std::nullopt;
        held |= modifiers[word];
    }
    return key ? std::optional(QKeyCombination(held, *key)) : std::nullopt;
}

QString symbol(QKeyCombination keys) {
    return QKeySequence(keys).toString();
}

bool isOneOf(QKeyCombination keys, const char *symbols) {
    return QString(symbols).split(' ').contains(symbol(keys));
}

} // namespace vebo::KeyCombo
