#include "model/questions/question.h"

#include "language/vocabulary/conversation.h"
#include "language/vocabulary/wake_names.h"
#include "language/words.h"
#include "model/skill_io.h"

namespace vebo {

bool Question::isOpen() const {
    return until_ && io_.model().clock().uptime() < *until_;
}

void Question::ask(const QString &line) {
    line_ = line;
    until_ = io_.model().clock().uptime() + 60s;
    io_.speak(line, SpeechKind::clarification, {}, this);
}

OpenMatter::Reception Question::take(const UserWords &words) {
    const Request said(words.text);
    if (words.areForThis() && said.words().trim(V::wakeNames).isOneOf(V::repeat)) {
        askAgain();
        return Reception::askedBack;
    }
    // Taken away before, as what the answer starts may ask again.
    const auto until = std::exchange(until_, std::nullopt);
    const Reception reception = answer(words);
    if (reception == Reception::notMine)
        until_ = until;
    return reception;
}

} // namespace vebo
