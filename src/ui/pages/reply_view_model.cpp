#include "ui/pages/reply_view_model.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/notch_actions.h"

namespace vebo {

ModelParts ReplyViewModel::parts() const {
    return {&model().notch()};
}

void ReplyViewModel::refresh() {
    setIsAsked(!model().notch().replyPrompt().isEmpty());
}

QString ReplyViewModel::placeholder() const {
    return isAsked_ ? localized("Scrivi la tua risposta…", "Type your reply…")
                    : localized("Scrivi una richiesta…", "Type a request…");
}

QString ReplyViewModel::skipLabel() {
    return localized("Salta", "Skip");
}

QString ReplyViewModel::sendLabel() {
    return localized("Invia", "Send");
}

bool ReplyViewModel::send(const QString &typed) {
    const QString text = typed.trimmed();
    if (text.isEmpty())
        return false;
    if (NotchActions *actions = model().actions()) {
        model().notch().collapse();
        actions->handleUtterance(text);
    }
    return true;
}

void ReplyViewModel::stop() {
    if (NotchActions *actions = model().actions())
        actions->stopConversation();
}

void ReplyViewModel::skip() {
    if (NotchActions *actions = model().actions())
        actions->skipReply();
}

} // namespace vebo
