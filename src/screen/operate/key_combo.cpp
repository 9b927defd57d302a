/*
 * Turns a model's spelling of a key combination into Qt's, and back into text that can be
 * compared. Parsing takes the last word as the key and those before it as modifiers, and gives
 * nothing if either is unknown. The other functions rely on Qt's portable spelling, which is the
 * same in every language.
 */
#include "screen/operate/key_combo.h"

#include <QKeySequence>
#include <QRegularExpression>

namespace vebo::KeyCombo {

namespace {

std::optional<Qt::Key> keyNamed(QString name) {
    static const QHash<QString, QString> others{
        {"enter", "return"}, {"kpenter", "return"},  {"forwarddelete", "del"}, {"pageup", "pgup"},
        {"prior", "pgup"},   {"pagedown", "pgdown"}, {"pgdn", "pgdown"},       {"next", "pgdown"},
        {"plus", "+"},       {"minus", "-"},         {"equal", "="},
    };
    // Checked before Qt reads the name, so what isn't listed here is refused even if Qt knows it.
    static const QRegularExpression allowed(
        R"(^([a-z0-9\[\]=+-]|f([1-9]|1[0-2])|return|tab|space|esc|escape|backspace|del|delete|left|)"
        "right|up|down|home|end|pgup|pgdown)$");
    // "arrowleft" becomes "left", which the pattern allows.
    name.remove("arrow");
    name = others.value(name, name);
    return name.contains(allowed) ? std::optional(QKeySequence(name)[0].key()) : std::nullopt;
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
    // A separator counts only if something follows it, so "ctrl++" gives "ctrl" and "+". The
    // second half splits after a symbol that has no separator: "⌘⇧s" gives three words.
    static const QRegularExpression between("[-+ ](?=.)|(?<=[⌘⇧⌥⌃])");
    // Dropping the underscore lets "Page_Down" reach the table as "pagedown".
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

// The list must be spelt as symbol() does, with single spaces between: "Ctrl+Shift+R", not
// "Shift+Ctrl+R".
bool isOneOf(QKeyCombination keys, const char *symbols) {
    return QString(symbols).split(' ').contains(symbol(keys));
}

} // namespace vebo::KeyCombo
