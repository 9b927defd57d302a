#include "assistant/turns/heard_words.h"

#include "assistant/turns/user_wish.h"
#include "language/own_words.h"
#include "language/sentence_splitter.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"

namespace vebo {

/// "Set", "added", "sure", and "alarm", which Vebo keeps
static bool isOfDeeds(const QString &word) {
    const QString verb = word.chopped(word.endsWith("ed") ? 2 : 0);
    return isOneOf(QStringView(word), V::yes) || isOneOf(QStringView(word), V::joints) ||
           isOneOf(QStringView(word), V::kindsOfThings) ||
           std::ranges::any_of(
               V::aims, [&](const auto &aim) { return Clause{verb, {verb}}.tells(aim.first); });
}

static bool asks(const UserWish &wish) {
    return wish.kind == DeedWish::none || wish.asks() || wish.mayAnswer;
}

Hears wantedBy(const UserWish &wish, bool isServed) {
    return !isServed && wish.kind <= DeedWish::talk ? Hears::talk
           : !isServed || asks(wish)                ? Hears::facts
                                                    : Hears::notices;
}

QString heardOf(const QString &answer, const UserWish &wish, Hears wanted) {
    constexpr V::Phrase yesOrNo[] = {"no", "si", "yes"};
    const bool isAsked = asks(wish);
    const OwnWords said(wish.said);
    const OwnWords claimed(isAsked || wish.kind == DeedWish::order ? wish.deeds() : wish.said);
    const auto isFact = [&](const QString &sentence) {
        const QStringList words = TextNormalizer::words(sentence);
        const bool mayBeClaim = words.size() < 2 && !wish.asks() && wish.kind >= DeedWish::deed;
        return (isAsked && isOneOf(QStringView(words.value(0)), yesOrNo)) ||
               (!mayBeClaim && (!said.tellNumbersOf(sentence) ||
                                !std::ranges::all_of(claimed.addedBy(sentence), isOfDeeds)));
    };
    const auto isSmallTalk = [&](const QString &sentence) {
        return OwnWords({}).addedBy(sentence).isEmpty() &&
               (wish.kind == DeedWish::none || !Request(sentence).words().isOneOf(V::yes));
    };
    SentenceSplitter splitter;
    QStringList sentences = splitter.feed(answer) + QStringList(splitter.flush());
    sentences.removeIf([&](const QString &one) {
        return !DeedWish::isAskedBackOrRefused(one) && !(wanted >= Hears::facts && isFact(one)) &&
               !(wanted == Hears::talk && isSmallTalk(one));
    });
    return sentences.join(' ').trimmed();
}

} // namespace vebo
