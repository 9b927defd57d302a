#include "screen/operate/typed_address.h"

#include <QRegularExpression>

namespace vebo {

namespace {

bool isReturn(const ComputerAction &action) {
    const auto *key = std::get_if<act::Key>(&action);
    return key && key->keys.key() == Qt::Key_Return;
}

} // namespace

std::optional<QUrl> TypedAddress::sentBy(const ComputerAction &action) const {
    static const QRegularExpression address(
        // Browsers also take one with spaces in it.
        R"((?|^((?:https?://|(?:[\w-]+\.)+[a-z]{2,}(?::\d+)?[/?#]).+)|)"
        R"((?:^|\s)(https?://\S+|(?:[\w-]+\.)+[a-z]{2,}(?::\d+)?(?:[/?#]\S*)?))$)",
        QRegularExpression::CaseInsensitiveOption);
    const auto *type = std::get_if<act::Type>(&action);
    if (!isReturn(action) && !(type && type->text.contains('\n')))
        return std::nullopt;
    const QString line = typed_ + (type ? type->text.section('\n', 0, 0) : QString());
    const auto match = address.match(line.trimmed());
    if (!match.hasMatch())
        return std::nullopt;
    const QString text = match.captured(1);
    return QUrl(text.contains("://") ? text : "https://" + text);
}

void TypedAddress::note(const ComputerAction &action) {
    if (isReturn(action))
        typed_.clear();
    else if (const auto *type = std::get_if<act::Type>(&action))
        typed_ = type->text.contains('\n') ? type->text.section('\n', -1) : typed_ + type->text;
}

} // namespace vebo
