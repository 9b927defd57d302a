/*
 * Sifts a brain's answer sentence by sentence before the user hears it. wantedBy turns the wish
 * into a level of Hears; heardOf cuts the answer up and keeps what that level lets through,
 * comparing the words of a sentence with the wish and with what Vebo has told. The levels are
 * compared by their order in the enum, so a new one has to stand in the right place.
 */
#include "assistant/turns/heard_words.h"

#include <functional>

#include <QRegularExpression>

#include "assistant/turns/user_wish.h"
#include "brains/tools/brain_tools.h"
#include "language/own_words.h"
#include "language/sentence_splitter.h"
#include "language/spoken_moments.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/words.h"

namespace vebo {

/// "Set", "added", "sure", and "alarm", which Vebo keeps
static bool isOfDeeds(const QString &word) {
    // "added" is looked up among the aims as "add"; the other lists get the word as it is.
    const QString verb = word.chopped(word.endsWith("ed") ? 2 : 0);
    return isOneOf(QStringView(word), V::yes) || isOneOf(QStringView(word), V::joints) ||
           isOneOf(QStringView(word), V::kindsOfThings) ||
           std::ranges::any_of(
               V::aims, [&](const auto &aim) { return Clause{verb, {verb}}.tells(aim.first); });
}

/// "timer -> start, 300 seconds"
static bool isWrittenCall(const QString &sentence) {
    // In "timer -> start, 300 seconds" this captures "timer". "Morning: the Colosseum." has the
    // same form, so the name decides: it must be that of a tool.
    static const QRegularExpression call(R"(^\W*(\w+)\s*(?:->|[:({=]))");
    return !BrainTools::toolCalled(call.match(sentence).captured(1)).isEmpty();
}

static bool asks(const UserWish &wish) {
    return wish.kind == DeedWish::none || wish.asks() || wish.mayAnswer;
}

// The order of the cases counts: a wish to talk gives facts or notices once something was served.
// Hears::all doesn't come from here.
Hears wantedBy(const UserWish &wish, bool isServed) {
    return !isServed && wish.kind <= DeedWish::talk ? Hears::talk
           : asks(wish)                             ? Hears::facts
           : isServed                               ? Hears::notices
                                                    : Hears::news;
}

/// "Okay, at six", after "Moved: the dentist, today at 18:00"
static bool isSaidAgain(const QString &sentence, const Told &told) {
    const OwnWords known(told.deeds);
    const SpokenMoments times(told.deeds, told.now);
    QStringList telling;
    for (const Clause &part : Clause::of(sentence))
        telling += part.telling();
    // Without a shared word or time nothing is repeated. This matters for a sentence with no
    // telling words, which would pass the all_of below.
    const bool repeats = std::ranges::any_of(telling, std::bind_front(&OwnWords::contain, known)) ||
                         !times.toldIn(sentence).isEmpty();
    return repeats && times.tellAllOf(sentence) &&
           std::ranges::all_of(
               telling, [&](const QString &word) { return known.cover(word) || isOfDeeds(word); });
}

QString heardOf(const QString &answer, const UserWish &wish, Hears wanted, const Told &told) {
    if (wanted == Hears::all)
        return Request(answer).words().isOneOf(V::yes) ? QString() : answer;
    constexpr V::Phrase yesOrNo[] = {"no", "si", "yes"};
    const bool isAsked = asks(wish);
    const OwnWords said(wish.said);
    const OwnWords claimed(isAsked || wish.kind == DeedWish::order ? wish.deeds() : wish.said);
    // For news more than half of the words that count must be new: of four, three are enough and
    // two aren't. Words of deeds are taken from the new ones, but still count in the total.
    const auto isNews = [&](const QString &sentence) {
        QStringList added = claimed.addedBy(sentence);
        added.removeIf(isOfDeeds);
        return wanted == Hears::news // else it may be "Your table for two is reserved."
                   ? 2 * added.size() > OwnWords({}).addedBy(sentence).size()
                   : !added.isEmpty();
    };
    const auto isFact = [&](const QString &sentence) {
        const QStringList words = TextNormalizer::words(sentence);
        const Request beginning(sentence.section(',', 0, 0)); // "Got it, no more Mondays."
        const bool isYesOrNo = isOneOf(QStringView(words.value(0)), yesOrNo);
        const bool agrees =
            !isYesOrNo && // and does nothing by that
            (beginning.words().isOneOf(V::yes) || beginning.words().isOneOf(V::greetings));
        // After a wish for a deed, a lone "Done" may claim it, and so may a sentence that begins
        // by agreeing. Such a sentence needs a number that the user's words don't tell.
        const bool mayBeClaim = wish.kind != DeedWish::none && !wish.asks() &&
                                (agrees || (words.size() < 2 && wish.kind >= DeedWish::deed));
        return (isAsked && isYesOrNo) ||
               (!isSaidAgain(sentence, told) &&
                (!said.tellNumbersOf(sentence) || (!mayBeClaim && isNews(sentence))));
    };
    const auto isSmallTalk = [&](const QString &sentence) {
        constexpr V::Phrase promising[] = {"ci", "i", "lo", "ti", "we"}; // "I'm on it."
        const Request request(sentence);
        return OwnWords({}).addedBy(sentence).isEmpty() &&
               (wish.kind == DeedWish::none ||
                !(request.words().isOneOf(V::yes) || request.words().prefix(promising)));
    };
    SentenceSplitter splitter;
    QStringList sentences = splitter.feed(answer) + QStringList(splitter.flush());
    // Written calls go at every level, and questions and refusals stay at each. Facts are let in
    // from news upwards, small talk at talk alone.
    sentences.removeIf([&](const QString &one) {
        return isWrittenCall(one) ||
               (!DeedWish::isAskedBackOrRefused(one) && !(wanted >= Hears::news && isFact(one)) &&
                !(wanted == Hears::talk && isSmallTalk(one)));
    });
    return sentences.join(' ').trimmed();
}

} // namespace vebo
