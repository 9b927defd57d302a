/*
 * Joins what is typed in pieces into one line and reads from it the address that a browser would
 * open. lineSentBy and sentBy look at an action before note has taken it in; called after note,
 * they would find the line already cleared.
 */
#include "screen/operate/typed_address.h"

#include <QRegularExpression>

namespace vebo {

namespace {

bool isReturn(const ComputerAction &action) {
    const auto *key = std::get_if<act::Key>(&action);
    return key && key->keys.key() == Qt::Key_Return;
}

} // namespace

std::optional<QString> TypedAddress::lineSentBy(const ComputerAction &action) const {
    const auto *type = std::get_if<act::Type>(&action);
    if (!isReturn(action) && !(type && type->text.contains('\n')))
        return std::nullopt;
    // Only text up to the first break belongs to the line: “exam” typed before and “ple.org\nmore”
    // now give “example.org”. Return on an empty line gives an empty string, not nothing.
    return (typed_ + (type ? type->text.section('\n', 0, 0) : QString())).trimmed();
}

std::optional<QUrl> TypedAddress::sentBy(const ComputerAction &action) const {
    static const QString host = R"((?:(?:[\w-]+\.)+(?:\p{L}{2,}|xn--[\w-]+)|\d+(?:\.\d+){3}|)"
                                R"(\[[\da-f:.]+\])(?::\d+)?)";
    static const QString others = "(?:javascript|data|file|view-source|about|chrome|resource):";
    // Both branches capture into group 1. The first takes a whole line that begins like an
    // address, the second only its last word: “go to example.org/a” gives “example.org/a”.
    static const QRegularExpression address(
        // Browsers also take one with spaces in it, with other slashes or none, and a script.
        R"((?|^((?:https?:|[/~]/?(?=\w|\.)|)" + others + "|" + host + R"([/\\?#]).+)|)" +
            R"((?:^|\s)(https?:\S+|)" + host + R"((?:[/\\?#]\S*)?))$)",
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression other('^' + others, QRegularExpression::CaseInsensitiveOption);
    static const QRegularExpression beginning(R"(^(?:(https?):)?[/\\]*)",
                                              QRegularExpression::CaseInsensitiveOption);
    const auto match = address.match(lineSentBy(action).value_or(""));
    if (!match.hasMatch())
        return std::nullopt;
    const QString text = match.captured(1);
    if (text.contains(other))
        return QUrl(text);
    if (text.startsWith('/') || text.startsWith('~'))
        return QUrl::fromLocalFile(text);
    // The pattern can match nothing at all, so a bare “example.org” keeps its full text and gets
    // https.
    const auto begin = beginning.match(text);
    const QString scheme = begin.hasCaptured(1) ? begin.captured(1) : "https";
    return QUrl(scheme + "://" + text.sliced(begin.capturedLength()).replace('\\', '/'));
}

void TypedAddress::note(const ComputerAction &action) {
    // After a typed break, what follows the last one begins the next line: “a\nb” leaves “b”.
    if (isReturn(action))
        typed_.clear();
    else if (const auto *type = std::get_if<act::Type>(&action))
        typed_ = type->text.contains('\n') ? type->text.section('\n', -1) : typed_ + type->text;
}

} // namespace vebo
