/*
 * Chooses the reply field's placeholder and sends what was typed, trimmed, to the actions.
 */
#include "ui/pages/reply_view_model.h"

namespace vebo {

QString ReplyViewModel::placeholder() const {
    return isAsked_ ? localized("Scrivi la tua risposta…", "Type your reply…")
                    : localized("Scrivi una richiesta…", "Type a request…");
}

bool ReplyViewModel::send(const QString &typed) {
    const QString text = typed.trimmed();
    if (text.isEmpty())
        return false;
    if (NotchActions *actions = model().actions()) {
        // Collapsing comes first, so that it can't close anything that handling the text opens.
        model().notch().collapse();
        actions->handleUtterance(text);
    }
    return true;
}

} // namespace vebo
