/*
 * Keeps a question open for up to sixty seconds of uptime and hands the user's words to its
 * answer. Asking notes the line and the current purpose, then say() sets the deadline and speaks.
 * take() closes the question before the answer runs, and reopens it if the words weren't meant for
 * it.
 */
#include "model/questions/question.h"

#include "base/purpose.h"
#include "base/text.h"
#include "language/agreement.h"
#include "language/deed_wish.h"
#include "language/leaning_words.h"
#include "language/words.h"
#include "model/notch/notch.h"
#include "model/skill_io.h"

namespace vebo {

QString askingToType() {
    return localized("Non so se l'hai detto tu: di' «sì, confermo, fai pure» senza altri suoni, o "
                     "scrivi «confermo».",
                     "I can't tell whether you said that: say “yes, I confirm, go ahead” with "
                     "nothing else playing, or type “confirm”.");
}

bool saysMoreThanYes(const UserWords &words) {
    return words.areForThis() && !words.isBareAnswer() &&
           Agreement::mayAllow(Request(words.text).words()) &&
           DeedWish::of(words.text) == DeedWish::talk;
}

QString askingForYes() {
    return localized("Di' solo «sì» o «no».", "Just say “yes” or “no”.");
}

bool Question::isOpen() const {
    return until_ && io_.model().clock().uptime() < *until_;
}

void Question::ask(const QString &line, Answer answer) {
    answer_ = std::move(answer);
    ask(line);
}

void Question::ask(const QString &line) {
    line_ = line;
    purpose_ = Purpose::now();
    say(line);
}

void Question::say(const QString &line) {
    until_ = io_.model().clock().uptime() + 60s;
    io_.speak(line, SpeechKind::clarification, {}, this);
}

// Goes through say() and not ask(), so line_ stays the original question: a wish to hear it once
// more repeats that, not this hint.
OpenMatter::Reception Question::askToType() {
    say(askingToType());
    io_.model().notch().open(NotchPage::reply);
    return Reception::askedBack;
}

OpenMatter::Reception Question::take(const UserWords &words) {
    const Request said(words.text);
    if (words.areForThis() && asksOnceMore(said.words())) {
        askAgain();
        return Reception::askedBack;
    }
    // Taken away before, as what the answer starts may ask again.
    const auto until = std::exchange(until_, std::nullopt);
    const Purpose request(purpose_);
    const Reception reception = answer(words);
    // Asked at 100 s, it closes at 160 s, and unrelated words at 130 s leave it at 160. After any
    // other reception until_ stays as the answer left it: empty, or a new deadline if it has asked
    // again.
    if (reception == Reception::notMine)
        until_ = until;
    return reception;
}

} // namespace vebo
