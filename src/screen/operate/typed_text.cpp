/*
 * Records all that is written, line after line, and reads an address from a line sent off. Unlike
 * a buffer cleared by Return, the text only grows, so sentBy takes what follows the last break. It
 * must be asked before note adds the same action.
 */
#include "screen/operate/typed_text.h"

#include <QRegularExpression>

#include "screen/operate/key_combo.h"
#include "screen/operate/step_rules.h"

namespace vebo {

std::optional<QString> TypedText::sentBy(const ComputerAction &action) const {
    const auto *type = std::get_if<act::Type>(&action);
    const auto *key = std::get_if<act::Key>(&action);
    const bool isSent = // in a terminal, some letters do so with Control
        type ? type->text.contains('\n')
             : key && (key->keys.key() == Qt::Key_Return ||
                       KeyCombo::isOneOf(key->keys, "Ctrl+J Ctrl+M Ctrl+O"));
    // With “ls\nexam” recorded, typing “ple.org\n” gives “example.org\n”; the Return key alone
    // gives “exam” without a break.
    return isSent ? std::optional(typed_.section('\n', -1) + (type ? type->text : QString()))
                  : std::nullopt;
}

void TypedText::note(const ComputerAction &action) {
    const auto *key = std::get_if<act::Key>(&action);
    const QString text = writtenBy(action);
    // A key that neither writes nor sends leaves “…”. Everything else without text, such as Ctrl+C
    // or a click, ends the line, so that isLineNew holds afterwards.
    const bool isEdited = key && !sentBy(action) && !KeyCombo::isOneOf(key->keys, "Ctrl+C");
    typed_ += !text.isEmpty() ? text : isEdited ? "…" : "\n";
}

std::optional<QUrl> addressIn(const QString &line) {
    constexpr auto options =
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption;
    static const QRegularExpression web(R"(^(https?):[/\\]*)", options),
        other("^(?:javascript|data|file|view-source|about|chrome|resource):", options),
        host(R"(^(?:[\w.-]+\.(?:\p{L}{2,}|xn--[\w-]+)|\d+(?:\.\d+){3}|\[[\da-f:.]+\])(?::\d+)?)"
             R"((?:[/\\?#]|$))",
             options);
    QString text = line.section('\n', 0, 0).remove(u'…').trimmed();
    if (text.contains(other))
        return QUrl(text);
    if (text.startsWith('/') || text.startsWith('~'))
        return QUrl::fromLocalFile(text);
    // Browsers also take one with spaces in it, and with other slashes or none.
    const auto begin = web.match(text);
    text.remove(web);
    // With http or https in front anything goes; otherwise the line must begin with a host, so
    // “see example.org” gives nothing and “example.org/a b” passes.
    if (!begin.hasMatch() && !text.contains(host))
        return std::nullopt;
    return QUrl((begin.hasMatch() ? begin.captured(1) : "https") + "://" + text.replace('\\', '/'));
}

} // namespace vebo
