/*
 * Keeps the line typed since the last Return and finds the address in a line that is sent off.
 * sentBy has to be asked before note records the same action, because note clears the line. Its
 * result may hold several lines and the mark “…”, both of which addressIn copes with.
 */
#include "screen/operate/typed_line.h"

#include <QRegularExpression>

namespace vebo {

/// In a terminal, some letters do so with Control.
static bool isReturn(QKeyCombination keys) {
    // These must match exactly, with Control and nothing else held, while Return counts with any
    // modifiers.
    static const QList<QKeyCombination> same{Qt::CTRL | Qt::Key_J, Qt::CTRL | Qt::Key_M,
                                             Qt::CTRL | Qt::Key_O};
    return keys.key() == Qt::Key_Return || same.contains(keys);
}

std::optional<QString> TypedLine::sentBy(const ComputerAction &action) const {
    const auto *type = std::get_if<act::Type>(&action);
    const auto *key = std::get_if<act::Key>(&action);
    if (type && type->text.contains('\n'))
        return typed_ + type->text;
    return key && isReturn(key->keys) ? std::optional(typed_) : std::nullopt;
}

void TypedLine::note(const ComputerAction &action) {
    // Clearing comes before adding, so that the rest after a typed break starts the new line.
    // Other actions, clicks included, leave one “…” however many follow each other: “ab”, Left,
    // Left, “c” gives “ab…c”.
    if (sentBy(action))
        typed_.clear();
    if (const auto *type = std::get_if<act::Type>(&action))
        typed_ += type->text.section('\n', -1);
    else if (!sentBy(action) && !typed_.endsWith(u'…'))
        typed_ += u'…';
}

std::optional<QUrl> addressIn(const QString &line) {
    static const QString host = R"((?:(?:[\w-]+\.)+(?:\p{L}{2,}|xn--[\w-]+)|\d+(?:\.\d+){3}|)"
                                R"(\[[\da-f:.]+\])(?::\d+)?)";
    static const QString others = "(?:javascript|data|file|view-source|about|chrome|resource):";
    static const QRegularExpression address(
        // Browsers also take one with spaces in it, with other slashes or none, and a script.
        R"((?|^((?:https?:|[/~]/?(?=\w|\.)|)" + others + "|" + host + R"([/\\?#]).+)|)" +
            R"((?:^|\s)(https?:\S+|)" + host + R"((?:[/\\?#]\S*)?))$)",
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression other('^' + others, QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression beginning(R"(^(?:(https?):)?[/\\]*)",
                                              QRegularExpression::CaseInsensitiveOption);
    // “exam…ple.org\nls” is read as “example.org”: later lines and the marks don't count.
    const auto match = address.match(line.section('\n', 0, 0).remove(u'…').trimmed());
    // Without a match the group is empty, so one test covers both cases.
    const QString text = match.captured(1);
    if (text.isEmpty())
        return std::nullopt;
    if (text.contains(other))
        return QUrl(text);
    if (text.startsWith('/') || text.startsWith('~'))
        return QUrl::fromLocalFile(text);
    const auto begin = beginning.match(text);
    const QString scheme = begin.hasCaptured(1) ? begin.captured(1) : "https";
    return QUrl(scheme + "://" + text.sliced(begin.capturedLength()).replace('\\', '/'));
}

} // namespace vebo
